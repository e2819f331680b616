namespace Pexil.Game;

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
        var half = camera.HalfHeight;
        var extents = GetBoundsSize.GetBounds(letter).Extents;
        var outside = camera.Aspect * half * 1.25f + extents.X;
        var (top, bottom) = (half - 2 * extents.Y - 350, 1.7f * extents.Y - half);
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

/// <summary>Orders an object's children from left to right; with rows, from the top row down.</summary>
public sealed class PEX_SortChildByXPos : GameAction
{
    private const float SameRow = 3;

    public In<bool> NeedToTestYPos = new();

    public override void OnEnter()
    {
        Finish();
        if (Object is not { } parent) return;
        var children = parent.Transform.Children.Where(c => !c.IsDestroyed).OrderBy(c => c.Transform.Position.X).ToArray();
        if (NeedToTestYPos.Value)
        {
            for (var i = 0; i < children.Length - 1; i++)
                for (var j = i; j < children.Length - 1; j++)
                    if (children[j + 1].Transform.Position.Y - children[j].Transform.Position.Y > SameRow) (children[j], children[j + 1]) = (children[j + 1], children[j]);
        }

        for (var i = 0; i < children.Length; i++) children[i].Transform.SiblingIndex = i;
    }
}

/// <summary>Tells when a letter has come wholly into the picture.</summary>
public sealed class IsLetterInsideScreen : GameAction
{
    public In<SceneObject> EventTarget = new();
    public string SendEvent = "";

    public override void OnEnter() => Look();

    public override void OnUpdate() => Look();

    private void Look()
    {
        if (Object is not { } letter || MainCamera is not { } camera) return;
        var room = camera.HalfHeight * camera.Aspect - GetBoundsSize.GetBounds(letter).Extents.X;
        if (MathF.Abs(letter.Transform.Position.X) >= room) return;
        Finish();
        Machines.Send(EventTarget.IsSet ? EventTarget.Value : Owner, SendEvent);
    }
}
