using System.Runtime.CompilerServices;
using Pexil.Alphabet;
using Pexil.Game;
using static Pexil.Testing.GameTest;

namespace Pexil.Testing;

/// <summary>Plays a round as a child does: catches what runs about or lies there, and drags it home with one finger.</summary>
public sealed class RoundPlayer
{
    private const long Finger = 1;

    private readonly MiniGameLifecycle lifecycle = GameplayServiceLocator.ServiceFor<MiniGameLifecycle>()!;
    private SceneObject? held;
    private Vector2 finger, grip;
    private Vector2? wrongPlace;
    private int wait, pats;
    private bool isCatching;
    private AudioClip? touched;

    public RoundPlayer()
    {
        lifecycle.OnFinishing += (_, _) => End(isFinished: true);
        lifecycle.OnClosing += (_, _) => End(isFinished: false);
        Mixer.Begun += Hear;
        Mixer.CutShort += Miss;
    }

    /// <summary>The touched letters that anything but the next touch cut short.</summary>
    public List<string> Silenced { get; } = [];

    /// <summary>How far the finger goes in a frame, in units of the world.</summary>
    public float Speed { get; set; } = 60;

    /// <summary>Of parts that look alike, each goes to another's place.</summary>
    public bool SwapsParts { get; set; }

    /// <summary>Touches nothing for so many seconds.</summary>
    public void Idle(float seconds) => wait = (int)(seconds * 60);

    /// <summary>Asked once for each thing that is caught: where it is let go, if not at home.</summary>
    public Func<SceneObject, Vector2?>? LetGoAt { get; set; }

    public bool IsFinished { get; private set; }
    public bool IsClosed { get; private set; }

    public static StateMachine Director => Machines.On(Search.Named("/Director"))!;

    /// <summary>Chooses a character as the box map does, and waits until its round has begun.</summary>
    public static RoundPlayer Begin(CharacterType character)
    {
        // What the last round's end has begun takes its course first, and its finger is gone.
        Touches.CancelAll();
        Frames(3);
        var (scene, steady) = (Scenes.Active, -1);
        Context.Project!.Get<GameSelectService>().SelectCharacter(character, Game.AppState.MiniGame);
        for (var i = 0; i < 300; i++)
        {
            Frames();
            // The scene that followed the last round by itself may come just before the one that is wanted.
            if (Scenes.Active != scene) (scene, steady) = (Scenes.Active, 0);
            else if (steady >= 0 && ++steady > 3 && scene.Name == nameof(PexilSceneName.PexilMiniGame)) return new();
        }

        throw new TimeoutException($"The round of {character} does not begin");
    }

    private void End(bool isFinished)
    {
        (IsFinished, IsClosed) = (IsFinished || isFinished, IsClosed || !isFinished);
        Mixer.Begun -= Hear;
        Mixer.CutShort -= Miss;
    }

    private void Hear(PlayingSound sound)
    {
        if (isCatching && sound.Clip.Address.Contains("/letters/")) touched = sound.Clip;
    }

    private void Miss(PlayingSound sound)
    {
        if (!isCatching && sound.Clip == touched && sound.Sample < sound.Clip.Samples * 0.9f) Silenced.Add($"{sound.Clip.Name} after {(float)sound.Sample / sound.Clip.Rate:0.00} s");
    }

    /// <summary>Plays to the end; false if the round does not get there in so many seconds of game time.</summary>
    public bool Play(float seconds = 240)
    {
        for (var left = seconds * 60; left > 0 && !IsFinished && !IsClosed; left--) Step();
        return IsFinished;
    }

    /// <summary>Plays to the end, or says where the round stays.</summary>
    public void Finish(float seconds = 240) => PlayUntil(() => IsFinished, seconds, "its end");

    /// <summary>Plays until the director comes to a state.</summary>
    public void PlayUntil(string state) => PlayUntil(() => Director.State == state, what: state);

    /// <summary>Plays until something holds, or says where the round stays.</summary>
    public void PlayUntil(Func<bool> condition, float seconds = 100, [CallerArgumentExpression(nameof(condition))] string what = "")
    {
        for (var left = seconds * 60; !condition(); left--)
        {
            if (IsClosed || left <= 0) throw new TimeoutException($"The round {(IsClosed ? "was left" : $"stays in '{Director.State}'")}. Not within {seconds} s: {what}");
            Step();
        }
    }

