namespace Pexil.Game;

/// <summary>
/// Finds the nearest of a letter's free places, first of those over whose box it was let go: with the finger, with its own middle, or with its
/// foot, which then stands on the roof. And tells whether it is such a one.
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
        var middle = runner.Transform.Position;
        Vector3[] points = [InputMT.PointerIn(camera), middle, middle - new Vector3(0, Foot, 0)];
        var places = RoundNames.ShadowsOf(Letter.Value, Row.Value).Where(s => !s.IsDestroyed);
        if (places.MinBy(s => (!IsBelow(s), RoundNames.FlatDistance(s.Transform, runner.Transform))) is not { } home) return;
        Home.Value = home;
        if (IsBelow(home)) Raise(OverBox);

        bool IsBelow(SceneObject shadow) => RoundNames.BoxAreaOf(shadow) is var box && points.Any(p => box.Contains(p with { Z = box.Center.Z }));
    }
}
