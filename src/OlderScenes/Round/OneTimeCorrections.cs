using System.Collections;

namespace Pexil.OlderScenes;

/// <summary>Moves a label between the character above it and the picture's lower edge, as far as there is room, and then is gone.</summary>
public sealed class Text_FixPos : Component
{
    private const float Nearer = -25;

    public SceneObject? pers;
    public float minDist = 8;

    /// <summary>The text's room, and what can be seen of it around the object.</summary>
    public Bounds textB, realBounds;

    public Bounds persBounds;

    protected override void FirstFrame() => StartRoutine(Fit());

    private IEnumerator Fit()
    {
        yield return Wait.EndOfFrame();
        if (Owner.Get<TextRenderer>() is { } text && pers.IsLive()) Fit(text, pers);
        Destroy();
    }

    private void Fit(TextRenderer text, SceneObject character)
    {
        realBounds.Center += Transform.Position;
        float ceiling;
        if (character.Transform.Children.FirstOrDefault() is { } child) ceiling = child.Transform.Position.Y;
        else
        {
            persBounds = character.Get<Renderer>()!.Bounds;
            ceiling = persBounds.Min.Y;
        }

        var (middle, low) = (textB.Center.Y, textB.Min.Y);
        var up = Math.Max(textB.Extents.Y / (realBounds.Max.Y - middle) * (ceiling - realBounds.Max.Y) - minDist, 0);
        var down = Math.Max((realBounds.Min.Y - low) * (middle - low) / (middle - realBounds.Min.Y) - minDist, 0);
        Transform.Position += new Vector3(0, (up - down) / 2, Nearer);
        if (Owner.Get<UIRect>() is { } rect) rect.SizeDelta += new Vector2(0, up + down);
        else text.Size += new Vector2(0, up + down);
    }
}

/// <summary>Moves apostrophes from the letters that stick to a box to the finished ones.</summary>
public sealed class MoveApostrofToStickedNums : Component
{
    public Transform? _stickedNums, _finishedNums;

    protected override void FirstFrame() => StartRoutine(Move());

    private IEnumerator Move()
    {
        yield return Wait.Seconds(1);
        foreach (var letter in _stickedNums!.Children.ToArray())
            if (letter.Transform.Children.FirstOrDefault()?.Transform.Children.FirstOrDefault()?.Name == "|") letter.Transform.SetParent(_finishedNums);
    }
}

/// <summary>Brings its object to a place and a size before the camera, and then is gone.</summary>
public sealed class PEX_Position_Scale_Saver : Component
{
    private const float Duration = 0.7f;

    public Vector3 ScrnPosition = new(0, 0, 100), ScrnScale = new(1, 1, 0.1f);

    /// <summary>Where it began.</summary>
    public Vector3 pos, scale;

    public void go()
    {
        (pos, scale) = (Transform.Position, Transform.LocalScale);
        StartRoutine(Move());
    }

    private IEnumerator Move()
    {
        for (var t = Clock.Delta; t < Duration; t += Clock.Delta)
        {
            Transform.Position = Vector3.Lerp(pos, ScrnPosition, t / Duration);
            Transform.LocalScale = Vector3.Lerp(scale, ScrnScale, t / Duration);
            yield return Wait.EndOfFrame();
        }

        (Transform.Position, Transform.LocalScale) = (ScrnPosition, ScrnScale);
        Destroy();
    }
}
