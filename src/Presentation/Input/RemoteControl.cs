namespace Pexil.Presentation;

/// <summary>A button that leads away from what a child is doing. A remote control selects it only when an arrow leads there.</summary>
public interface ILeadsAway
{
    /// <summary>The remote control's Back key presses it.</summary>
    bool IsWayBack => true;
}

/// <summary>
/// A television's remote control. Whatever answers a finger can be selected and pressed, as long as a finger could reach it: a new
/// button needs nothing for that, and what lies behind a dialog stays out. Other devices have none of this.
/// </summary>
public sealed class RemoteControl : Component
{
    private const string Template = "UI/RemoteControl";

    // Of the picture's sides. What answers so large a touch is no button, but the ground on which they stand.
    private const float Ground = 0.95f;

    // Of its own sides: what has nearly left the picture is gone.
    private const float LeastSeen = 0.35f;

    // What rushes past is not selected by itself, nor is anything at once. The speed is in heights of the picture a second.
    private const float SettleSeconds = 0.2f, Rush = 0.6f;

    private const int FramesBetweenLooks = 6;

    // Something small may pass before a button, and a panel stands before the middle of its ground.
    private static readonly Vector2[] Probes = [new(0.5f), new(0.25f), new(0.75f, 0.25f), new(0.25f, 0.75f), new(0.75f)], Corners = [new(0.02f), new(0.98f)];

    private static RemoteControl? current;

    private readonly List<SceneObject> recent = [];
    private List<SceneObject> reachable = [], before = [];
    private SceneObject? ground, suggestion, candidate;
    private Vector2 candidatePlace;
    private float settled;

    public InputMTMenu Menu = null!;
    public SelectionFrame Mark = null!;

    static RemoteControl() => Statics.OnReset(() => current = null);

    /// <summary>What Enter would press.</summary>
    public static SceneObject? Selected => current.Live()?.Menu.Selected.Live();

    /// <summary>All that the arrows may come to.</summary>
    public static IReadOnlyList<SceneObject> Reachable => current.Live()?.reachable ?? [];

    /// <summary>Called once when the program starts.</summary>
    public static void Begin()
    {
        if (SystemUtilitiesProxy.IsTV) Assets.Need<SceneObject>(Template).Copy().SurviveScenes();
    }

    /// <summary>Something new that is to be selected as soon as it can be. Otherwise what is in the middle comes first.</summary>
    public static void Suggest(SceneObject o)
    {
        if (current.IsLive()) current.suggestion = o;
    }

    protected override void Wake() => current = this;

    // All that moves has moved; the next frame's keys meet what is seen now.
    protected override void Late()
    {
        settled += Clock.Delta;
        // Something that covers the selection may cover all the rest. Otherwise it is enough to look around now and then.
        var isBack = Keys.WentUp(RemoteKey.Back);
        if (isBack || Keys.AnyHeld || Clock.FrameNumber % FramesBetweenLooks == 0 || !IsReachable(Menu.Selected.Live())) FindReachable();
        if (isBack) GoBack();
        Select();
        Mark.Follow(Menu.Selected);
    }

    // What can be selected ---------------------------------------------------------------------------------------------

    private void FindReachable()
    {
        (reachable, before) = (before, reachable);
        reachable.Clear();
        ground = null;
        var colliders = Hits.All;
        for (var i = 0; i < colliders.Count; i++)
        {
            if (reachable.Contains(colliders[i].Owner) || !IsReachable(colliders[i], out var isGround)) continue;
            if (isGround) ground = colliders[i].Owner;
            else reachable.Add(colliders[i].Owner);
        }

        if (reachable.Count == 0 && ground is not null) reachable.Add(ground);
        TellMenu();
    }

    private void TellMenu()
    {
        Menu.ExtraHierarchies.Clear();
        foreach (var o in reachable)
        {
            o.GetOrAdd<InputMTButton>().IsEnabled = true;
            Menu.ExtraHierarchies.Add(o.Transform);
        }

        foreach (var o in before)
            if (!o.IsDestroyed && !reachable.Contains(o) && o.Get<InputMTButton>() is { } button) button.IsEnabled = false;
    }

