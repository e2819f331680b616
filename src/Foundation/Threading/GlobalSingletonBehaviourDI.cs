namespace Pexil.Foundation;

/// <summary>A component that the container creates, one for the whole run. A second one lives on, but is not the instance.</summary>
public abstract class GlobalSingletonBehaviourDI<T> : GlobalSingleton<T> where T : GlobalSingletonBehaviourDI<T>
{
    /// <summary>Fails before the container has made the component; null once it has been destroyed.</summary>
    public static T? instance =>
        Registered is null ? throw new NullReferenceException($"Type {typeof(T)} not installed in the project's context") : Present;

    /// <summary>Whether there is an instance; switches its object on, if asked to.</summary>
    public static bool Run(bool forceActivateObject = false) => Run(instance, forceActivateObject);

    private protected override void Accepted() => Owner.SurviveScenes();
}
