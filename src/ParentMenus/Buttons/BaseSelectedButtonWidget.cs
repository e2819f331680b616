namespace Pexil.ParentMenus;

/// <summary>An answer in a list: coloured while the finger is on it.</summary>
public class BaseSelectedButtonWidget : Component
{
    private const string ColorName = "_Color";

    private Material? material;
    private Color baseColor = Color.White;
    private bool isPressed;

    public Renderer? renderObject;
    public Color selectingColor = new(0.5f, 0.5f, 0.5f, 1);
    public int waitFrameBeforeInit;

    protected virtual void DoAction() { }

    public void OnMouseDownMT()
    {
        isPressed = true;
        Paint(selectingColor);
    }

    public void OnMouseExitMT()
    {
        isPressed = false;
        Paint(baseColor);
    }

    public void OnMouseUpAsButtonMT()
    {
        if (!isPressed) return;
        Audio.PlayClick();
        DoAction();
        isPressed = false;
    }

    protected override void Wake()
    {
        if (waitFrameBeforeInit <= 0) TakeMaterial();
        else TakeMaterialLater().Forget();
    }

    private async Task TakeMaterialLater()
    {
        await Wait.Frames(waitFrameBeforeInit, WhileAlive);
        TakeMaterial();
    }

    private void TakeMaterial()
    {
        material = (renderObject ??= Owner.Get<Renderer>())?.Material;
        if (material?.HasProperty(ColorName) == true) baseColor = material.Color;
    }

    private void Paint(Color color)
    {
        if (material?.HasProperty(ColorName) == true) material.Color = color;
    }
}
