using System.Reflection;

namespace Pexil.ParentMenus;

/// <summary>A wheel of years that a finger turns. It begins between two years, so that nobody confirms one that he did not choose.</summary>
public sealed class DateSelector
{
    private const int NoYear = -1, LabelCount = 5;
    private const float LeastFrame = 0.01f;

    private readonly List<int> years = [];
    private readonly List<string> yearsLabels = [];
    private readonly List<TextRenderer> labels = [];
    private int newestYear, emptyIndex;
    private float scrollPosition, speed, lastPointer, labelsSpacing;
    private bool isSwiping;
    private Vector3 labelScale;

    /// <summary>Copied for each year that is seen.</summary>
    public TextRenderer DateTemplate = null!;

    public int MinYear = 1900;

    /// <summary>The age beside which the wheel begins.</summary>
    public int YearOffset = 13;

    public string EmptyYearLabel = "----";

    /// <summary>The newest year comes first.</summary>
    public bool UseReverseOrder = true;

    public float SwipeScale = 1;

    /// <summary>From 0 up to 1: how much of a faster speed stays while the finger slows down.</summary>
    public float SwipeInertia = 0.99f;

    /// <summary>Speeds are in years a second, and this is what they lose in each.</summary>
    public float SwipeDeceleration = 10;

    public float SwipeSpeedLimit = 20;

    /// <summary>The speed at which the wheel snaps in and counts as resting.</summary>
    public float SwipeMagnetismThreshold = 0.0001f;

    /// <summary>The part of the way to the nearest year that it snaps in a second.</summary>
    public float ScrollMagnetism = 4;

    /// <summary>How many taps on an arrow add up.</summary>
    public float ArrowSpeedLimit = 3;

    /// <summary>How near to a year the wheel must rest, in years.</summary>
    public float SelectableDistance = 0.25f;

    /// <summary>Size of a label by its distance from the middle, in years.</summary>
    public Curve LabelsScaling = new(new Key(0, 1));

    /// <summary>The labels' curve, with a point for each year of distance from the middle: x, y, and x and y of its Bézier handle.</summary>
    public Vector4[] LabelsSpline = [];

    /// <summary>Pixels of a unit of the wheel.</summary>
    public float UiScale { get; set; } = 1;

    /// <summary>−1 between two years at the beginning.</summary>
    public int SelectedYear => years.Count == 0 ? NoYear : years[Wrap(Nearest)];

    public int SelectedAge => SelectedYear > 0 ? newestYear - SelectedYear : 0;

    public bool CanSelect => SelectedYear > 0 && !isSwiping && MathF.Abs(speed) <= SwipeMagnetismThreshold && MathF.Abs(scrollPosition - Nearest) <= SelectableDistance;

    private int Nearest => (int)MathF.Round(scrollPosition);

    /// <summary>The speed that ends after exactly one year.</summary>
    private float ArrowSpeed => MathF.Sqrt(2 * SwipeDeceleration);

    public void Initialize()
    {
        // A clock that is wrong must not take years away.
        newestYear = Math.Max(Clock.Now.Year, BuildYear);
        years.AddRange(Enumerable.Range(MinYear, newestYear - MinYear + 1));
        years.Insert(Math.Clamp(newestYear - YearOffset + 1 - MinYear, 0, years.Count), NoYear);
        if (UseReverseOrder) years.Reverse();
        yearsLabels.AddRange(years.Select(y => y > 0 ? $"{y}" : EmptyYearLabel));
        scrollPosition = emptyIndex = years.IndexOf(NoYear);

        labelScale = DateTemplate.Transform.LocalScale;
        for (var i = 0; i < LabelCount; i++) labels.Add(DateTemplate.Owner.Copy(DateTemplate.Transform.Parent).Need<TextRenderer>());
        DateTemplate.Owner.IsOn = false;
        labelsSpacing = MathF.Abs(PlaceLabel(1).X);
    }

    public void MoveLeft()
    {
        if (speed > -ArrowSpeed * ArrowSpeedLimit) speed -= ArrowSpeed;
    }

