namespace Pexil.Foundation;

/// <summary>Keeps what stands below it in its place on the screen when its camera shows more or less of the world.</summary>
public sealed class AdaptiveUIContainer : Component
{
    /// <summary>Sent when the screen has another shape.</summary>
    public const string SizeMessage = "ov_uiCamSizeToUIView";

    // Beyond this shape the picture grows wider than the interface.
    private const float WidestAspect = 1.79f;

    /// <summary>The main camera, if none is set.</summary>
    public Camera? WorkCamera;

    /// <summary>The camera's size at which the container has its own scale.</summary>
    public float BaseUICamSize = Camera.UsualHalfHeight;

    /// <summary>Smaller changes of the camera's size are ignored.</summary>
    public float SensitivityCamSize = 0.1f;

    public bool ShiftAtDeltaCamSize = true;

    /// <summary>The application sizes the camera by the screen's shape.</summary>
    public bool AdaptiveCamSize = true;

    /// <summary>The application also moves the camera by the screen's shape.</summary>
    public bool AdaptiveShiftCamSize = true;

    private Vector3 originalScale, originalPosition;
    private float adoptedScale = 1, cameraSizePrevious, shiftY;
    private bool waitInitialization = true;

    protected override void Wake() => Messages.Subscribe(SizeMessage, Adapt);

    protected override void FirstFrame()
    {
        originalScale = Transform.LocalScale;
        originalPosition = Transform.LocalPosition;
        if (!WorkCamera.IsLive()) WorkCamera = Camera.Main;
        AdaptAtEnd().Forget();
    }

    protected override void Late()
    {
        if (!waitInitialization && WorkCamera.IsLive() && MathF.Abs(cameraSizePrevious - WorkCamera.HalfHeight) > SensitivityCamSize) AdaptScale(WorkCamera);
    }

    protected override void Destroyed() => Messages.Unsubscribe(SizeMessage, Adapt);

    private async Task AdaptAtEnd()
    {
        await Wait.EndOfFrame(WhileAlive);
        waitInitialization = false;
        Adapt();
    }

    private void Adapt()
    {
        if (waitInitialization || !WorkCamera.IsLive()) return;
        BaseUICamSize = ScreenUtilities.CalculateCameraSizeToUIView(WorkCamera);
        if (ShiftAtDeltaCamSize)
        {
            shiftY = (AdaptiveCamSize ? BaseUICamSize : WorkCamera.HalfHeight) - ScreenUtilities.BaseOrthographicSizeToUI;
            if (AdaptiveShiftCamSize) shiftY += WorkCamera.Transform.Position.Y - WorkCamera.Transform.LocalPosition.Y;
        }

        AdaptScale(WorkCamera);
    }

    private void AdaptScale(Camera camera)
    {
        cameraSizePrevious = camera.HalfHeight;
        adoptedScale = cameraSizePrevious / BaseUICamSize;
        var scale = adoptedScale * originalScale;
        if (ShiftAtDeltaCamSize) Transform.LocalPosition = originalPosition + new Vector3(0, adoptedScale * shiftY, 0);
        var wider = camera.Aspect / WidestAspect;
        Transform.LocalScale = wider > 1 ? new(scale.X * wider, scale.Y * wider, 1) : scale;
    }
}
