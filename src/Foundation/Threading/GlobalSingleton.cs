namespace Pexil.Foundation;

/// <summary>What both global singletons share: the first component to wake is the instance of its type.</summary>
public abstract class GlobalSingleton<T> : Component where T : GlobalSingleton<T>
{
    private static bool isEnding;
    private bool awaken, isInstance;

    static GlobalSingleton() => Statics.Begin(() => Registered = null);

    /// <summary>Stays set when the instance has been destroyed.</summary>
    private protected static T? Registered { get; private set; }

    /// <summary>The instance while it lives, and while its <see cref="DoDestroy"/> runs.</summary>
    private protected static T? Present => isEnding ? Registered : Registered.Live();

    /// <summary>Once, when the component becomes the instance.</summary>
    protected virtual void DoAwake() { }

    /// <summary>Once, when the instance is destroyed.</summary>
    protected virtual void DoDestroy() { }

    private protected virtual void Accepted() { }

    private protected virtual void Refused() { }

    protected sealed override void Wake() => Register();

    protected sealed override void Destroyed()
    {
        if (!isInstance) return;
        isEnding = true;
        try
        {
            DoDestroy();
        }
        finally
        {
            isEnding = false;
        }
    }

    private protected void Register()
    {
        if (awaken) return;
        awaken = true;
        if (Registered.IsLive() && Registered != this)
        {
            Refused();
            return;
        }

        Registered = (T)this;
        isInstance = true;
        Accepted();
        DoAwake();
    }

    private protected static bool Run(T? instance, bool forceActivateObject)
    {
        if (!instance.IsLive()) return false;
        if (forceActivateObject) instance.Owner.IsOn = true;
        return true;
    }
}
