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

/// <summary>Bursts again and again, each time at another place of its piece of sky.</summary>
public sealed class Firework : Component
{
    private Vector3 middle;

    public Vector2 Room = new(300, 200);

    /// <summary>The part of its clip with which it begins, so that not all burst at once.</summary>
    public float Phase;

    public void Burst() => Transform.LocalPosition = middle + new Vector3(Chance.Between(-Room.X, Room.X) / 2, Chance.Between(-Room.Y, Room.Y) / 2, 0);

    protected override void Wake()
    {
        middle = Transform.LocalPosition;
        Owner.Need<ClipPlayer>().States[0].NormalizedTime = Phase;
    }
}
