namespace Pexil.OlderScenes.Tests;

/// <summary>Cutting a picture along a line, and fading things out.</summary>
public class CutTests : GamePlay
{
    private readonly Material material = new("Unlit/Transparent");

    private StateMachine Run(string json)
    {
        AddCamera();
        Asset("machines/globals.json", "{}");
        Asset("machines/test.json", json);
        var o = new SceneObject("picture") { Transform = { Position = new(100, 0, 5), LocalScale = new(2, 2, 1) } };
        o.Add<MeshFilter>().Mesh = Mesh.Quad(new(-100, -100, 200, 200));
        o.Add<MeshRenderer>().SharedMaterial = material;
        var machine = o.Add<StateMachine>();
        machine.Graph = Assets.Need<MachineGraph>("test");
        return machine;
    }

    [Theory]
    [InlineData(0, 0, 0.5, 1, 0.5)]
    [InlineData(90, 0.5, 1, 0.5, 0)]
    [InlineData(270, 0.5, 1, 0.5, 0)]
    [InlineData(45, 0, 0, 1, 1)]
    [InlineData(60, 0.211, 0, 0.789, 1)]
    [InlineData(120, 0.211, 1, 0.789, 0)]
    [InlineData(150, 0, 0.789, 1, 0.211)]
    public void A_cut_line_ends_where_it_leaves_the_picture(float angle, double x1, double y1, double x2, double y2)
    {
        material.SetFloat("_Angle", angle);
        var machine = Run("""
            { "variables": { "a": [0, 0], "b": [0, 0], "from": [0, 0, 0], "to": [0, 0, 0], "angle": 0.0 },
              "states": [ { "name": "Look", "actions": [ { "Quobar_MeshSliser_GetShaderProp": { "point1": "a", "point2": "b", "p1": "from", "p2": "to", "alpha": "angle" } } ] } ] }
            """);
        Frames();
        var (a, b) = (machine.Get<Vector2>("a"), machine.Get<Vector2>("b"));
        Assert.Equal((x1, y1, x2, y2), (Short(a.X), Short(a.Y), Short(b.X), Short(b.Y)));
        Assert.Equal(angle % 180, machine.Get<float>("angle"));
        Assert.Equal(new Vector3(-100 + 400 * a.X, -200 + 400 * a.Y, 5), machine.Get<Vector3>("from"));
    }

    [Theory]
    [InlineData(0.2f, 0.5f, 0.9f, 0.5f, "Good")]
    [InlineData(0.9f, 0.5f, 0.2f, 0.5f, "Good")]
    [InlineData(0.2f, 0.5f, 0.9f, 0.6f, "Good")]
    [InlineData(0.4f, 0.1f, 0.7f, 0.9f, "Bad")]
    [InlineData(0.55f, 0.9f, 0.55f, 0.1f, "Bad")]
    public void A_swipe_is_good_when_it_keeps_to_the_line_either_way(float inX, float inY, float outX, float outY, string state)
    {
        var machine = Run("""
            { "variables": { "a": [0, 0.5], "b": [1, 0.5], "inX": 0.0, "inY": 0.0, "outX": 0.0, "outY": 0.0, "in": [0, 0], "out": [0, 0] },
              "states": [
                { "name": "Look",
                  "actions": [ { "Quobar_MeshSliser_VerifyInOutPoints": {
                    "point1": "a", "point2": "b", "inX": "inX", "inY": "inY", "outX": "outX", "outY": "outY", "maxNormalizzedDistance": 0.3,
                    "storeIn": "in", "storeOut": "out", "goodResult": "GOOD", "badResult": "BAD" } } ],
                  "on": { "GOOD": "Good", "BAD": "Bad" } },
                { "name": "Good" }, { "name": "Bad" } ] }
            """);
        foreach (var (name, value) in (ReadOnlySpan<(string, float)>)[("inX", inX), ("inY", inY), ("outX", outX), ("outY", outY)]) machine.Set(name, value);
        Frames();
        Assert.Equal(state, machine.State);
        if (inX == outX) Assert.Equal((0f, 1f), (machine.Get<Vector2>("in").Y, machine.Get<Vector2>("out").Y));
    }

    [Theory]
    [InlineData(1.4f, 1f, true)]
    [InlineData(0.5f, 0.5f, true)]
    [InlineData(-0.2f, 0f, false)]
    public void Things_fade_together_and_are_gone_at_the_end(float alpha, float shown, bool isDrawn)
    {
        var machine = Run("""
            { "variables": { "one": null, "missing": null, "alpha": 1.0 },
              "states": [ { "name": "Fade", "actions": [ { "Quobar_SetAlphaVar": { "objs": ["one", "missing"], "alpha": "alpha", "everyFrame": true } } ] } ] }
            """);
        machine.Set("one", machine.Owner);
        Frames();
        machine.Set("alpha", alpha);
        Frames();
        var renderer = machine.Owner.Need<Renderer>();
        Assert.Equal((shown, shown, isDrawn), (machine.Get<float>("alpha"), renderer.Material.Color.A, renderer.IsEnabled));
    }

    private static double Short(float value) => Math.Round(value, 3);
}
