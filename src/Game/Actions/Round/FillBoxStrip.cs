namespace Pexil.Game;

/// <summary>Lets an object's children grow together until they fill the strip along the lower edge where the boxes stood.</summary>
public sealed class FillBoxStrip : GameAction
{
    private const float SideRoom = 200, Share = 0.8f;

    private Vector3 fromPlace, toPlace, fromScale, toScale;
    private float time;

    /// <summary>The strip's height.</summary>
    public In<float> Height = new();

    public In<float> Seconds = new(0.5f);

    public override void OnEnter()
    {
        time = 0;
        if (Object is not { Transform.ChildCount: > 0 } o || MainCamera is not { } camera)
        {
            Finish();
            return;
        }

        camera.Owner.Get<WidestView>()?.Keep();
        var t = o.Transform;
        var bounds = t.Children.Select(child => GetBoundsSize.GetBounds(child)).Aggregate(GetBoundsSize.Add);
        var room = new Vector2(camera.Shown.Width - SideRoom, Height.Value * Share);
        var grow = Math.Min(room.X / Math.Max(bounds.Size.X, 1), room.Y / Math.Max(bounds.Size.Y, 1));
        (fromPlace, fromScale) = (t.Position, t.LocalScale);
        toScale = fromScale * new Vector3(grow, grow, 1);
        var middle = new Vector3(0, Height.Value / 2 - camera.HalfHeight, fromPlace.Z);
        toPlace = middle - (bounds.Center - fromPlace) * new Vector3(grow, grow, 0);
    }

    public override void OnUpdate()
    {
        time += Clock.Delta;
        var part = Math.Min(time / Math.Max(Seconds.Value, 0.001f), 1);
        if (Object is { } o) Place(o.Transform, Ease.OutBack.At(part));
        if (part >= 1) Finish();
    }

    private void Place(Transform t, float part)
    {
        t.Position = fromPlace + (toPlace - fromPlace) * part;
        t.LocalScale = fromScale + (toScale - fromScale) * part;
    }
}
