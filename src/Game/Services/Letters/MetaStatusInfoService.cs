namespace Pexil.Game;

/// <summary>The occasion on which a child comes to the letters map.</summary>
public enum MetaStatus { FirstSession = 0, FirstLaunch = 1, BackToLobby = 2, BackToLobbyAfterCompleteTask = 3, FinishAllLetters = 5, OpenedTransferFromMeta = 6 }

/// <summary>Tells how the main character is to greet the child.</summary>
public sealed class MetaStatusInfoService(
    MetaLettersService metaLettersService, PrefsSaveLoadService saveLoadService, AppStateMachine appStateMachine, MetaTaskService metaTaskService) : IInitializable
{
    private static readonly DataKey CountLaunchMetaKey = new("Meta", "MetaSessionNumber");
    private static readonly DataKey TransferFromMetaPresentedKey = new("Meta", "TransferFromMetaPresented");

    private bool transferFromMetaPresented, isFirstLaunch = true;

    /// <summary>Starts of the game, this one included. Until the introduction has been played or skipped, each is the first.</summary>
    public int CountLaunchMeta { get; set; }

    /// <summary>The way to the box map has been shown.</summary>
    public bool TransferFromMetaPresented
    {
        get => transferFromMetaPresented;
        set
        {
            transferFromMetaPresented = value;
            saveLoadService.Save(TransferFromMetaPresentedKey, value);
        }
    }

    /// <summary>The child has been invited to the box map, and has not come back to the letters map since.</summary>
    public bool IsInvitedToBoxes { get; set; }

    public MetaStatus CurrenStatus => DefineCurrentStatus();

    public void Initialize()
    {
        CountLaunchMeta = saveLoadService.LoadOr(CountLaunchMetaKey, 0) + 1;
        if (CountLaunchMeta > 1) SaveCount();
        TransferFromMetaPresented = saveLoadService.LoadOr(TransferFromMetaPresentedKey, false);
        appStateMachine.OnStateChanged += (_, args) =>
        {
            isFirstLaunch &= args.CurrentState != AppState.MetaStory;
            // A child who has been on the box map need not be shown the way to it.
            if (args.CurrentState == AppState.Lobby) TransferFromMetaPresented = true;
            IsInvitedToBoxes &= args.CurrentState != AppState.MetaLobby;
            if (args is { PreviousState: AppState.MetaIntro, CurrentState: not AppState.MetaIntro }) SaveCount();
        };
    }

    /// <summary>The first that applies. Asking changes nothing.</summary>
    public MetaStatus DefineCurrentStatus() =>
        isFirstLaunch ? CountLaunchMeta == 1 ? MetaStatus.FirstSession : MetaStatus.FirstLaunch
        // Praise comes before the offer of the box map, which is repeated at each visit until it has been heard to its end. Otherwise a child
        // who never waits for that would not be praised.
        : metaTaskService.CompletedButNotPhrasePlayedTasks.Count > 0 ? MetaStatus.BackToLobbyAfterCompleteTask
        : metaLettersService.MayTransferFromMeta && !TransferFromMetaPresented ? MetaStatus.OpenedTransferFromMeta
        : metaLettersService.CompletedAllLetters ? MetaStatus.FinishAllLetters
        : MetaStatus.BackToLobby;

    private void SaveCount() => saveLoadService.Save(CountLaunchMetaKey, CountLaunchMeta);
}
