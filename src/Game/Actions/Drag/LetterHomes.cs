namespace Pexil.Game;

/// <summary>Finds the nearest of a letter's free places, and tells whether the letter was let go over the box of one: with the finger or with its own middle.</summary>
public sealed class FindLetterHome : GameAction
{
    public In<SceneObject> Row = new(), Letter = new();
    public Out<SceneObject> Home = new();
    public MachineEvent OverBox;

    public override void OnEnter()
    {
        Finish();
        if (Object is not { } runner || MainCamera is not { } camera) return;
        var places = RoundNames.ShadowsOf(Letter.Value, Row.Value).Where(s => !s.IsDestroyed).ToArray();
        if (places.Length == 0) return;
        Home.Value = places.MinBy(s => RoundNames.FlatDistance(s.Transform, runner.Transform))!;
        Vector3[] points = [InputMT.PointerIn(camera), runner.Transform.Position];
        if (places.Select(RoundNames.BoxPictureOf).Any(box => points.Any(p => box.Contains(p with { Z = box.Center.Z })))) Raise(OverBox);
    }
}
