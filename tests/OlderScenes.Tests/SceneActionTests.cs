namespace Pexil.OlderScenes.Tests;

public class SceneActionTests : ActionTest
{
    [Theory]
    [InlineData("""  "GetNameStart": { "sourceObject": "self", "storeValue": "text" } """, "text", "bear_2")]
    [InlineData("""  "GetNameStart": { "name": "WATER_LILY", "storeValue": "text" } """, "text", "WATER")]
    [InlineData("""  "GetNameStart": { "name": "bear", "storeValue": "text" } """, "text", "")]
    [InlineData("""  "isEnableSceneObject": { "isEnable": "free" } """, "free", "True")]
    [InlineData("""  "Pryatki_SetAnim": { "anims": "all", "boolRight": "right", "storeAnimName": "text" } """, "text", "d")]
    [InlineData("""  "CheckPosForPikabooObject": { "posToTest": [0, 50, 900], "parent1": "self", "distance": 40, "storeValue": "free" } """, "free", "False")]
    [InlineData("""  "CheckPosForPikabooObject": { "posToTest": [0, 50, 900], "parent1": "self", "distance": 10, "storeValue": "free" } """, "free", "True")]
    public void An_action_answers(string action, string variable, string expected)
    {
        foreach (var y in new[] { 30, 300 }) new SceneObject("child", thing.Transform).Transform.LocalPosition = new(0, y, 0);
        Assert.Equal(expected, Run(action).Get<string>(variable));
    }

    [Fact]
    public void Hiding_places_lie_along_the_edges()
    {
        var seen = new HashSet<string>();
        for (var i = 0; i < 40; i++)
        {
            var machine = Run("""
                "StartPosForPryatki": { "x": 2000, "y": 400, "lx": 10, "ly": 20, "z": 5, "storeVector": "place", "bottom": "bottom", "right": "right" } },
                { "StartPosForPryatki": { "x": 2000, "y": 400, "lx": 10, "ly": 20, "storeVector": "from" } },
                { "Pryatki_SetAnim": { "anims": "all", "boolBottom": true, "storeAnimName": "text" }
                """, """, "from": [0, 0, 0]""");
            var (place, isBelow, isRight) = (machine.Get<Vector3>("place"), machine.Get<bool>("bottom"), machine.Get<bool>("right"));
            seen.Add(isBelow ? "below" : isRight ? "right" : "left");
            seen.Add(machine.Get<string>("text")!);
            if (isBelow) Assert.Equal((-220, isRight), (place.Y, place.X > 0));
            else Assert.Equal(isRight ? 1010 : -1010, place.X);
            Assert.InRange(place.X, -1010, 1010);
            // Also if nobody asks at which edge.
            Assert.All([place.Y, machine.Get<Vector3>("from").Y], y => Assert.InRange(y, -220, 200));
            machine.Destroy();
        }

        Assert.Equal(["a", "b", "below", "left", "right"], seen.Order());
    }

    [Fact]
    public void A_direction_is_a_place_beside_the_picture()
    {
        var beside = Run(""" "GetRandomDirection": { "storeVector3": "place", "zPos": 7 } """).Get<Vector3>("place");
        Assert.Equal((MathF.Round(768 * Camera.Main!.Aspect + 300), 7), (MathF.Round(Math.Abs(beside.X)), beside.Z));
    }

    [Fact]
    public void Letters_cross_the_picture_both_ways()
    {
        // Half the picture and a quarter more, and half the letter.
        var outside = camera.Aspect * 768 * 1.25f + 50;
        thing.Add<PictureRenderer>().Size = new(100, 200);
        var machine = Run(""" "LetterMovements": { "storeEndPosition": "place", "storeStartPosition": "from", "globalSameStartDirection": "count" } """, """, "from": [0, 0, 0], "count": 0""");
        var ways = "";
        for (var i = 0; i < 60; i++)
        {
            var (before, to) = (machine.Get<Vector3>("from"), machine.Get<Vector3>("place"));
            Assert.Equal((outside, -before.X, before.Z), (MathF.Abs(before.X), to.X, to.Z));
            Assert.True(before.Z is >= -900 and <= -500 && before.Z % 10 == 0);
            // Near the lower edge, or higher by the room between the rows.
            Assert.All([before.Y, to.Y], y => Assert.Contains(y, new[] { 170f - 768, 768 - 200 - 350 - (170 - 768) }));
            ways += before.X > 0 ? "<" : ">";
            var count = machine.Get<int>("count");
            Assert.InRange(count, 0, 2);
            machine.Destroy();
            machine = Run(""" "LetterMovements": { "storeEndPosition": "place", "storeStartPosition": "from", "globalSameStartDirection": "count" } """, $$""", "from": [0, 0, 0], "count": {{count}}""");
        }

        Assert.StartsWith("<", ways);
        Assert.DoesNotContain("<<<<", ways);
        Assert.Contains('>', ways);
    }

