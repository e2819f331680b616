namespace Pexil.Foundation;

/// <summary>The shape of the screen, and what the interface's camera must show for it. No camera means the main one.</summary>
public static class ScreenUtilities
{
    public const int CountTypeAspect = 4;

    // Kept until the application says that the screen has another shape.
    private static float? baseAspect, baseOrthographicSizeToUI;

    static ScreenUtilities() => Statics.Begin(ResetAspect);

    private static bool IsLandscape => Screen.Aspect > 1;

    public static float BaseAspect => baseAspect ??= IsLandscape ? 4 / 3f : 0.75f;

    /// <summary>Half the height, in units, that the interface is laid out for.</summary>
    public static float BaseOrthographicSizeToUI => baseOrthographicSizeToUI ??= IsLandscape ? Camera.UsualHalfHeight : 1024;

    public static void ResetAspect() => (baseAspect, baseOrthographicSizeToUI) = (null, null);

    /// <summary>The class of a camera's picture; without one, of the screen.</summary>
    public static OrunAppAspectRatio GetAspectRatio(Camera? camera = null) => (camera.Live()?.Aspect ?? Screen.Aspect) switch
    {
        > 1.9f => OrunAppAspectRatio.Aspect195by90,
        >= 1.7f => OrunAppAspectRatio.Aspect16by9,
        >= 1.59f => OrunAppAspectRatio.Aspect16by10,
        >= 1.49f => OrunAppAspectRatio.Aspect3by2,
        >= 1.28f => OrunAppAspectRatio.Aspect4by3,
        >= 1.2f => OrunAppAspectRatio.Aspect5by4,
        > 1 => OrunAppAspectRatio.AspectOthers,
        >= 0.79f => OrunAppAspectRatio.Aspect5by4,
        >= 0.74f => OrunAppAspectRatio.Aspect4by3,
        >= 0.65f => OrunAppAspectRatio.Aspect3by2,
        >= 0.61f => OrunAppAspectRatio.Aspect16by10,
        >= 0.545f => OrunAppAspectRatio.Aspect16by9,
        _ => OrunAppAspectRatio.AspectOthers,
    };

    /// <summary>The class as an index from 0 to 3; 0 for a shape that the interface does not know.</summary>
    public static int GetAspectRatioToIndex(Camera? camera = null)
    {
        var ratio = GetAspectRatio(camera);
        if (ratio is >= 0 and < (OrunAppAspectRatio)CountTypeAspect) return (int)ratio;
        if (Device.IsDevelopment) Report.Error("This aspect ratio is not supported: {0} (index = {1}).", ratio, (int)ratio);
        return 0;
    }

    public static float ScaleUnitToPoint(Camera? camera = null) => CameraOrMain(camera).HalfHeight / BaseOrthographicSizeToUI;

    public static float ScaleUnitToPointForLandscapeLargerThan4By3(Camera? camera = null)
    {
        camera = CameraOrMain(camera);
        var isWide = camera.Aspect > 1 && GetAspectRatio(camera) >= OrunAppAspectRatio.Aspect3by2;
        return ScaleUnitToPoint(camera) * (isWide ? 9 * 0.125f : 1);
    }

    /// <summary>Half the height that a camera must show for the whole interface to fit.</summary>
    public static float CalculateCameraSizeToUIView(Camera? camera = null)
    {
        camera = CameraOrMain(camera);
        var size = BaseOrthographicSizeToUI;
        var aspect = camera.Aspect;
        return GetAspectRatio(camera) switch
        {
            OrunAppAspectRatio.Aspect4by3 => size,
            OrunAppAspectRatio.Aspect3by2 or OrunAppAspectRatio.Aspect16by10 or OrunAppAspectRatio.Aspect16by9 => aspect >= 1 ? 682 : 1152,
            OrunAppAspectRatio.Aspect195by90 => 900,
            OrunAppAspectRatio.Aspect5by4 => size * (aspect < 1 ? 0.75f : 1.33333f) / aspect,
            _ => aspect < 0.55f ? size * 0.5625f / aspect : aspect < 1.25f ? size * 1.33333f / aspect : size,
        };
    }

    public static Vector3 CalculatePositionToUIView(Camera? camera = null, float planeZ = 0) =>
        CalculatePositionToUIView(CameraOrMain(camera).Transform.Position, camera, planeZ);

    /// <summary>A place moved down by what the camera shows less than the base height.</summary>
    public static Vector3 CalculatePositionToUIView(Vector3 basePosition, Camera? camera = null, float planeZ = 0) =>
        basePosition + new Vector3(0, CameraOrMain(camera).HalfHeight - BaseOrthographicSizeToUI, planeZ);

    /// <summary>Puts an object at a distance before a camera, or out of its sight.</summary>
    public static void SetObjectPlane(SceneObject plane, bool beforeCamera, Camera? camera = null, float planeZ = 0)
    {
        camera = CameraOrMain(camera);
        var position = plane.Transform.Position;
        position.Z = beforeCamera ? camera.Transform.Position.Z + planeZ : position.Z + 2 * camera.Far;
        plane.Transform.Position = position;
    }

    private static Camera CameraOrMain(Camera? camera) => camera.Live() ?? Camera.Main ?? throw new InvalidOperationException("There is no main camera");
}
