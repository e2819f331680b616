using System.Collections;
using System.Globalization;

namespace Pexil.CrossPromo;

/// <summary>
/// An animation that a pair of scripts makes: one plays it, the other puts everything back. What runs is always a copy
/// that stands apart; the scripts themselves sleep with what they move.
/// </summary>
public sealed class PromoAnimationScenario : IPromoAnimationItem
{
    /// <summary>Begins a line that the player skips as a comment. Here it names a clip to be reset: "*anim wave &lt;../Arm&gt;".</summary>
    private const string ResetMark = "*anim";

    private readonly SceneObject? _resetScenarioObj, _playScenarioObj;
    private readonly List<AnimationData> _animationsToReset = [];
    private readonly List<ClipPlayer> _allAnimations = [];

    private readonly record struct AnimationData(ClipPlayer Animation, string ClipName);

    /// <param name="rootAnimGObj">What moves. The scripts may touch what stands beside it too, but nothing of the game.</param>
    public PromoAnimationScenario(SceneObject? rootAnimGObj, SceneObject? resetScenarioGObj, SceneObject? playScenarioGObj)
    {
        if (!rootAnimGObj.IsLive() || !resetScenarioGObj.IsLive() || !playScenarioGObj.IsLive()) return;
        resetScenarioGObj.IsOn = playScenarioGObj.IsOn = false;
        if (resetScenarioGObj.Get<ScenarioPlayer>() is not { } reset || playScenarioGObj.Get<ScenarioPlayer>() is null) return;
        (_resetScenarioObj, _playScenarioObj) = (resetScenarioGObj, playScenarioGObj);
        Root = rootAnimGObj.Transform.Parent?.Owner ?? rootAnimGObj;
        _allAnimations.AddRange(rootAnimGObj.GetAllBelow<ClipPlayer>());
        _animationsToReset.AddRange(GetAnimationsFromResetScenario(reset));
    }

    public bool isPlaying { get; private set; }

    private SceneObject? Root { get; }

    private bool _disabled => !_resetScenarioObj.IsLive() || !_playScenarioObj.IsLive();

    /// <summary>The copy that runs.</summary>
    private SceneObject? _activeScenario
    {
        get;
        set
        {
            if (field.IsLive())
            {
                field.IsOn = false;
                field.Destroy();
            }

            field = value;
            value?.IsOn = true;
        }
    }

    public void Stop()
    {
        if (!_disabled) StopActiveScenario();
        isPlaying = false;
    }

    public void Release()
    {
        _activeScenario = null;
        isPlaying = false;
    }

    public void SetFirstFrame()
    {
        if (_disabled) return;
        ResetAnimations();
        _activeScenario = MakeInstance(_resetScenarioObj!);
    }

    public IEnumerator SetFirstFrameAsync()
    {
        if (_disabled) yield break;
        ResetAnimations();
        var instance = MakeInstance(_resetScenarioObj!);
        instance.SurviveScenes();
        yield return RunToItsEnd(instance);
        yield return Wait.EndOfFrame();
    }

    public IEnumerator PlayAsync()
    {
        if (_disabled) yield break;
        isPlaying = true;
        yield return RunToItsEnd(MakeInstance(_playScenarioObj!));
        isPlaying = false;
    }

    private IEnumerator RunToItsEnd(SceneObject instance)
    {
        var (player, hasStarted) = (instance.Need<ScenarioPlayer>(), false);
        player.OnScenarioStart += _ => hasStarted = true;
        _activeScenario = instance;
        // A script ends with switching its own object off, but one that only forgot to has ended too.
        yield return () => !instance.IsLive() || !instance.IsOn || hasStarted && !player.IsPlaying();
        _activeScenario = null;
    }

    private void StopActiveScenario()
    {
        if (!_activeScenario.IsLive()) return;
        _activeScenario = null;
        foreach (var animation in _allAnimations)
            if (animation.IsLive() && animation.IsPlaying) animation.Stop();
    }

    private void ResetAnimations()
    {
        StopActiveScenario();
        foreach (var (animation, clip) in _animationsToReset)
            if (animation.IsLive()) animation.SetFirstFrameOfAnimation(clip);
    }

    private SceneObject MakeInstance(SceneObject scenario)
    {
        var instance = scenario.Copy();
        var player = instance.Need<ScenarioPlayer>();
        if (player is PackScenarioPlayer guarded) guarded.Root = Root;
        if (player.SourceCode is { } script) player.SourceCode = new() { Lines = script.Lines, Objects = script.Objects.ForCopyOf(scenario) };
        return instance;
    }

    private IEnumerable<AnimationData> GetAnimationsFromResetScenario(ScenarioPlayer reset)
    {
        foreach (var line in reset.SourceCode?.Lines ?? [])
        {
            // An object is a word of its own, however near it stands to the last one.
            var words = line?.Replace($"{TextWithFields.MetaStart}", $" {TextWithFields.MetaStart}").Split([' ', '\r', '\n', '\t'], StringSplitOptions.RemoveEmptyEntries);
            if (words is [ResetMark, var clip, _, ..] && ParseSceneObjectFromLine(line!, reset.SourceCode!.Objects, reset.Owner)?.Get<ClipPlayer>() is { } animation)
                yield return new(animation, clip);
        }
    }

    /// <summary>The first number that names one of the script's objects decides.</summary>
    private SceneObject? ParseSceneObjectFromLine(string line, SerializableObjectArray allScenarioObjects, SceneObject scenario)
    {
        foreach (var element in TextWithFields.ParseElements(line))
        {
            if (!TextWithFields.IsTag(element, TextWithFields.TagObject) || !int.TryParse(TextWithFields.GetMetaData(element), CultureInfo.InvariantCulture, out var index)
                || index < 0 || index >= allScenarioObjects.Length) continue;
            return allScenarioObjects[index, scenario] is SceneObject o && o.Transform.HasParent(Root!.Transform, checkSelf: true) ? o : null;
        }

        return null;
    }
}