    public void MoveRight()
    {
        if (speed < ArrowSpeed * ArrowSpeedLimit) speed += ArrowSpeed;
    }

    public void BeginSwipe(float pointer) => (isSwiping, speed, lastPointer) = (true, 0, pointer);

    /// <param name="pointer">Pixels from the left.</param>
    public void Update(float pointer, bool pressed)
    {
        if (isSwiping) Swipe(pointer, pressed);
        else Roll();
        if (emptyIndex >= 0 && CanSelect) RemoveEmptyYear();
        scrollPosition = Maths.Repeat(scrollPosition, years.Count);
        UpdateLabels();
    }

    private void Swipe(float pointer, bool pressed)
    {
        var movedLabels = (lastPointer - pointer) * SwipeScale / (labelsSpacing * UiScale);
        lastPointer = pointer;
        scrollPosition += movedLabels;
        var newSpeed = Math.Clamp(movedLabels / Math.Max(Clock.Delta, LeastFrame), -SwipeSpeedLimit, SwipeSpeedLimit);
        speed = MathF.Abs(newSpeed) > MathF.Abs(speed) ? newSpeed : Maths.Lerp(newSpeed, speed, SwipeInertia);
        isSwiping = pressed;
    }

    private void Roll()
    {
        scrollPosition += speed * Clock.Delta;
        speed = MathF.CopySign(Math.Max(MathF.Abs(speed) - SwipeDeceleration * Clock.Delta, 0), speed);
        var magnetism = ScrollMagnetism * MathF.Exp(-MathF.Abs(speed) / SwipeMagnetismThreshold);
        scrollPosition = Maths.Lerp(scrollPosition, Nearest, Clock.Delta * magnetism);
    }

    /// <summary>Once a year has been reached, only years are left.</summary>
    private void RemoveEmptyYear()
    {
        years.RemoveAt(emptyIndex);
        yearsLabels.RemoveAt(emptyIndex);
        if (scrollPosition > emptyIndex) scrollPosition--;
        emptyIndex = -1;
    }

    private int Wrap(int index) => (index % years.Count + years.Count) % years.Count;

    // Labels -----------------------------------------------------------------------------------------------------------

    private void UpdateLabels()
    {
        var first = (int)MathF.Ceiling(scrollPosition - 2);
        for (var year = first; year < first + LabelCount; year++)
        {
            // A label stays with its year for as long as it is seen.
            var label = labels[(year % LabelCount + LabelCount) % LabelCount];
            var distance = year - scrollPosition;
            label.Name = label.Text = yearsLabels[Wrap(year)];
            label.Transform.LocalPosition = new(PlaceLabel(distance), label.Transform.LocalPosition.Z);
            var scale = LabelsScaling.At(MathF.Abs(distance));
            label.Transform.LocalScale = labelScale * new Vector3(scale, scale, 1);
        }
    }

    /// <summary>A smooth way through the points; on the left it is mirrored.</summary>
    private Vector2 PlaceLabel(float distance)
    {
        if (LabelsSpline.Length == 0) return default;
        var last = LabelsSpline.Length - 1;
        var along = Math.Min(MathF.Abs(distance), last);
        var segment = Math.Clamp((int)along, 0, Math.Max(last - 1, 0));
        Vector4 from = LabelsSpline[segment], to = LabelsSpline[Math.Min(segment + 1, last)];
        Vector2 a = from.To2D(), d = to.To2D(), b = a + new Vector2(from.Z, from.W), c = d - new Vector2(to.Z, to.W);
        float t = along - segment, u = 1 - t;
        var place = u * u * u * a + 3 * u * u * t * b + 3 * u * t * t * c + t * t * t * d;
        return place with { X = place.X * MathF.Sign(distance) };
    }

    private static int BuildYear => int.Parse(
        typeof(DateSelector).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().First(a => a.Key == nameof(BuildYear)).Value!,
        System.Globalization.CultureInfo.InvariantCulture);
}
