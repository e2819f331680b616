using Pexil.Scenarios;

namespace Pexil.Game;

/// <summary>Which of four timbres goes with a letter.</summary>
public sealed class LetterSoundTypes : DataAsset
{
    public Dictionary<string, List<string>> Types = [];

    public string TypeOf(string letter) => Types.FirstOrDefault(t => t.Value.Contains(letter)).Key ?? "";
}

/// <summary>Plays an animation with its sound, perhaps with a second sound that depends on the letter, and tells of its start and end.</summary>
[OtherName("animatedObject", nameof(Target))]
public sealed class PlayWithSound : GameAction
{
    private const float AtOnce = 0.001f;

    private Sound? sound;
    private AnimBasic? anim;
    private SceneObject? animated;
    private bool started, waits;

    /// <summary>The letter whose parent's name chooses the second sound: the machine's own object, unless the graph names another.</summary>
    public In<SceneObject> Letter = new();

    public In<string> AnimName = new("");
    public In<float> Speed = new(1);

    /// <summary>Back to 1 with every clip that starts: sounds are always played at their full volume.</summary>
    public In<float> Volume = new(1);

    /// <summary>The most sounds at once. Beyond that the second sound is left out or, where there is none, the animation's own.</summary>
    public In<int> MaxAudSource = new(99);

    public MachineEvent FinishEvent, StartedEvent;
    public In<bool> LoopMode = new(), AnotherSound = new(), NeedToWaitForEndPrevAnim = new();
    public bool StopOnExit;

    public override void OnEnter()
    {
        (started, waits, animated, anim) = (false, NeedToWaitForEndPrevAnim.Value, Object, null);
        if (animated is null || animated.Get<ClipPlayer>() is null && animated.Get<Animator>() is null)
        {
            // An object that cannot move ends at once, or its graph would wait for ever.
            End();
            return;
        }

        var name = AnimName.Value!;
        if (name == "")
        {
            Finish();
            return;
        }

        anim = AnimBasic.Create(animated, name);
        if (anim is null)
        {
            Report.Warning("Missing animation: " + name);
            Finish();
            return;
        }

        if (waits && anim.IsPlaying) return;
        Start();
    }

    public override void OnUpdate()
    {
        if (!animated.IsLive() || anim is null || anim.IsPlaying) return;
        if (started) End();
        else if (waits)
        {
            waits = false;
            Start();
        }
    }

    public override void OnExit()
    {
        if (StopOnExit && animated.IsLive()) animated.Get<ClipPlayer>()?.Stop(AnimName.Value);
        if (LoopMode.Value) sound?.Fade(AtOnce, -1);
    }

    private void Start()
    {
        var (name, speed, wrap) = (AnimName.Value!, Speed.Value, LoopMode.Value ? WrapMode.Loop : WrapMode.Once);
        Volume.Value = 1;
        Anim.PlayWithSound(out sound, animated, name, speed, false, wrap, 1, null, true);
        if (AnotherSound.Value)
        {
            if (AudioController.SoundsCount < MaxAudSource.Value)
                sound = ScenarioUtils.PlaySound($"anim/{TypeOfLetter()}/{name}", 1, speed, loop: wrap == WrapMode.Loop) ?? sound;
        }
        else if (AudioController.SoundsCount > MaxAudSource.Value) sound?.Fade(AtOnce, -1);

        started = true;
        Raise(StartedEvent);
        if (!StartedEvent.IsSet && !FinishEvent.IsSet) Finish();
    }

    private void End()
    {
        Finish();
        Raise(FinishEvent);
    }

    private string TypeOfLetter()
    {
        var letter = Letter.IsSet ? Letter.Value : Owner;
        var name = letter?.Transform.Parent?.Owner.Name ?? "";
        name = name.Contains(RoundNames.Letter) ? name.Replace(RoundNames.Letter, "") : name.ReplaceCloneInValue();
        return Assets.Find<LetterSoundTypes>(nameof(LetterSoundTypes))?.TypeOf(name) ?? "";
    }
}
