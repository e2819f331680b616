namespace Pexil.OlderScenes;

/// <summary>Where a letter enters the picture and where it leaves; a shared counter keeps the letters from all running one way.</summary>
public sealed class LetterMovements : GameAction
{
    private const int Middle = 2, Bottom = 1;

    public Out<Vector3> StoreEndPosition = new(), StoreStartPosition = new();

    /// <summary>Shared by all letters of the round.</summary>
    public Out<int> GlobalSameStartDirection = new();

    public override void OnEnter()
    {
        Finish();
        if (Object is not { } letter || MainCamera is not { } camera) return;
        var half = camera.HalfSize;
        var extents = GetBoundsSize.GetBounds(letter).Extents;
        var outside = half.X * 1.25f + extents.X;
        var (top, bottom) = (half.Y - 2 * extents.Y - 350, 1.7f * extents.Y - half.Y);
        float Row() => Chance.Whole(Bottom, Middle) == Middle ? top - bottom : bottom;
        var (right, left) = (Row(), Row());
        var depth = Chance.Whole(-90, -50) * 10;

        if (Chance.Unit() > 0.5f)
        {
            ToTheLeft();
            if (GlobalSameStartDirection.Value < 3) return;
            GlobalSameStartDirection.Value--;
            ToTheRight();
        }
        else
        {
            ToTheRight();
            if (GlobalSameStartDirection.Value >= 0) return;
            GlobalSameStartDirection.Value++;
            ToTheLeft();
        }

        void ToTheLeft()
        {
            GlobalSameStartDirection.Value++;
            StoreStartPosition.Value = new(outside, left, depth);
            StoreEndPosition.Value = new(-outside, right, depth);
        }

        void ToTheRight()
        {
            GlobalSameStartDirection.Value--;
            StoreStartPosition.Value = new(-outside, right, depth);
            StoreEndPosition.Value = new(outside, left, depth);
        }
    }
}
