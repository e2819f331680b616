using System.Drawing;

namespace Pexil.CrossPromo;

// For those who test the servers: icons can carry a mark in a colour that tells where they came from.
public sealed partial class CrossBundleManager
{
    public const string MarkerObjName = "(tech)serverMarker";

    private const string MarkerTemplate = "UI/bundleServerMark", MarkerColor = "_Color";

    private static Dictionary<string, Engine.Color>? markerColors;

    static CrossBundleManager() => Statics.Begin(() => markerColors = null);

    /// <summary>By the storage's name, from a remote value such as "cache=#00FF00,OVH_gra_Vemo=red".</summary>
    public static IReadOnlyDictionary<string, Engine.Color> BundleStorageMarkersColors => markerColors ??= ReadMarkerColors();

    private static Dictionary<string, Engine.Color> ReadMarkerColors()
    {
        var colors = new Dictionary<string, Engine.Color>();
        foreach (var (storage, text) in CPRemoteSettings.ParseStringValue(CPRemoteSettings.GetShowBundleStorageValue()))
        {
            try
            {
                var color = ColorTranslator.FromHtml(text);
                colors[storage] = new Color32(color.R, color.G, color.B, color.A);
            }
            catch (Exception e) when (e is ArgumentException or FormatException)
            {
                Logger.Warning("'{0}' is no colour for packs from '{1}'", text, storage);
            }
        }

        return colors;
    }

    /// <summary>The icon puts it into its corner and switches it on.</summary>
    private static void AddStorageMarker(string storage, SceneObject copy)
    {
        if (!BundleStorageMarkersColors.TryGetValue(storage, out var color) || Assets.Find<SceneObject>(MarkerTemplate) is not { } template) return;
        var marker = template.Copy(copy.Transform);
        marker.Name = MarkerObjName;
        if (marker.Get<Renderer>() is not { } renderer || !renderer.Material.HasProperty(MarkerColor))
        {
            marker.Destroy();
            return;
        }

        renderer.Material.SetColor(MarkerColor, color);
        marker.Transform.LocalPosition = Vector3.Zero;
        marker.IsOn = false;
    }
}
