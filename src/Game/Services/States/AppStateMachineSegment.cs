namespace Pexil.Game;

/// <summary>Sends analytics events when one of the game's areas is opened or left.</summary>
public sealed class AppStateMachineSegment : Segment
{
    private static readonly string OpenContributor = EventKey("sc", "openContributor");
    private static readonly string CloseContributor = EventKey("sc", "closeContributor");
    private static readonly string OpenMetaMenu = EventKey("sc", "menu");

    public void SendOpenContributor(string category, string characterName) =>
        Send(OpenContributor, new("category", category), new("characterName", characterName));

    public void SendCloseContributor(string category, string characterName, string action, int time) =>
        Send(CloseContributor, new("category", category), new("characterName", characterName), new("action", action), new("time", time));

    public void SendOpenMetaMenu(string type, string scene) => Send(OpenMetaMenu, new("type", type), new("scene", scene));
}

/// <summary>Tells of every way between the stories, the box map and the letters map.</summary>
public sealed class AppStateMachineSubscriber(AppStateMachineSegment segment, AppStateMachine appStateMachine, MetaLettersService metaLettersService)
    : IInitializable, IEventsSubscriber
{
    private const string Story = "Story", Pexil = "Pexil", Home = "home", NoCharacter = "null";

    public void Initialize() => Subscribe();

    public void Subscribe() => appStateMachine.OnStateChanged += (_, args) => Send(args.PreviousState, args.CurrentState, (int)args.SecondsInState);

    private void Send(AppState from, AppState to, int seconds)
    {
        var letter = metaLettersService.CurrentLetter.Character.ToString();
        if (to == AppState.MetaStory) segment.SendOpenContributor(Story, letter);
        if (to == AppState.Lobby) segment.SendOpenContributor(Pexil, NoCharacter);
        switch (from, to)
        {
            case (AppState.MetaStory, AppState.MetaLobby): segment.SendCloseContributor(Story, letter, Home, seconds); break;
            case (AppState.MetaMiniGame, AppState.MetaLobby): segment.SendCloseContributor(Pexil, letter, Home, seconds); break;
            case (AppState.Lobby, AppState.MetaLobby) or (AppState.MiniGame, AppState.Lobby): segment.SendCloseContributor(Pexil, NoCharacter, Home, seconds); break;
        }

        if (to == AppState.MetaLobby) segment.SendOpenMetaMenu("headMenu", "LettersMain");
    }
}
