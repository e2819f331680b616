using System.Runtime.CompilerServices;

namespace Pexil.CrossPromo;

/// <summary>
/// Measures, fits and moves objects that came from outside. Nothing here throws: what cannot be done leaves the object as it was,
/// or answers with nothing.
/// </summary>
public static class CrossUtils
{
    private const float SmallestTablet = 6.8f;

    public static bool isTablet => SystemUtilitiesProxy.ScreenSize >= SmallestTablet;

    public static Bounds GetRendBounds(Renderer? renderer) => Try(() => renderer!.Bounds);

    public static Bounds GetRendBounds(SceneObject? thing) => Try(() => GetRendBounds(thing!.Get<Renderer>()), name: "GetObjRend");

    /// <summary>In the world, or without the object's own scale.</summary>
    public static Vector3 GetRendSize(SceneObject? thing, bool takeScaleAway) =>
        Try(() => takeScaleAway ? GetRendBounds(thing).Size / thing!.Transform.LocalScale : GetRendBounds(thing).Size);

    /// <summary>What is active of the object and all below it.</summary>
    public static Bounds GetBoundsOfObjectGroup(SceneObject? thing) => Try(() => GetBoundsOfObjectGroup(thing!.GetAllBelow<Renderer>(inactive: false)));

    /// <summary>What is flat in width or height counts for nothing.</summary>
    public static Bounds GetBoundsOfObjectGroup(IEnumerable<Renderer>? renderers) => Try(() => renderers!
        .Select(r => r.Bounds)
        .Where(b => !Maths.Approximately(b.Size.X, 0) && !Maths.Approximately(b.Size.Y, 0))
        .Aggregate((Bounds?)null, (all, next) => all?.With(next) ?? next) ?? default);

    /// <summary>What lies below the object, without what a suffix of its name excludes.</summary>
    public static Bounds GetBoundsOfFilteredObjectGroup(SceneObject? thing) => Try(() => GetBoundsOfObjectGroup(GetAllAcceptableRenderers(thing, [])));

    /// <summary>Adds to the list; only one that is made here begins with the parent's own renderer.</summary>
    public static List<Renderer> GetAllAcceptableRenderers(SceneObject? parent, List<Renderer>? list = null)
    {
        var renderers = list ?? [];
        Try(() =>
        {
            if (list is null) renderers.AddRange(OwnOf(parent!));
            foreach (var child in parent!.Transform.Children)
            {
                if (child.IsDestroyed || child.Name.EndsWith(CrossConstants.ExcludedObjectGroupSuffix, StringComparison.Ordinal)) continue;
                if (!child.Name.EndsWith(CrossConstants.ExcludedObjectsSuffix, StringComparison.Ordinal)) renderers.AddRange(OwnOf(child));
                GetAllAcceptableRenderers(child, renderers);
            }
        });
        return renderers;

        static IEnumerable<Renderer> OwnOf(SceneObject thing) => thing.GetAll<Renderer>().Take(1);
    }

    /// <summary>Scales what is as large as the base so that it fits into the target, its width and height alike.</summary>
    public static void SetSize(Transform? transform, Vector3 baseSize, Vector3 targetSize) => Try(() =>
    {
        var size = targetSize / baseSize;
        var flat = MathF.Min(size.X, size.Y);
        SetScale(transform, new(flat, flat, size.Z), scaleIsLocal: false);
    });

    /// <summary>The depth stays at most 1, so that nothing reaches out of the camera's sight.</summary>
    public static void SetScale(Transform? transform, Vector3 targetScale, bool scaleIsLocal) => Try(() =>
    {
        var scale = scaleIsLocal ? targetScale : targetScale / transform!.WorldScale * transform.LocalScale;
        if (!(scale.Z < 1)) scale.Z = 1;
        if (!float.IsFinite(scale.X + scale.Y + scale.Z)) throw new ArgumentException($"No object can have the scale {scale}");
        transform!.LocalScale = scale;
    });

    public static void SetPosition(Transform? transform, Vector3 position, bool positionIsLocal) => Try(() =>
    {
        if (positionIsLocal) transform!.LocalPosition = position;
        else transform!.Position = position;
    });

    public static void SetParent(Transform? transform, Transform? parent, Vector3 localPosition, Vector3 localScale) =>
        Try(() => transform!.ResetToParent(parent, localPosition, localScale));

    /// <summary>To the parent's own place and size, or staying where it is in the world.</summary>
    public static void SetParent(Transform? transform, Transform? parent, bool resetToParent) => Try(() =>
    {
        if (resetToParent) SetParent(transform, parent, Vector3.Zero, Vector3.One);
        else transform!.SetParent(parent);
    });

    public static T? SafeAddComponent<T>(SceneObject? thing) where T : Component, new() => Try(() => thing!.GetOrAdd<T>());

    private static void Try(Action action, [CallerMemberName] string name = "") => Try(() =>
    {
        action();
        return true;
    }, name);

    private static T? Try<T>(Func<T> get, [CallerMemberName] string name = "")
    {
        try
        {
            return get();
        }
        catch (Exception e)
        {
            if (Device.IsDevelopment) Report.Error("{0}() failed! {1} At {2}", name, e, (float)Clock.RealTime);
            return default;
        }
    }
}
