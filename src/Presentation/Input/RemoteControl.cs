namespace Pexil.Presentation;

/// <summary>A button that the remote control's Back key presses. In a window it is also selected automatically: Enter alone leads out.</summary>
public interface IWayBack;

/// <summary>
/// A button that leads away from what a child is doing. A remote control selects it only when an arrow leads there, and in a round or a
/// story not at all.
/// </summary>
public interface ILeadsAway;

/// <summary>
/// A button whose work a key of the remote control does by itself. No arrow comes to it: one that misses the letters that run about
/// must not lead to the way out, where the next Enter would end the round.
/// </summary>
public interface IHasOwnKey;

/// <summary>What answers a touch though nothing is to be done there: Enter touches it, but no line asks for that.</summary>
public sealed class Toy : Component;

/// <summary>
/// A television's remote control. Whatever answers a finger can be selected and pressed, as long as a finger could reach it: a new
/// button needs nothing for that, and what lies behind a dialog stays out. Other devices have none of this.
/// <para>
/// An arrow leads to what lies nearest ahead, unless a row knows better (<see cref="Guides"/>). Whatever else is selected has been chosen in <see cref="Select"/>.
/// </para>
/// </summary>
public sealed class RemoteControl : Component
{
    private const string Template = "UI/RemoteControl";

    // An object is selected automatically only after it has been so slow for so long. The speed is in heights of the picture a second.
    private const float SettleSeconds = 0.2f, Rush = 0.6f;

    // The suggested object may still be on its way: another one is selected only after so many seconds.
    private const float PatientSeconds = 2;

    private const int FramesBetweenSearches = 6;

    private static RemoteControl? current;

    private readonly Touchables touchables = new();
    private readonly List<SceneObject> recentSelections = [];
    private SceneObject? suggestion, candidate;
    private Vector2 candidatePlace;
    private float secondsAtCandidate;

    public InputMTMenu Menu = null!;
    public SelectionFrame Mark = null!;

    static RemoteControl() => Statics.Begin(() => (current, Guides) = (null, null));

    public delegate void Guide(SceneObject from, ref SceneObject? to);

    /// <summary>Called before an arrow leads from one object to another, or to none: whoever knows better says where to.</summary>
    public static Guide? Guides { get; set; }

    /// <summary>What Enter would press.</summary>
    public static SceneObject? Selected => current.Live()?.Menu.Selected.Live();

    /// <summary>All that the arrows may come to.</summary>
    public static IReadOnlyList<SceneObject> Reachable => current.Live()?.touchables.All ?? [];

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

    /// <summary>Called when this object has done its work: selects another. A child who doesn't find the arrows would press it for ever.</summary>
    public static void LeadOnFrom(SceneObject o)
    {
        if (Selected == o && current!.FindBest() is { } next) Suggest(next);
    }

    protected override void Wake() => current = this;

    // All that moves has moved; the next frame's keys meet what is seen now.
    protected override void Late()
    {
        var isBack = Keys.WentUp(RemoteKey.Back);
        // What covers the selection may cover all the rest. Otherwise it is enough to look around now and then.
        if (isBack || Keys.AnyHeld || Clock.FrameNumber % FramesBetweenSearches == 0 || !Touchables.IsTouchable(Menu.Selected)) FindTouchables();
        if (isBack) GoBack();
        Select();
        Mark.Follow(Menu.Selected?.Get<Toy>() is null ? Menu.Selected : null);
    }

    private void FindTouchables()
    {
        foreach (var o in touchables.All)
            if (!o.IsDestroyed && o.Get<InputMTButton>() is { } button) button.IsEnabled = false;
        touchables.Find();
        Menu.ExtraHierarchies.Clear();
        foreach (var o in touchables.All)
        {
            var button = o.GetOrAdd<InputMTButton>();
            (button.IsEnabled, button.OwnerCamera) = (true, SelectionFrame.CameraOf(o.Need<Collider>()));
            Menu.ExtraHierarchies.Add(o.Transform);
        }
    }

    /// <summary>A touch beside a dialog closes it, if it has no button for that.</summary>
    private void GoBack()
    {
        var exit = touchables.WayBack ?? touchables.Ground;
        MessageUtility.Send(exit, InputMT.MouseDownName);
        MessageUtility.Send(exit, InputMT.MouseUpAsButtonName);
    }

    // What is selected -------------------------------------------------------------------------------------------------

    /// <summary>
    /// Between two keys: what has been suggested, as soon as it can be touched; else what is selected, as long as it can be; else the best of the
    /// others. Nothing new is selected before it has settled.
    /// </summary>
    private void Select()
    {
        var selected = touchables.Contains(Menu.Selected) ? Menu.Selected : null;
        var next = touchables.Contains(suggestion) ? suggestion : selected ?? (touchables.Contains(candidate) ? candidate : FindBest());
        if (next == selected) candidate = null;
        else if (HasSettled(next!)) selected = next;
        if (selected == suggestion) suggestion = null;
        if (selected is not null) Remember(selected);
        Menu.Selected = selected;
    }

    private void Remember(SceneObject selected)
    {
        if (recentSelections.Count > 0 && recentSelections[^1] == selected) return;
        recentSelections.Remove(selected);
        recentSelections.Add(selected);
        recentSelections.RemoveAll(static o => o.IsDestroyed);
    }

    private bool HasSettled(SceneObject next)
    {
        var place = PlaceOf(next);
        var isCalm = next == candidate && Vector2.Distance(place, candidatePlace) <= Rush * Screen.Height * Clock.RealDelta;
        (candidate, candidatePlace, secondsAtCandidate) = (next, place, isCalm ? secondsAtCandidate + Clock.RealDelta : 0);
        var isSecondBest = suggestion.IsLive() && next != suggestion;
        return secondsAtCandidate >= (isSecondBest ? PatientSeconds : SettleSeconds);
    }

    /// <summary>
    /// A child who goes on pressing Enter comes back to the game and never leaves it by that: in a window it is the way out,
    /// back from a window what was selected before, anywhere else what lies in the middle.
    /// </summary>
    private SceneObject? FindBest()
    {
        if (touchables.WayBack is { } wayBack && touchables.Contains(wayBack) && !LeadsAway(wayBack)) return wayBack;
        for (var i = recentSelections.Count - 1; i >= 0; i--)
            if (recentSelections[i] != Menu.Selected && touchables.Contains(recentSelections[i]) && !LeadsAway(recentSelections[i])) return recentSelections[i];
        return touchables.All.Where(o => !o.IsDestroyed && o != Menu.Selected && !LeadsAway(o)).MinBy(o => Vector2.Distance(PlaceOf(o), Screen.Size / 2));
    }

    private static Vector2 PlaceOf(SceneObject o) => SelectionFrame.AreaOf(o.Need<Collider>()).Center;

    private static bool LeadsAway(SceneObject o) => o.Get<ILeadsAway>() is not null;
}
