namespace Pexil.Game;

/// <summary>The box out of which a letter's animal comes has the animal's colour.</summary>
public sealed class AnimalBox : Component
{
    private LetterAnimalsData data = null!;

    public LetterAnimal Animal = null!;
    public PictureRenderer Front = null!, Back = null!, Lid = null!;

    [Inject]
    public void Construct(LetterAnimalsData data) => this.data = data;

    protected override void Wake()
    {
        Paint(Front, "box");
        Paint(Back, "box_back");
        Paint(Lid, "lid");
    }

    private void Paint(PictureRenderer renderer, string part) => renderer.Picture = Assets.Need<Picture>($"scenes/final/{part}_{data.Animals[Animal.Character].Box}");
}

/// <summary>All animals dance alike, but for a turn that is each one's own. A child who taps gets it at once.</summary>
public sealed class OwnTurn : Component
{
    private LetterAnimalsData data = null!;
    private AudioService audioService = null!;
    private string turn = "";

    public LetterAnimal Animal = null!;
    public ClipPlayer Player = null!;
    public AudioClip TapSound = null!;

    [Inject]
    public void Construct(LetterAnimalsData data, AudioService audioService) => (this.data, this.audioService) = (data, audioService);

    public void OnMouseDownMT()
    {
        // Not while it is still in its box, nor twice at once.
        if (!Player.Owner.IsActive || Player.IsPlaying) return;
        audioService.PlaySound(TapSound);
        PlayOwnTurn();
    }

    /// <summary>The dance calls it when its time has come.</summary>
    public void PlayOwnTurn() => Player.Play(turn);

    protected override void Wake() => turn = Player.Add(data.Animals[Animal.Character].Turn).Name;
}
