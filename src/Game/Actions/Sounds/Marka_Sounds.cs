using Pexil.Scenarios;

namespace Pexil.Game;

/// <summary>A full box speaks: its letters one after another, then the whole syllable; each is squeezed while it sounds.</summary>
[OtherName("owner", nameof(Target))]
public sealed class Marka_Sounds : GameAction
{
    private const string Pulse = "PEX_SCALE", Gathered = "StampContainer";

    private static readonly ILog Log = LogFactory.CreateFor<Marka_Sounds>();

    private readonly List<string> sounds = [];
    private float time;
    private int counter;
    private SceneObject? speaker;
    private bool oneCharMode, isOneLetter;

    public In<string> SylName = new("");

    /// <summary>Seconds from one sound to the next.</summary>
    public In<float> TimeForLetter = new();

    public In<float> Volume = new(1);

    /// <summary>Only the syllable; in letters mode only the letter.</summary>
    public In<bool> OnlySyl = new();

    /// <summary>The child has touched it: it speaks at once.</summary>
    public In<bool> IsAnswer = new();

    public override void OnEnter()
    {
        sounds.Clear();
        (time, counter, speaker, oneCharMode) = (0, 0, Object, RoundNames.ByLetters);
        if (speaker is null || speaker.Name == RoundNames.Dash)
        {
            Finish();
            return;
        }

        // If the box has spoken before, its letters are gathered already.
        var letters = speaker.FindChild(Gathered) ?? speaker;
        isOneLetter = letters.Transform.ChildCount == 1;
        if (oneCharMode)
        {
            if (OnlySyl.Value) sounds.Add(RoundNames.Key(speaker.Name));
            else Finish();
        }
        else
        {
            if (!OnlySyl.Value && !isOneLetter)
                foreach (var slot in letters.Transform.Children)
                    if (slot.Transform.ChildCount > 0) sounds.Add(RoundNames.Key(slot.Transform.Children[0].Name));
            sounds.Add(SylName.Value!);
        }

        if (!OnlySyl.Value && letters == speaker) GatherChildren(speaker);
        if (!oneCharMode && speaker.Transform.ChildCount > 0) speaker = speaker.Transform.Children[0];
    }

    public override void OnUpdate()
    {
        if (RoundVoice.IsAnswering && !IsAnswer.Value) return;
        time += Clock.Delta;
        if (counter < sounds.Count && time > TimeForLetter.Value * counter)
        {
            Speak(sounds[counter]);
            if (FindBody() is { } body)
            {
                Log.Debug("Child is {0}", body.Name);
                Anim.PlayWithSound(body, Pulse, 1, false, WrapMode.Default, 1, null, true);
            }

            counter++;
        }

        if (counter >= sounds.Count) Finish();
    }

    private void Speak(string name)
    {
        // It is written, but has no sound.
        if (name == LetterTemplates.Apostrophe) return;
        var isWhole = counter + 1 == sounds.Count || OnlySyl.Value;
        var language = Config.AppState.instance!.CurrentLangStr;
        // A Russian syllable of one letter sounds as the letter does.
        var isSyllable = isWhole && !oneCharMode && !(language == "ru" && isOneLetter);
        var folder = isSyllable ? "Syllables/" : "Letters/";
        RoundVoice.Speak(ScenarioUtils.PlaySound($"{folder}{language}/{name}", Volume.Value)?.Source, IsAnswer.Value);
    }

    private SceneObject? FindBody()
    {
        if (!speaker.IsLive()) return null;
        if (oneCharMode) return speaker.FindChild(RoundNames.Body);
        var count = speaker.Transform.ChildCount;
        return counter == count || count == 1 || OnlySyl.Value ? speaker : speaker.Transform.Children.ElementAtOrDefault(counter)?.FindChild(RoundNames.Body);
    }

    /// <summary>The letters move together from now on.</summary>
    private static void GatherChildren(SceneObject owner)
    {
        var children = owner.Transform.Children.ToArray();
        var container = new SceneObject(Gathered);
        container.Transform.Position = owner.Transform.Position;
        container.Transform.SetParent(owner.Transform);
        container.Transform.LocalScale = Vector3.One;
        foreach (var child in children) child.Transform.SetParent(container.Transform);
        container.Add<ClipPlayer>();
    }
}
