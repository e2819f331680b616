namespace Pexil.Presentation;

/// <summary>Mirrors the emulated mouse as an object in the scene; scripts may press its buttons instead.</summary>
[SceneSingleton(autoCreate: true)]
public sealed class MouseEmulator : SceneSingleton<MouseEmulator>
{
    /// <summary>Follows the player's pointer; when off, only the setters change anything.</summary>
    public bool UserInput = true;

    public bool Button0, Button1, Button2;

    /// <summary>+1 pressed since the reading before, −1 released.</summary>
    public int Button0_Delta, Button1_Delta, Button2_Delta;

    private int frameCount = -1;

    [Stored] private Camera? cameraForTouch;

    /// <summary>Turns the pointer into a place in the world; the main camera unless another is set.</summary>
    public Camera? CameraForTouch
    {
        get => cameraForTouch.IsLive() ? cameraForTouch : cameraForTouch = Camera.Main;
        set => cameraForTouch = value;
    }

    public Vector3 ActualMousePos3D
    {
        get => CameraForTouch is { } camera ? InputMT.PointerIn(camera, InputMT.mousePosition.Z) : Transform.Position;
    }

    protected override void Frame() => ReadButtons();

    public bool GetButton(int index)
    {
        ReadButtons();
        return index switch { 0 => Button0, 1 => Button1, 2 => Button2, _ => false };
    }

    public bool GetButtonDown(int index) => Delta(index) > 0;

    public bool GetButtonUp(int index) => Delta(index) < 0;

    public void SetButton(int index, bool value)
    {
        if (index == 0) Button0 = value;
        else if (index == 1) Button1 = value;
        else if (index == 2) Button2 = value;
    }

    public void SetButtonDelta(int index, int value)
    {
        if (index == 0) Button0_Delta = Math.Sign(value);
        else if (index == 1) Button1_Delta = Math.Sign(value);
        else if (index == 2) Button2_Delta = Math.Sign(value);
    }

    public void ButtonOn(int id) => SetButton(id, true);

    public void ButtonOff(int id) => SetButton(id, false);

    public Vector3 GetPos()
    {
        ReadButtons();
        return Transform.Position;
    }

    public void SetPos(Vector3 position) => Transform.Position = position;

    private int Delta(int index)
    {
        ReadButtons();
        return index switch { 0 => Button0_Delta, 1 => Button1_Delta, 2 => Button2_Delta, _ => 0 };
    }

    private void ReadButtons()
    {
        if (!UserInput || frameCount == Clock.FrameNumber) return;
        frameCount = Clock.FrameNumber;
        UpdateButton(ref Button0, ref Button0_Delta, InputMT.GetMouseButton(0));
        UpdateButton(ref Button1, ref Button1_Delta, InputMT.GetMouseButton(1));
        UpdateButton(ref Button2, ref Button2_Delta, InputMT.GetMouseButton(2));
        if (Button0 || Button1) Transform.Position = ActualMousePos3D;
    }

    private static void UpdateButton(ref bool button, ref int delta, bool isPressed)
    {
        delta = (isPressed ? 1 : 0) - (button ? 1 : 0);
        button = isPressed;
    }
}
