namespace Pexil.Game;

/// <summary>Leads from the letters map to the box map, once enough letters are completed.</summary>
public sealed class OpenLobbyButton : UIButton
{
    [Inject] private readonly MetaLettersService metaLettersService = null!;
    [Inject] private readonly AppStateMachine appStateMachine = null!;

    protected override void Wake()
    {
        if (!metaLettersService.MayTransferFromMeta) Owner.IsOn = false;
    }

    protected override Task OnClick()
    {
        appStateMachine.ChangeState(AppState.Lobby);
        return Task.CompletedTask;
    }
}

/// <summary>Leads to the letters map.</summary>
public sealed class OpenMetaLobbyButton : UIButton, IWayBack, ILeadsAway
{
    [Inject] private readonly AppStateMachine appStateMachine = null!;

    protected override Task OnClick()
    {
        appStateMachine.ChangeState(AppState.MetaLobby);
        return Task.CompletedTask;
    }
}
