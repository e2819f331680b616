using Pexil.Scenarios;

namespace Pexil.OlderScenes;

/// <summary>Rolls a picture on its object, each frame or each second by so much. It never ends.</summary>
public sealed class MoverFor_UV_Coords : GameAction
{
    private Material? material;

    public In<float> Xspd = new(), Yspd = new();
    public In<bool> ForSecond = new();

    public override void OnEnter()
    {
        material = Object?.Get<Renderer>() is { SharedMaterial.MainTexture: not null } renderer ? renderer.Material : null;
        if (material is null) Finish();
    }

    public override void OnUpdate()
    {
        if (!material.IsLive()) return;
        var offset = material.TextureOffset - new Vector2(Xspd.Value, Yspd.Value) * (ForSecond.Value ? Clock.Delta : 1);
        material.TextureOffset = new(Fold(offset.X), Fold(offset.Y));
    }

    private static float Fold(float offset) => offset > 1 ? offset - 1 : offset < -1 ? offset + 1 : offset;
}

/// <summary>Poses an object by how far the picture has been scrolled. It never ends.</summary>
public sealed class Screen_SetAnimTime : GameAction
{
    private ClipState? state;
    private ClipPlayer? player;

    /// <summary>The way that one pass of the animation takes, and where the picture is.</summary>
    public In<float> SizeItem = new(1), PosBobruisk = new();

    public In<string> AnimName = new("");

    public override void OnEnter()
    {
        player = Object?.Get<ClipPlayer>();
        state = player?[AnimName.Value!];
        if (state is null) Finish();
    }

    public override void OnUpdate()
    {
        if (state is null || !player.IsLive()) return;
        state.Time = Maths.Repeat(state.Length * (PosBobruisk.Value / SizeItem.Value), state.Length);
        state.IsEnabled = true;
        player.Sample();
        state.IsEnabled = false;
    }
}

/// <summary>Is heard while something rolls: louder from frame to frame, and softer again when it rests. It never ends.</summary>
public sealed class RollingPlay : GameAction
{
    private float lastPlace;

    /// <summary>What rolls.</summary>
    public In<SceneObject> Bobruysk = new();

    /// <summary>Volumes, and their change in a second.</summary>
    public In<float> MaxVol = new(1), SpeedUp = new(1), SpeedDown = new(1);

    public override void OnEnter() => lastPlace = Place;

    public override void OnUpdate()
    {
        if (Object?.Get<AudioSource>() is not { } source) return;
        if (Place != lastPlace)
        {
            if (!source.IsPlaying) source.Play();
            if (source.Volume < MaxVol.Value) source.Volume += SpeedUp.Value * Clock.Delta;
        }
        else if (source.Volume > 0) source.Volume -= SpeedDown.Value * Clock.Delta;

        lastPlace = Place;
    }

    private float Place => Bobruysk.Value?.Transform.Position.X ?? 0;
}

/// <summary>Clicks, unless the scene has only just begun, and lets the object's parent bounce.</summary>
public sealed class MouseClickAct : GameAction
{
    private const double QuietSeconds = 1;

    public In<bool> NeedToBounce = new();

    public override void OnEnter()
    {
        Finish();
        if (Clock.Time - Scenes.Active.LoadedAt > QuietSeconds) ScenarioUtils.PlaySound("Click");
        if (NeedToBounce.Value && Object?.Transform.Parent?.Owner.Get<ClipPlayer>() is { IsPlaying: false } player) player.Play();
    }
}
