using System.Globalization;

namespace Pexil.Presentation;

/// <summary>
/// Puts its parent into a pose that a clip's call brings as a text: "Root:p=1,2.5,0;r=0,0,0,1;s=1,1,1;" with the parent's name and any
/// of local position, rotation and scale. A text for another object does nothing.
/// </summary>
public sealed class ControllerReseter : Component
{
    private static readonly CultureInfo InvariantCulture = CultureInfo.InvariantCulture;

    public void ResetController(string parameters) => ResetController(parameters, Transform.Parent);

    public static void ResetController(string? parameters, Transform? controller)
    {
        if (controller is null) return;
        var (position, rotation, scale) = ParseParameters(parameters, controller);
        if (position is { } p) controller.LocalPosition = p;
        if (rotation is { } r) controller.LocalRotation = r;
        if (scale is { } s) controller.LocalScale = s;
    }

    /// <summary>Parts that the text lacks are null. With one wrong number all of them are.</summary>
    public static (Vector3? Position, Quaternion? Rotation, Vector3? Scale) ParseParameters(string? parameters, Transform? controller)
    {
        if (!IsFor(parameters, controller)) return default;
        (Vector3? position, Quaternion? rotation, Vector3? scale) = (null, null, null);
        foreach (var entry in parameters![(controller!.Owner.Name.Length + 1)..].Split(';'))
        {
            if (entry.Split('=', 2) is not [var name, var value]) continue;
            name = name.Trim();
            if (name is not ("p" or "r" or "s")) continue;
            var n = value.Split(',').Select(text => float.TryParse(text, NumberStyles.Float, InvariantCulture, out var number) ? number : float.NaN).ToArray();
            if (n.Length < (name == "r" ? 4 : 3) || n.Any(float.IsNaN)) return default;
            if (name == "p") position = new(n[0], n[1], n[2]);
            else if (name == "r") rotation = new(n[0], n[1], n[2], n[3]);
            else scale = new(n[0], n[1], n[2]);
        }

        return (position, rotation, scale);
    }

    /// <summary>The call at a clip's beginning that resets this object.</summary>
    public static ClipEvent? FindResetEvent(IEnumerable<ClipEvent> events, Transform? controller) =>
        events.FirstOrDefault(e => e.Time == 0 && e.Call == nameof(ResetController) && IsFor(e.Text, controller));

    /// <summary>The present pose as a text.</summary>
    public static string MakeParameters(Transform? controller, bool applyPosition, bool applyRotation, bool applyScale)
    {
        if (controller is null) return "";
        var (p, r, s) = (controller.LocalPosition, controller.LocalRotation, controller.LocalScale);
        return controller.Owner.Name + ":"
            + (applyPosition ? string.Format(InvariantCulture, "p={0},{1},{2};", p.X, p.Y, p.Z) : "")
            + (applyRotation ? string.Format(InvariantCulture, "r={0},{1},{2},{3};", r.X, r.Y, r.Z, r.W) : "")
            + (applyScale ? string.Format(InvariantCulture, "s={0},{1},{2};", s.X, s.Y, s.Z) : "");
    }

    private static bool IsFor(string? text, Transform? controller) =>
        controller is not null && text?.StartsWith(controller.Owner.Name + ":", StringComparison.Ordinal) == true;
}