    private static bool IsReachable(SceneObject? o) => o?.Get<Collider>() is { IsRunning: true } collider && IsReachable(collider, out _);

    private static bool IsReachable(Collider collider, out bool isGround)
    {
        var area = SelectionFrame.AreaOf(collider);
        var low = Vector2.Max(new(area.XMin, area.YMin), Vector2.Zero);
        var seen = Vector2.Min(new(area.XMax, area.YMax), Screen.Size) - low;
        isGround = seen.X >= Ground * Screen.Width && seen.Y >= Ground * Screen.Height;
        if (seen.X <= 0 || seen.Y <= 0 || !isGround && (seen.X < LeastSeen * area.Width || seen.Y < LeastSeen * area.Height)) return false;
        return Answers(collider.Owner) && IsHit(collider.Owner, new(low.X, low.Y, seen.X, seen.Y), isGround ? Corners : Probes);
    }

    private static bool Answers(SceneObject o) =>
        MessageUtility.Answers(o, InputMT.MouseUpAsButtonName) || MessageUtility.Answers(o, InputMT.MouseDownName);

    private static bool IsHit(SceneObject o, Rect area, Vector2[] probes)
    {
        foreach (var probe in probes)
            if (InputMT.ObjectAt(new Vector2(area.X, area.Y) + probe * area.Size) == o) return true;
        return false;
    }

    // What is selected -------------------------------------------------------------------------------------------------

    private void Select()
    {
        var selected = Menu.Selected.Live();
        if (selected is not null && !reachable.Contains(selected)) selected = null;
        if (selected == suggestion) suggestion = null;
        if (selected is null || IsSuggestionReachable) selected = Choose() ?? selected;
        else candidate = null;
        if (selected is not null) Remember(selected);
        Menu.Selected = selected;
    }

    private void Remember(SceneObject selected)
    {
        if (recent.Count > 0 && recent[^1] == selected) return;
        recent.Remove(selected);
        recent.Add(selected);
        recent.RemoveAll(static o => o.IsDestroyed);
    }

    private SceneObject? Choose()
    {
        var (before, placeBefore) = (candidate, candidatePlace);
        if (IsSuggestionReachable) candidate = suggestion;
        else if (candidate is null || !reachable.Contains(candidate)) candidate = Best();
        if (candidate is null) return null;
        candidatePlace = PlaceOf(candidate);
        if (candidate != before || Vector2.Distance(candidatePlace, placeBefore) > Rush * Screen.Height * Clock.Delta) settled = 0;
        return settled < SettleSeconds ? null : candidate;
    }

    /// <summary>Back from a dialog it is what was selected before, anywhere else what lies in the middle.</summary>
    private SceneObject? Best()
    {
        for (var i = recent.Count - 1; i >= 0; i--)
            if (reachable.Contains(recent[i]) && !LeadsAway(recent[i])) return recent[i];
        // A child who goes on pressing Enter must not leave by that.
        var isAsked = Keys.Axis(MenuNavigator.HorizontalAxisName) != 0 || Keys.Axis(MenuNavigator.VerticalAxisName) != 0;
        return reachable.Where(o => isAsked || !LeadsAway(o)).MinBy(o => Vector2.Distance(PlaceOf(o), Screen.Size / 2));
    }

    private bool IsSuggestionReachable => suggestion is not null && reachable.Contains(suggestion);

    private static Vector2 PlaceOf(SceneObject o) => SelectionFrame.AreaOf(o.Need<Collider>()).Center;

    private static bool LeadsAway(SceneObject o) => o.Get<ILeadsAway>() is not null;

    /// <summary>A touch beside a dialog closes it, if it has no button for that.</summary>
    private void GoBack()
    {
        var way = reachable.Find(static o => o.Get<ILeadsAway>() is { IsWayBack: true }) ?? ground;
        MessageUtility.Send(way, InputMT.MouseDownName);
        MessageUtility.Send(way, InputMT.MouseUpAsButtonName);
    }
}
