namespace Pexil.Game;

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