    [Fact]
    public void Letters_run_apart_to_places_far_outside_the_picture()
    {
        for (var i = 0; i < 20; i++)
        {
            var away = Run(""" "PEX_PosForRazbeganiye": { "storeV3": "place" } """).Get<Vector3>("place");
            Assert.InRange(MathF.Abs(away.X), 2000, 3000);
            Assert.InRange(away.Y, -1600, 1600);
        }
    }

    [Fact]
    public void Children_go_by_the_beginning_of_their_name()
    {
        new SceneObject("LETTER_A", thing.Transform);
        var other = new SceneObject("BOX", thing.Transform);
        Run(""" "DestroyAllChildsWithName": { "neededObject": "self", "nameToDestroy": "LETTER" } """);
        Assert.Equal([other], thing.Transform.Children);
    }

    [Fact]
    public void An_object_hands_its_place_on_to_its_parent()
    {
        thing.Transform.LocalPosition = new(5, 6, 7);
        Run(""" "Quobar_AnimZeroAction": {} """);
        Assert.Equal((new(5, 6, 7), Vector3.Zero), (parent.Transform.Position, thing.Transform.LocalPosition));
    }

    [Fact]
    public void An_object_loses_all_its_components()
    {
        Run(""" "DeleteAllComponents": "self" """);
        Assert.Empty(thing.Components);
    }

    [Fact]
    public void A_picture_rolls()
    {
        var renderer = thing.Add<MeshRenderer>();
        renderer.SharedMaterial = new Material("Unlit/Transparent") { MainTexture = new Texture2D(1, 1) };
        Run(""" "MoverFor_UV_Coords": { "xspd": 0.4, "yspd": -0.4 } """);
        Frames(3);
        Assert.Equal(new(-0.2f, 0.2f), Vector2.Round(renderer.Material.TextureOffset * 10) / 10);
    }

    [Fact]
    public void A_pose_follows_how_far_the_picture_has_rolled()
    {
        Asset("animations/Step.json", """{ "length": 2, "objects": { "": { "position.y": [[0, 0, "line"], [2, 100]] } } }""");
        thing.Add<ClipPlayer>().Add(Assets.Need<AnimationClip>("Step"));
        var machine = Run(""" "Screen_SetAnimTime": { "sizeItem": 400, "posBobruisk": "x", "animName": "Step" } """);
        machine.Set("x", -100f);
        Frames();
        Assert.Equal(75, thing.Transform.LocalPosition.Y, 0.1f);
    }

    [Fact]
    public void A_picture_takes_another_shader_and_colour()
    {
        var renderer = thing.Add<MeshRenderer>();
        renderer.SharedMaterial = new("Unlit/Transparent");
        Run(""" "PEX_SetShader": { "mainColor": "#43D843", "shaderName": "Custom/SiluetteShader", "colorProp": "_Color" } """);
        Assert.Equal(("Custom/SiluetteShader", Color.Parse("#43D843")), (renderer.Material.Shader.Name, renderer.Material.Color));
    }

    [Fact]
    public void Something_that_rolls_is_heard()
    {
        var source = thing.Add<AudioSource>();
        (source.Clip, source.Volume, source.Loop) = (AudioClip.FromSamples("Roll", new float[1000], 1000), 0, true);
        Run(""" "RollingPlay": { "bobruysk": "self", "maxVol": 0.5, "speedUp": 2, "speedDown": 1 } """);
        for (var i = 0; i < 30; i++)
        {
            thing.Transform.LocalPosition += Vector3.UnitX;
            Frames();
        }

        Assert.Equal((true, 0.5f), (source.IsPlaying, MathF.Round(source.Volume, 1)));
        Seconds(1);
        Assert.Equal(0, source.Volume, 0.02f);
    }
}
