namespace Pexil.Engine.Tests;

public class AnimationTests : GameTest
{
    public class Face : Component
    {
        public float alpha = 1;
        public Color Tint = Color.White;
        public string Heard = "";
        private void OnStep(string text) => Heard += text;
        private void OnCount(int whole) => Heard += whole;
        private void OnFade(float fraction) => Heard += $"/{fraction}";
        private void OnWhole(ClipEvent e) => Heard += $"{e.Clip.Name}@{e.Time}";
    }

    private SceneObject Figure()
    {
        var o = new SceneObject("figure");
        _ = new SceneObject("head", o.Transform);
        o.Add<Face>();
        return o;
    }

    private void Clips()
    {
        Asset("animations/nod.json", """
            { "length": 1, "wrap": "Loop", "objects": {
                "head": { "rotation": [[0, 0, "line"], [1, 90]], "position": [[0, [0, 0, 0]], [1, [10, 0, 0]]] },
                "": { "Face.alpha": [[0, 0, "step"], [0.5, 1]], "Face.Tint.r": [[0, 0.5]] } },
              "events": [ { "time": 0.5, "call": "OnStep", "text": "x" } ] }
            """);
        Asset("animations/jump.json", """
            { "objects": { "": { "position.y": [[0, 0], [0.25, 100], [0.5, 0]] } }, "events": [ { "time": 0.25, "call": "OnWhole" } ] }
            """);
    }

    [Fact]
    public void A_clip_calls_with_a_whole_number_or_a_fraction()
    {
        Asset("animations/numbers.json", """
            { "length": 0.2, "objects": {}, "events": [ { "time": 0.05, "call": "OnCount", "whole": 3 }, { "time": 0.1, "call": "OnFade", "fraction": 0.5 } ] }
            """);
        var figure = Figure();
        figure.Add<ClipPlayer>().DefaultClip = Assets.Need<AnimationClip>("numbers");
        figure.Need<ClipPlayer>().Play();
        Seconds(0.15);
        Assert.Equal("3/0.5", figure.Need<Face>().Heard);
    }

    [Fact]
    public void A_clip_moves_fields_and_objects_calls_and_keeps_its_last_pose()
    {
        Clips();
        var figure = Figure();
        var face = figure.Need<Face>();
        var nod = Assets.Need<AnimationClip>("nod");
        nod.Sample(figure, 0.5f);
        Assert.Equal(45, figure.Find("head")!.Transform.LocalDegrees.Z, 2);
        Assert.Equal((1, 0.5f), (face.alpha, face.Tint.R));

        var player = figure.Add<ClipPlayer>();
        player.Add(nod);
        player.Add(Assets.Need<AnimationClip>("jump"));
        Assert.True(player.Play("nod"));
        Assert.False(player.Play("none"));
        Seconds(2.2);
        Assert.Equal("xx", face.Heard);
        player.Play("jump");
        var state = player["jump"]!;
        state.Time = 0.25f;
        player.Sample();
        Assert.Equal(100, figure.Transform.LocalPosition.Y, 2);
        state.Time = 0;
        face.Heard = "";
        var ended = "";
        player.Stopped += s => ended += s.Name;
        Seconds(0.6);
        Assert.Equal(("jump@0.25", "jump", 0f), (face.Heard, ended, state.Time));
        Assert.Equal(0, figure.Transform.LocalPosition.Y, 2);
        state.Speed = -1;
        player.Play("jump");
        state.Time = state.Length;
        Seconds(0.25);
        Assert.True(figure.Transform.LocalPosition.Y > 90);
    }

