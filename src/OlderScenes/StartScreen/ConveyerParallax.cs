namespace Pexil.OlderScenes;

/// <summary>A belt behind the pages that rolls on as they are scrolled, only more slowly.</summary>
public sealed class ConveyerParallax : Component
{
    private Material? material;
    private float itemWidth = 600;

    public HScrollProxyWidget? swiperController;
    public float multiplier = 0.1f;

    protected override void FirstFrame()
    {
        material = Owner.Get<Renderer>()?.Material;
        itemWidth = swiperController!.settings.itemWidth;
    }

    protected override void Frame()
    {
        if (material.IsLive() && swiperController.IsLive())
            material.TextureOffset = new(-swiperController.Transform.Position.X * multiplier % itemWidth / itemWidth, 0);
    }
}
