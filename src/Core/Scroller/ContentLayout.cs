namespace Pexil.Core;

/// <summary>Makes a row endless: the item that has drifted out furthest goes to the other end.</summary>
public class HorizontalContentRepeater : ScrollerModule
{
    public ContentContainer Content = null!;
    public float GrapEpsilon = 0.1f;

    public override void Execute()
    {
        var settings = Content.Settings;
        var furthest = GrapEpsilon + settings.Items.Count * 0.5f * settings.GapSize.X * settings.ItemParent.WorldScale.X;
        var (left, right) = (Content.LeftmostItem!, Content.RightmostItem!);
        if (right.Position.X >= furthest) right.LocalPosition = left.LocalPosition - settings.GapSize;
        else if (left.Position.X <= -furthest) left.LocalPosition = right.LocalPosition + settings.GapSize;
    }
}

/// <summary>Makes a column endless. It is measured in the world and without a margin, unlike a row.</summary>
public sealed class VerticalContentRepeater : ScrollerModule
{
    public ContentContainer Content = null!;

    public override void Execute()
    {
        var settings = Content.Settings;
        var furthest = settings.GapSize.Y * (settings.Items.Count * 0.5f);
        var gap = settings.GapSize * settings.ItemParent.LocalScale.Y;
        var (top, bottom) = (Content.TopmostItem!, Content.BottommostItem!);
        if (top.Position.Y > furthest) top.Position = bottom.Position - gap;
        else if (bottom.Position.Y < -furthest) bottom.Position = top.Position + gap;
    }
}

/// <summary>Lays the items out from the first one on, once.</summary>
public abstract class ContentFitter : ScrollerModule
{
    public ContentContainer Content = null!;

    protected abstract int Sign { get; }

    protected override void Prepare()
    {
        var (items, gap) = (Content.Settings.Items, Content.Settings.GapSize);
        for (var i = 1; i < items.Count; i++) items[i].LocalPosition = items[0].LocalPosition + gap * (i * Sign);
    }
}

public sealed class HorizontalContentFitter : ContentFitter
{
    protected override int Sign => 1;
}

/// <summary>Grows downwards.</summary>
public sealed class VerticalContentFitter : ContentFitter
{
    protected override int Sign => -1;
}