    [Fact]
    public void What_appears_after_the_frames_animation_is_first_seen_in_its_clips_first_pose()
    {
        Asset("animations/grow.json", """{ "objects": { "": { "scale": [[0, 0.7], [0.5, 1]] } } }""");
        var window = new SceneObject("window") { IsOn = false };
        window.Add<ClipPlayer>().DefaultClip = Assets.Need<AnimationClip>("grow");
        Stage.Ticks = () => window.IsOn = true;
        Frames();
        Assert.Equal(0.7f, window.Transform.LocalScale.X);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_wakes_and_goes_on_at_once_makes_all_its_first_calls_once(bool late)
    {
        foreach (var (name, size) in ((string, int)[])[("shut", 1), ("open", 2)])
            Asset($"animations/{name}.json", $$"""{ "objects": { "": { "scale": [[0, {{size}}], [1, {{size}}]] } }, "events": [ { "time": 0, "call": "OnStep", "text": "{{name}} " } ] }""");
        Asset("animations/box.json", """
            { "parameters": { "Open": "trigger" }, "layers": { "Base": { "states": { "Shut": { "clip": "shut", "to": { "Open": "Open" } }, "Open": { "clip": "open" } } } } }
            """);
        SceneObject box = Figure(), lid = Figure();
        box.IsOn = lid.IsOn = false;
        box.Add<Animator>().Controller = Assets.Need<AnimatorController>("box");
        lid.Add<ClipPlayer>().DefaultClip = Assets.Need<AnimationClip>("open");
        void Wake()
        {
            box.IsOn = lid.IsOn = true;
            box.Need<Animator>().Trigger("Open");
            Stage.Ticks = null;
        }

        if (late) Stage.Ticks = Wake;
        else Wake();
        Frames();
        Assert.Equal((2f, 2f), (box.Transform.LocalScale.X, lid.Transform.LocalScale.X));
        Frames(3);
        Assert.Equal(("shut open ", "open "), (box.Need<Face>().Heard, lid.Need<Face>().Heard));
    }

    private Animator Animate()
    {
        Clips();
        Asset("animations/figure.json", """
            { "parameters": { "Jump": "trigger", "Nod": false, "Mouth": 0 },
              "layers": {
                "Base Layer": { "any": { "Jumping": "Jump" }, "states": {
                    "Still": { "tag": "Idle", "to": { "Nodding": "Nod & Mouth = 0" } },
                    "Nodding": { "clip": "nod", "tag": "Nods", "blend": 0.1, "to": { "Still": "!Nod" } },
                    "Jumping": { "clip": "jump", "blend": 0.1, "to": { "Still": "end" } } } },
                "Mouth": { "states": { "Shut": { "to": { "Open": "Mouth > 0" } }, "Open": { "to": { "Shut": "Mouth = 0" } } } } } }
            """);
        var animator = Figure().Add<Animator>();
        animator.Controller = Assets.Need<AnimatorController>("figure");
        return animator;
    }

    [Fact]
    public void An_animator_follows_its_parameters_frame_by_frame()
    {
        var animator = Animate();
        var head = animator.Owner.Find("head")!.Transform;
        Frames();
        Assert.Equal("Idle", animator.Current().Tag);
        animator.Set("Nod", true);
        Assert.Equal("Still", animator.Current().Name);
        Frames();
        Assert.Equal(("Nodding", Animator.HashOf("Base Layer.Nodding")), (animator.Current().Name, animator.Current().Hash));
        Assert.Equal(0, head.LocalDegrees.Z, 1);
        Seconds(0.5);
        Assert.InRange(head.LocalDegrees.Z, 40, 50);

        animator.IsEnabled = false;
        animator.Trigger("Jump");
        Seconds(1);
        Assert.Equal("Nodding", animator.Current().Name);
        animator.IsEnabled = true;
        Frames();
        Assert.Equal("Jumping", animator.Current().Name);
        Assert.InRange(head.LocalDegrees.Z, 40, 50);
        Assert.False(animator.Get<bool>("Jump"));
        animator.Set("Nod", false);
        animator.Set("Mouth", 2);
        Seconds(0.6);
        Assert.Equal(("Still", "Open"), (animator.Current().Name, animator.Current(1).Name));
        Assert.Equal(0, head.LocalDegrees.Z, 2);

        animator.Play("Jumping", normalizedTime: 0.5f);
        animator.Advance(0);
        Assert.Equal(100, animator.Transform.LocalPosition.Y, 2);
        Assert.Throws<ArgumentException>(() => animator.Play("Flying"));
    }

    [Fact]
    public void Behind_a_veil_loops_stand_still_and_what_has_an_end_gets_there()
    {
        Asset("animations/turn.json", """{ "length": 10, "wrap": "Loop", "objects": { "": { "rotation": [[0, 0, "line"], [10, 360]] } } }""");
        Asset("animations/rise.json", """{ "objects": { "": { "position.y": [[0, 0], [0.5, 100]] } } }""");
        Asset("animations/figure.json", """{ "layers": { "Base": { "states": { "Turning": { "clip": "turn" } } } } }""");
        SceneObject wheel = Player("turn"), lift = Player("rise"), animated = new("animated");
        animated.Add<Animator>().Controller = Assets.Need<AnimatorController>("figure");
        var nearer = Player("turn");
        nearer.Transform.Position = new(0, 0, -200);
        var camera = AddCamera(z: -1000);
        (camera.HalfHeight, camera.Background) = (180, Color.Black);
        new SceneObject("confetti").Add<ParticleSystem>().IsLoop = true;
        Seconds(0.2);
        var veil = new SceneObject("veil") { Transform = { Position = new(0, 0, -100) } };
        veil.Add<Veil>();
        var before = (wheel.Transform.LocalRotation, animated.Transform.LocalRotation);
        using var confettiBefore = Picture();
        var nearerBefore = nearer.Transform.LocalRotation;
        Seconds(1);
        Assert.Equal(before, (wheel.Transform.LocalRotation, animated.Transform.LocalRotation));
        using (var confettiThen = Picture()) Assert.Equal(confettiBefore.Bytes, confettiThen.Bytes);
        Assert.NotEqual(nearerBefore, nearer.Transform.LocalRotation);
        Assert.Equal(100, lift.Transform.LocalPosition.Y, 2);

        // What begins there takes its first pose.
        Asset("animations/lean.json", """{ "length": 10, "wrap": "Loop", "objects": { "": { "rotation": [[0, 30, "line"], [10, 60]] } } }""");
        var late = Player("lean");
        animated.Need<Animator>().Play("Turning", normalizedTime: 0.25f);
        Seconds(1);
        Assert.Equal(30, late.Transform.LocalDegrees.Z, 0.5f);
        Assert.Equal(90, animated.Transform.LocalDegrees.Z, 1f);

        veil.Destroy();
        Frames(2);
        Assert.NotEqual(before.Item1, wheel.Transform.LocalRotation);
        Assert.NotEqual(before.Item2, animated.Transform.LocalRotation);
        using var confettiAfter = Picture();
        Assert.NotEqual(confettiBefore.Bytes, confettiAfter.Bytes);

        static SceneObject Player(string clip)
        {
            var o = new SceneObject(clip);
            var player = o.Add<ClipPlayer>();
            player.DefaultClip = Assets.Need<AnimationClip>(clip);
            player.Play();
            return o;
        }
    }

    [Theory]
    [InlineData("""{ "A": { "to": { "B": "end" } } }""", "Base.A", "B")]
    [InlineData("""{ "A": { "to": { "B": "Jump" } }, "B": {} }""", "Base.A", "Jump")]
    [InlineData("""{ "A": {}, "B": {} }""", "Base.B", "no way leads")]
    [InlineData("""{ "A": { "clip": "none" } }""", "Base.A", "none")]
    [InlineData("{}", "Base", "needs states")]
    [InlineData("""{ "A": [] }""", "Base.A", "in braces")]
    [InlineData("""{ "A": { "sped": 2 } }""", "Base.A", "'sped'")]
    public void A_mistake_in_a_controller_is_named(string states, string place, string what)
    {
        Asset("animations/bad.json", $$"""{ "layers": { "Base": { "states": {{states}} } } }""");
        var error = Assert.Throws<ContentException>(() => Assets.Find<AnimatorController>("bad")).Message;
        Assert.StartsWith($"animations/bad.json: {place}", error);
        Assert.Contains(what, error);
    }

    [Fact]
    public void Tweens_move_in_order_and_end_with_their_target()
    {
        var o = new SceneObject("o");
        var arrived = 0;
        var first = Tween.MoveLocal(o.Transform, new(100, 0, 0), 0.5f).With(Ease.Linear).Then(() => arrived++);
        var second = Tween.MoveLocal(o.Transform, new(-100, 0, 0), 0.5f).With(Ease.Linear);
        Seconds(0.25);
        Assert.True(o.Transform.LocalPosition.X < 0);
        second.Stop();
        Seconds(0.5);
        Assert.Equal((100, 1, true, false), ((int)o.Transform.LocalPosition.X, arrived, first.IsComplete, second.IsComplete));

        var swing = Tween.Scale(o.Transform, new(3), 0.1f).Repeat(2, andReturn: true);
        Tween.MoveLocal(o.Transform, new(50, 0, 0), 0.05f).Repeat(3, andReturn: true);
        Seconds(0.3);
        Assert.True(swing.IsComplete);
        Assert.Equal((1, 50), (MathF.Round(o.Transform.LocalScale.X, 3), o.Transform.LocalPosition.X));
        var endless = Tween.Spin(o.Transform, 360, 1).Repeat().Then(() => arrived++);
        o.Destroy();
        Frames(2);
        Assert.Equal((false, 1), (endless.IsActive, arrived));

        var failing = Tween.Pause(null, 1).While(() => throw new InvalidOperationException("as the test asks"));
        var next = Tween.Pause(null, 0.01f);
        Frames(2);
        Assert.Equal((false, true), (failing.IsActive, next.IsComplete));
    }

    [Fact]
    public void A_path_is_walked_by_distance()
    {
        using var path = new CurvePath("M0 0 L100 0 L100 50");
        Assert.Equal(150, path.Length, 2);
        Assert.Equal(new Vector2(100, 25), path.PointAt(125));
        Assert.Equal(new Vector2(0, 1), path.DirectionAt(125));
        using var ring = new CurvePath([new(0, 0), new(10, 0), new(10, 10), new(0, 10)], isClosed: true);
        Assert.True(Vector2.Distance(ring.PointAt(0), ring.PointAt(ring.Length)) < 0.01f);
    }

    [Theory]
    [InlineData("\"Loop\"", "\"Lop\"", "bad (line 1): 'Lop' is none of Default")]
    [InlineData("\"line\"", "\"lin\"", "Lid: rotation (line 1): keys are lists of a time, a value and perhaps \"line\" or \"step\"")]
    [InlineData("90]", "90, \"line\"]", "Lid: rotation (line 1): keys are lists of a time, a value and perhaps \"line\" or \"step\", the way to the next key")]
    [InlineData("[1, 90]", "90", "Lid: rotation (line 1): keys are lists")]
    [InlineData("objects", "object", "objects: a clip names the objects that it moves")]
    [InlineData("\"call\"", "\"cal\"", "events (line 1): an event has a time and a call")]
    [InlineData("\"time\": 1", "\"time\": 1, \"txt\": \"Land\"", "events (line 1): 'txt' is no part of an event")]
    public void A_mistake_in_a_clip_is_named_with_its_line(string text, string mistake, string named)
    {
        const string clip = """{ "wrap": "Loop", "events": [ { "time": 1, "call": "Land" } ], "objects": { "Lid": { "rotation": [[0, 0, "line"], [1, 90]] } } }""";
        Asset("animations/bad.json", clip.Replace(text, mistake));
        Assert.StartsWith("animations/bad.json: " + named, Assert.Throws<ContentException>(() => Assets.Find<AnimationClip>("bad")).Message);
    }
}
