namespace Pexil.Scenarios;

/// <summary>
/// Plays an animation on the line's objects, with the sound of the same name. "anim0" first hands the objects' placement on to
/// their parents, so that each pass begins where the last one ended.
/// </summary>
internal sealed class StageAnim : Stage
{
    private const float FastestSpeed = 1000;

    private readonly List<AnimBasic> animations = [];
    private bool alignSound, allAnimsFinished, isReplay, resetPosition, resetRotation, resetScale;
    private float endTime = -1;
    private double interloopTime;
    private int loops;

    // Kept as texts, and read anew for each pass: a range such as "1:3" gives another number each time.
    private string animName = "", pauseArg = "", soundGroup = "", soundVolumeArg = "", speedArg = "", timeArg = "", timeStartArg = "";

    public override void Init(string commandName, string[] args)
    {
        isReplay = StageSound.IsReplay(ScenarioPlayer);
        if (commandName.StartsWith("anim0", StringComparison.Ordinal))
        {
            var parts = commandName is "anim0" ? "prs" : commandName[5..];
            (resetPosition, resetRotation, resetScale) = (parts.Contains('p'), parts.Contains('r'), parts.Contains('s'));
        }

        ReadArguments(args);
        var (wrap, waits) = ReadWrap(args);
        var isStop = ArgsContain(args, "stop", 1);
        FindAnimations(wrap, isSilent: ArgsContain(args, "silent", 1), ends: isStop && wrap == WrapMode.Default && !ArgsContain(args, "default", 1));
        ResetController();
        if (!isStop) PlayWithSpeed();
        IsFinished = isStop || !waits || ArgsContain(args, "async", 1);
    }

    public override void Update()
    {
        if (IsFinished) return;
        if (!allAnimsFinished)
        {
            if (animations.Exists(static a => a.IsActive && a.IsPlaying)) return;
            allAnimsFinished = true;
            interloopTime = Clock.Time + ParseFloatDefault(pauseArg, 0);
        }

        if (Clock.Time < interloopTime) return;
        ResetController();
        if (loops > 0) loops--;
        if (loops == 0) IsFinished = true;
        else PlayWithSpeed();
    }

    private void ReadArguments(string[] args)
    {
        animName = ArgAt(args, 0);
        loops = Math.Max(0, FindIntArg(args, "L", 1));
        (speedArg, timeArg, pauseArg, timeStartArg) = (FindArg(args, "S"), FindArg(args, "T"), FindArg(args, "P"), FindArg(args, "From"));
        (soundVolumeArg, alignSound, soundGroup) = (FindArg(args, "V"), FindIntArg(args, "align_sound", 1) != 0, FindArg(args, "group"));
        if (FindArg(args, "T1") == "") return;

        var (now, startScale, endScale) = (ScenarioPlayer.SyncTime, FindFloatArg(args, "T0_scale", 1), FindFloatArg(args, "T1_scale", 1));
        var start = FindFloatArg(args, "T0", now / startScale) * startScale;
        endTime = start + FindFloatArg(args, "T1", (now - start) / endScale) * endScale;
    }

    private static (WrapMode, bool Waits) ReadWrap(string[] args)
    {
        if (Has("loop")) return (WrapMode.Loop, false);
        if (Has("pingpong")) return (WrapMode.PingPong, false);
        if (Has("clamp") || Has("once")) return (WrapMode.Once, true);
        return Has("clampforever") ? (WrapMode.ClampForever, false) : (WrapMode.Default, true);

        bool Has(string word) => ArgsContain(args, word, 1);
    }

    private void FindAnimations(WrapMode wrap, bool isSilent, bool ends)
    {
        var objects = GatherObjects<SceneObject>();
        if (objects.Count == 0 && Source is { ObjectData: null, ObjectPath: null, Subentries.Count: 0 }) TellMistake("it names no object that is to move");
        foreach (var o in objects)
        {
            if (AnimBasic.Create(o, animName) is not { } anim)
            {
                TellMistake($"'{o.Path}' cannot play '{animName}'");
                continue;
            }

            if (isSilent) anim.Enabled = true;
            else o.EnableAllComponents(true);
            if (ends)
            {
                anim.Stop();
                continue;
            }

            anim.WrapMode = wrap;
            animations.Add(anim);
        }
    }

    private void ResetController()
    {
        if (!resetPosition && !resetRotation && !resetScale) return;
        foreach (var anim in animations)
        {
            if (!anim.SceneObject.IsLive() || anim.Transform is not { Parent: { } parent } moved) continue;
            if (resetPosition) (parent.Position, moved.LocalPosition) = (moved.Position, Vector3.Zero);
            if (resetRotation) (parent.Rotation, moved.LocalRotation) = (moved.Rotation, Quaternion.Identity);
            if (resetScale) (parent.LocalScale, moved.LocalScale) = (moved.LocalScale, Vector3.One);
        }
    }

    private void PlayWithSpeed()
    {
        allAnimsFinished = false;
        // The speed is either in passes a second, or a factor.
        var isRate = true;
        float speed;
        if (endTime >= 0) speed = Math.Max(loops, 1) / Math.Max(endTime - ScenarioPlayer.SyncTime, float.Epsilon);
        else if (timeArg != "") speed = 1 / ParseFloatDefault(timeArg, 1);
        else (speed, isRate) = (ParseFloatDefault(speedArg, 1) * ScenarioUtils.AnimSpeed, false);
        speed = Math.Clamp(speed, -FastestSpeed, FastestSpeed);

        var duration = 0f;
        foreach (var anim in animations)
        {
            anim.Play(speed, isRate);
            if (timeStartArg != "") anim.Time = ParseFloatDefault(timeStartArg, 1);
            duration = Math.Max(duration, Math.Abs((isRate ? 1 : anim.Length) / speed));
        }

        if (isReplay || ScenarioPlayer.Commands?.Contains("sound") == false) return;
        var soundSpeed = alignSound ? MathF.CopySign(duration, speed) : 1;
        ScenarioUtils.PlaySound(animName, ParseFloatDefault(soundVolumeArg, 1), soundSpeed, speedIsTime: alignSound, groupName: soundGroup);
    }
}

/// <summary>"anim" with an animation of its own for screens that are nearly square.</summary>
internal sealed class StageAnimDev : Stage
{
    private static bool? isNearlySquare;

    private readonly StageAnim anim = new();

    static StageAnimDev() => Statics.Begin(() => isNearlySquare = null);

    public override void Init(string commandName, string[] args)
    {
        var aspect = (float)Screen.Width / Screen.Height;
        isNearlySquare ??= aspect < 1 ? aspect > 0.74f : aspect < 1.48f;
        if (isNearlySquare.Value && args.Length > 0) args = [args[0] + "_ipad", .. args[1..]];
        anim.Setup(ParentStage, Source);
        anim.Init("anim", args);
        IsFinished = anim.IsFinished;
    }

    public override void Update()
    {
        anim.Update();
        IsFinished = anim.IsFinished;
    }
}

internal sealed class StageAnimspeed : Stage
{
    public override void Init(string commandName, string[] args)
    {
        IsFinished = true;
        ScenarioUtils.AnimSpeed = FloatArgAt(args, 0, 0);
    }
}
