namespace Pexil.Presentation;

/// <summary>Takes everything out of a menu that only a television's remote control needs, on all other devices.</summary>
public class CleanTVComponents : Component
{
    /// <summary>The name of what marks the selected button.</summary>
    private const string Mark = "OnIt";

    /// <summary>As soon as it wakes, and not only in its first frame.</summary>
    public bool cleanInAwake;

    public virtual void CleanComponents()
    {
        if (SystemUtilitiesProxy.IsTV) return;
        foreach (var o in Owner.Walk().ToArray())
        {
            foreach (var component in o.Components.ToArray())
                if (component is InputMTMenu or InputMTButton or ButtonSelectReaction or ButtonToggleReaction) component.Destroy();
            if (o.Name == Mark) o.Destroy();
        }
    }

    protected override void Wake()
    {
        if (cleanInAwake) CleanComponents();
    }

    protected override void FirstFrame()
    {
        if (!cleanInAwake) CleanComponents();
    }
}
