namespace Pexil.Game;

/// <summary>
/// Finds the nearest of a letter's free places, first of those over whose box it was let go: with the finger, with its own middle, or with its
/// foot, which then stands on the roof. And tells whether there was such a one.
/// </summary>
public sealed class FindLetterHome : GameAction
{
    // So far below its middle. From the lowest lane it reaches no box.
    private const float Foot = 80;

    public In<SceneObject> Row = new(), Letter = new();
    public Out<SceneObject> Home = new();
    public MachineEvent OverBox;

    public override void OnEnter()
    {
        Finish();
        if (Object is not { } runner || MainCamera is not { } camera) return;
        var places = RoundNames.ShadowsOf(Letter.Value, Row.Value).Where(s => !s.IsDestroyed).ToArray();
        if (places.Length == 0) return;
        var middle = runner.Transform.Position;
        Vector3[] points = [InputMT.PointerIn(camera), middle, middle - new Vector3(0, Foot, 0)];
        var below = places.Where(s => RoundNames.BoxPictureOf(s) is var box && points.Any(p => box.Contains(p with { Z = box.Center.Z }))).ToArray();
        Home.Value = (below.Length > 0 ? below : places).MinBy(s => RoundNames.FlatDistance(s.Transform, runner.Transform))!;
        if (below.Length > 0) Raise(OverBox);
    }
}
