namespace Pexil.Game;

public sealed class LetterAnimalsData : DataAsset
{
    public Dictionary<LetterCharacter, LetterAnimalData> Animals = [];
}

/// <summary>What makes an animal of the letters map its own.</summary>
public sealed class LetterAnimalData
{
    public Picture Picture = null!;

    /// <summary>The colour of the box out of which it comes, as in the names of the box's pictures.</summary>
    public string Box = "";

    /// <summary>The animal's own part of the dance.</summary>
    public AnimationClip Turn = null!;

    /// <summary>How much higher than others it comes up behind the hill, to show the legs of which the main character speaks, or more of a tail than its tip.</summary>
    public float Climb;

    /// <summary>The parts of its drawing on which it stands, such as a branch.</summary>
    public string[] Ground = [];

    /// <summary>The parts that move, by their names in the drawing.</summary>
    public Dictionary<string, SwingingPart> Parts = [];
}

/// <summary>
/// Shows an animal of the letters map, and the letter with which its name begins in the child's language.
/// Chinese children learn the English letters.
/// </summary>
public sealed class LetterAnimal : Component
{
    private const float Gap = 30;

    private LetterAnimalsData data = null!;
    private IAlphabetsData alphabetsData = null!;
    private Config.AppState appState = null!;
    private float letterHeight, letterMiddle;

    public LetterCharacter Character;
    public GlyphRenderer Letter = null!;

    /// <summary>A wider letter is drawn smaller, so that a W is whole in narrow windows too.</summary>
    public float WidestLetter = float.MaxValue;

    /// <summary>Shows the animal; its size is the room for any animal. There is none where a <see cref="LivingAnimal"/> shows it.</summary>
    public PictureRenderer? Picture;

    /// <summary>Stands beside the letter, both around the middle.</summary>
    public LivingAnimal? Neighbour;

    /// <summary>The shadow below the letter and its animal.</summary>
    public PictureRenderer? Shadow;

    /// <summary>What the letter says.</summary>
    public AudioClip? Voice =>
        Assets.Find<AudioClip>($"Sounds/Letters/{appState.CurrentLangStr}/{alphabetsData.GetAlphabet().Value.Find(l => l.UpperLetter.Name == Letter.Letter)?.UpperLetter.Template}");

    [Inject]
    public void Construct(LetterAnimalsData data, IAlphabetsData alphabetsData, Config.AppState appState) =>
        (this.data, this.alphabetsData, this.appState) = (data, alphabetsData, appState);

    public static string LetterOf(LetterCharacter animal, IAlphabetsData alphabetsData) => AsTaught(Texts.Get($"Animal/{animal}")[..1], alphabetsData);

    /// <summary>É is no letter of its own to a French child; Ñ is one to a Spanish child.</summary>
    public static string AsTaught(string letter, IAlphabetsData alphabetsData) =>
        alphabetsData.GetAlphabetLetters().Contains(letter) ? letter : letter.Normalize(System.Text.NormalizationForm.FormD)[..1];

    protected override void Wake()
    {
        (letterHeight, letterMiddle) = (Letter.Height, Letter.Transform.LocalPosition.Y);
        Picture?.ShowWithin(Picture.Size, data.Animals[Character].Picture);
        Texts.LanguageChanged += Write;
        Write();
    }

    protected override void Destroyed() => Texts.LanguageChanged -= Write;

    private void Write()
    {
        Letter.Letter = LetterOf(Character, alphabetsData);

        // Dots and tildes need room too.
        Letter.Height = letterHeight;
        var size = Letter.LocalBounds.Size;
        Letter.Height *= Math.Min(1, Math.Min(letterHeight / size.Y, WidestLetter / size.X));
        // All stand on one line.
        Letter.Transform.SetLocalY(letterMiddle - letterHeight / 2 - Letter.LocalBounds.Min.Y);
        if (Neighbour is null) return;

        var (letterWidth, animalWidth) = (Letter.LocalBounds.Size.X, Neighbour.ShownSize.X);
        var width = letterWidth + Gap + animalWidth;
        var left = -width / 2;
        Letter.Transform.SetLocalX(left + letterWidth / 2);
        Neighbour.Transform.SetLocalX(left + letterWidth + Gap + animalWidth / 2);
        if (Shadow is not null) Shadow.Size = Shadow.Size with { X = width + Gap };
    }
}
