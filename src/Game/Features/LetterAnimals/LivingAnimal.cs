namespace Pexil.Game;

/// <summary>How a part of an animal moves.</summary>
public sealed class SwingingPart
{
    /// <summary>How far the part swings to each side. A negative number begins on the other side.</summary>
    public float Degrees;

    /// <summary>The beats that a swing takes, there and back.</summary>
    public float Beats = 2;

    /// <summary>The point about which the part turns, as in the drawing's file; without one, it is the part's own pivot.</summary>
    public Vector2? Joint;
}

/// <summary>A letter's animal whose ears, tail or jaws move to a beat.</summary>
public sealed class LivingAnimal : Component
{
    private readonly List<(Transform Part, Vector3 Place, Vector3 Joint, SwingingPart Swing)> parts = [];
    private LetterAnimalsData data = null!;
    private MetaLettersService metaLettersService = null!;
    private double start;

    /// <summary>The letter whose animal this is; without one, it is the letter being played.</summary>
    public LetterAnimal? Animal;

    /// <summary>The room for any animal, which stands on its lower edge.</summary>
    public Vector2 Size;

    /// <summary>If the drawing has ground of its own, it is hidden, and the animal stands this high in its room. 0 shows the ground.</summary>
    public float Floor;

    public float BeatSeconds = 0.6f;

    /// <summary>Multiplies how far all parts swing.</summary>
    public float Liveliness = 1;

    public Vector2 ShownSize => Data.Picture.Size * Scale;

    private LetterAnimalData Data => data.Animals[Animal?.Character ?? metaLettersService.CurrentLetter.Character];

    private float Scale => Math.Min(Size.X / Data.Picture.Size.X, (Size.Y - Lift) / Data.Picture.Size.Y);

    private float Lift => Data.Ground.Length > 0 ? Floor : 0;

    [Inject]
    public void Construct(LetterAnimalsData data, MetaLettersService metaLettersService) => (this.data, this.metaLettersService) = (data, metaLettersService);

    protected override void Wake()
    {
        Data.Picture.Open(Transform);
        Transform.LocalScale = new(Scale);
        var bottom = Transform.LocalPosition.Y - Size.Y / 2;
        Transform.SetLocalY(bottom + ShownSize.Y / 2);
        if (Lift > 0)
        {
            foreach (var ground in Data.Ground) Owner.Find(ground)!.IsOn = false;
            var feet = Data.Picture.Parts.Where(part => !Data.Ground.Contains(part.Name)).Min(part => part.Bounds.YMin);
            Transform.SetLocalY(bottom + Lift - feet * Scale);
        }

        var size = Data.Picture.Size;
        foreach (var (name, swing) in Data.Parts)
        {
            var part = Owner.Walk().First(o => o.Name == name).Transform;
            var place = part.LocalPosition;
            parts.Add((part, place, swing.Joint is { } joint ? new Vector3(joint.X - size.X / 2, size.Y / 2 - joint.Y, place.Z) : place, swing));
        }

        start = Clock.Time;
    }

    protected override void Frame()
    {
        if (Veil.Covers(Transform)) return;
        foreach (var (part, place, joint, swing) in parts)
        {
            part.LocalRotation = Maths.Turn(new(0, 0, swing.Degrees * Liveliness * (float)Math.Sin((Clock.Time - start) / (BeatSeconds * swing.Beats) * Math.Tau)));
            part.LocalPosition = joint + Vector3.Transform(place - joint, part.LocalRotation);
        }
    }
}
