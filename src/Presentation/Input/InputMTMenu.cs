namespace Pexil.Presentation;

/// <summary>When a menu that becomes the active one selects its first item.</summary>
public enum ResetSelectionMode { Never = 0, AtStart = 1, Always = 2 }

/// <summary>A group of buttons that a remote control walks through: all below it, but not those of a menu within.</summary>
public sealed class InputMTMenu : Component
{
    private bool wasActivated;

    /// <summary>Only the menu with the highest one is active; of equals, the one that was enabled last.</summary>
    public int Priority;

    /// <summary>Beyond the last button comes the first one again.</summary>
    public bool LoopX, LoopY;

    /// <summary>The widest angle, in degrees, between an arrow and the way to the button it leads to.</summary>
    public float AngleLimit = 45;

    /// <summary>Seconds for which an arrow is held before the moves repeat, and then from one to the next; without the latter none repeats.</summary>
    public float RepeatDelay = 0.35f, RepeatTime = 0.15f;

    /// <summary>The first item.</summary>
    public SceneObject? FistItem;

    /// <summary>While nothing is selected, a move starts from the first item; otherwise it only selects it.</summary>
    public bool FirstImplicit;

    public ResetSelectionMode ResetSelection;

    /// <summary>The key that presses the selected button.</summary>
    public string ButtonName = nameof(RemoteKey.Submit);

    public SceneObject? Selected;

    /// <summary>The pointer follows the selection and presses it; otherwise a menu only selects.</summary>
    public bool EmulateMouse;

    /// <summary>Buttons elsewhere that belong to the menu too.</summary>
    public List<Transform> ExtraHierarchies = [];

    /// <summary>Another menu, or none, was the active one until now.</summary>
    public void OnActivation()
    {
        if (ResetSelection == ResetSelectionMode.Always || ResetSelection == ResetSelectionMode.AtStart && !wasActivated) Selected = FistItem;
        wasActivated = true;
    }

    public void Process(Action<InputMTButton> processor)
    {
        Process(Transform, processor);
        foreach (var root in ExtraHierarchies) Process(root, processor);
    }

    protected override void Enabled() => InputMT.AddMenu(this);

    protected override void Disabled() => InputMT.RemoveMenu(this);

    private void Process(Transform part, Action<InputMTButton> processor)
    {
        if (part.Owner is not { IsActive: true, IsDestroyed: false }) return;
        if (part.Owner.Get<InputMTButton>() is { IsEnabled: true } button) processor(button);
        if (part != Transform && part.Owner.Get<InputMTMenu>() is { IsEnabled: true }) return;
        for (var i = 0; i < part.ChildCount; i++) Process(part.Children[i].Transform, processor);
    }
}
