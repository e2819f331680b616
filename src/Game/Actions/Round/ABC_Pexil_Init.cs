namespace Pexil.Game;

/// <summary>
/// Builds a round for the chosen character: its picture, a box for each letter or syllable of its name, the letters with
/// their shadows, and the times at which all this comes into the picture. The names it gives are what other actions look for.
/// </summary>
public sealed class ABC_Pexil_Init : MachineAction
{
    private const float CharacterDepth = 2000, LetterArrival = 0.5f;

    /// <summary>Seconds until the last letter has arrived.</summary>
    public Out<float> StoreWaitTime = new();

    /// <summary>Not read: the globals tell which character is played.</summary>
    public In<int> LetterNum = new(), PersNum = new();

    public In<SceneObject> MainObjPexil = new(), ParentForCreated = new();

    /// <summary>The character's picture, what it does when it is whole, and its parts.</summary>
    public Out<SceneObject> StorePers = new(), StoreScenario = new(), StoreParts = new();

    /// <summary>What boxes, hyphens and apostrophes are copied from.</summary>
    public In<SceneObject> Defice = new(), BoxPar = new(), Apostrophe = new();

    /// <summary>Copied once under every letter.</summary>
    public In<SceneObject> LoaderTexScenar = new();

    public Out<float> StoreBoxSize = new();

    public override void OnEnter()
    {
        var byLetters = RoundNames.ByLetters;
        var (letter, number) = (FSMGlobalVariablesService.GetIntValue(FSMGlobalVariable.CurrentLetterNumber), FSMGlobalVariablesService.GetIntValue(FSMGlobalVariable.CharacterNumber));
        var character = Alphabets.alphabetsData.GetCharactersBy(letter).ElementAtOrDefault(number - 1);
        if (character is null || AssetPackContainer.Instance.LoadObjectFromPack(character.GetTemplateName, AssetPackType.Characters) is not { } template)
        {
            // The machine stays here, and the child goes back to where it can choose another.
            if (character is null) Report.Error("There is no character {0} of letter {1} to play with", number, letter);
            else Report.Error(CharacterPictures.Missing(character.GetTemplateName).Message);
            GameplayServiceLocator.ServiceFor<MiniGameLifecycle>()?.CloseGame();
            return;
        }

        ShowCharacter(template);
        var spelling = RoundNames.SpellingOf(letter, number, byLetters);
        var sounds = byLetters ? spelling : AlphabetsOld.instance.GetTranscriptionPatternByCharacterIndex(character.Index);
        var letters = new RoundLetters(byLetters, LoaderTexScenar.Value);
        var row = new RoundRow(letters, BoxPar.Value!, Defice.Value, Apostrophe.Value);
        row.Build(spelling, sounds, ParentForCreated.Value!.Transform);

        // The letters pop up once the last box stands.
        var start = row.LandedAfter(spelling.Count);
        letters.SetTimes(start);
        StoreBoxSize.Value = row.FirstBox is { } box ? GetBoundsSize.GetBounds(box).Size.Y : 0;
        StoreWaitTime.Value = start + LetterArrival + RoundLetters.Apart * letters.All.Count;

        Defice.Value?.Destroy();
        BoxPar.Value?.Destroy();
        Finish();
    }

    private void ShowCharacter(SceneObject template)
    {
        var character = template.Copy();
        character.Name = template.Name;
        character.Transform.LocalPosition = new(0, 0, CharacterDepth);
        var body = RoundNames.PictureOf(character.Transform);
        if (Machines.On(body) is { } machine) machine.Graph = Assets.Find<MachineGraph>("PexilGame_SilhouetteBehavior");
        if (body.Get<BoxCollider>() is { } collider) collider.IsEnabled = false;
        DisableChildsByList.instance.DisableChilds(body);
        (StorePers.Value, StoreParts.Value, StoreScenario.Value) = (body, RoundNames.PartsOf(character.Transform), RoundNames.ScenarioOf(character.Transform));
        character.IsOn = true;
        character.Transform.SetParent(MainObjPexil.Value?.Transform);
    }
}
