using System.Reflection;

namespace Pexil.Presentation;

/// <summary>Warns a scene's author if an object should answer touches and cannot. It is off in the game that families play.</summary>
public static class TouchMistakes
{
    private static readonly HashSet<string> KnownHandlers =
    [
        .. InputMT.Presses, InputMT.MouseEnterName, InputMT.MouseOverName, InputMT.MouseExitName,
        InputMT.MouseNavigateLeftName, InputMT.MouseNavigateRightName, InputMT.MouseNavigateDownName, InputMT.MouseNavigateUpName,
    ];

    public static void Watch() => Scenes.SceneLoaded += static (scene, _) =>
    {
        if (Camera.Main is null) Report.Warning("{0}: without a camera nothing of it is seen or touched", scene.Name);
        foreach (var o in scene.Roots.SelectMany(root => root.Walk()))
            foreach (var component in o.Components) Check(component);
    };

    private static void Check(Component component)
    {
        var handlers = component.GetType().GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).Select(m => m.Name)
            .Where(name => name.StartsWith("OnMouse", StringComparison.Ordinal) && name.EndsWith("MT", StringComparison.Ordinal));
        foreach (var name in handlers.Where(name => !KnownHandlers.Contains(name))) Warn(component, $"nothing calls '{name}'");

        var events = (component as StateMachine)?.Graph?.Events.Where(e => e.StartsWith(MessageUtility.StateMachineEventPrefix, StringComparison.Ordinal)) ?? [];
        foreach (var e in events.Except(KnownHandlers.Select(MessageUtility.EventOf))) Warn(component, $"nothing sends '{e}'");

        if (component.Owner.Get<Collider>() is null && MessageUtility.AnswersTouches(component))
            Warn(component, "it answers touches, but has no collider that a finger could meet");
    }

    private static void Warn(Component component, string mistake) => Report.Warning("{0}: {1}", Report.PlaceOf(component), mistake);
}