    /// <summary>Carries all letters home, and leaves all parts alone, which then lie beside the picture.</summary>
    public List<SceneObject> PlayUntilPartsWait()
    {
        StepUntil(() => Catchable().Any(), 20);
        var parts = Search.Named("/" + RoundNames.LooseParts)!;
        PlayUntil(() =>
        {
            foreach (var part in parts.GetAllBelow<BoxCollider>()) part.IsEnabled = false;
            return Search.Named("/Letters")!.GetAllBelow<StateMachine>().All(m => m.State == "Placed");
        }, what: "all letters at home");
        Release();
        StepUntil(() => Globals.Get<int>("PEX_Boxes") == 0 && parts.GetAllBelow<StateMachine>().All(part => part.State == "Rest"), 20);
        foreach (var part in parts.GetAllBelow<BoxCollider>()) part.IsEnabled = true;
        return [.. parts.Transform.Children];
    }

    public void Step()
    {
        Act();
        Frames();
    }

    private void Act()
    {
        if (wait-- > 0) return;
        if (held is not null) Drag(held);
        else if (Catchable().FirstOrDefault() is { } next) Catch(next);
        else if (Answering() is { Count: > 0 } all) Catch(all[pats++ % all.Count]);
    }

    /// <summary>A whole picture and its letters, which children like to pat.</summary>
    private static List<SceneObject> Answering() =>
        [.. ((string[])["PEX_Pers", "PEX_Row"]).SelectMany(name => Globals.Get<SceneObject>(name)?.GetAllBelow<StateMachine>() ?? []).Where(m => m.State == "Ready").Select(m => m.Owner)];

    /// <summary>All letters that run and all parts that lie there, within the picture.</summary>
    private static IEnumerable<SceneObject> Catchable()
    {
        var camera = Camera.Main!;
        var room = camera.HalfSize - new Vector2(20);
        foreach (var root in (string[])["/Letters", "/" + RoundNames.LooseParts])
            foreach (var machine in Search.Named(root)?.GetAllBelow<StateMachine>() ?? [])
                if (machine.State is "Hop" or "Run" or "Walk" or "Rest" && machine.Transform.Position is var p && Math.Abs(p.X) < room.X && Math.Abs(p.Y) < room.Y) yield return machine.Owner;
    }

    private void Catch(SceneObject thing)
    {
        finger = new(thing.Transform.Position.X, thing.Transform.Position.Y);
        isCatching = true;
        Touches.Press(Finger, Pixel(new(finger, 0)));
        Frames(2);
        isCatching = false;
        // What lies on top is caught, which may be another one.
        held = Search.Named("/Letters")!.GetAllBelow<StateMachine>().Concat(Search.Named("/" + RoundNames.LooseParts)!.GetAllBelow<StateMachine>())
            .FirstOrDefault(m => m.State == "Drag")?.Owner;
        if (held is null)
        {
            Release();
            return;
        }

        grip = finger - new Vector2(held.Transform.Position.X, held.Transform.Position.Y);
        wrongPlace = LetGoAt?.Invoke(held);
    }

    private void Drag(SceneObject thing)
    {
        if (!thing.IsLive() || Machines.On(thing)?.State != "Drag")
        {
            Release();
            return;
        }

        if ((wrongPlace ?? HomeOf(thing)) is not { } to)
        {
            Release();
            return;
        }

        var offset = to + grip - finger;
        finger += offset.Length() <= Speed ? offset : Vector2.Normalize(offset) * Speed;
        Touches.Move(Finger, Pixel(new(finger, 0)));
        if (offset.Length() <= Speed) Release();
    }

    private void Release()
    {
        Touches.Release(Finger);
        held = null;
        wait = 12;
    }

    private Vector2? HomeOf(SceneObject thing)
    {
        var place = thing.Name.StartsWith(RoundNames.Runner, StringComparison.Ordinal)
            ? Globals.Get<SceneObject>("PEX_Row")?.Walk().FirstOrDefault(o => o.Name == RoundNames.Shadow + RoundNames.Key(thing.Name) && !o.IsDestroyed)
            : Globals.Get<SceneObject>("PEX_Pers")?.GetAllBelow<HighlightingDetail>().Select(h => h.Owner).MaxBy(o => o.Name == thing.Name + RoundNames.Copy != SwapsParts);
        return place is null ? null : new(place.Transform.Position.X, place.Transform.Position.Y);
    }
}
