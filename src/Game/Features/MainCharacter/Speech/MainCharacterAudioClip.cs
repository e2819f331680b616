namespace Pexil.Game;

/// <summary>The lines that commands name.</summary>
public enum MainCharacterAudioClip
{
    Undefined = 0,
    MetaLobbyPresentTransferFromMeta = 1,
    MetaIntro = 2,
    MetaLobbyIntro = 3,
    LobbyChooseBox1 = 4,
    LobbyChooseBox2 = 5,
    LobbyChooseBox3 = 6,
    MetaStoryChooseBox1 = 7,
    MetaStoryChooseBox2 = 8,
    MetaStoryChooseBox3 = 9,
    MetaStoryChooseBox4 = 10,
}
