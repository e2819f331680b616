namespace Pexil.ParentMenus;

/// <summary>Asks whether to leave the game. The first answer counts.</summary>
public sealed class ExitFormControllerUni : BaseParentalGateController
{
    private bool answered;
    private IDisposable? gestures;

    public void SelectAnswer(ExitFormSelectAnswer.ExitFormAnswerType answer)
    {
        if (answered || IsDestroying) return;
        answered = true;
        Audio.PlayClick(1);
        if (answer == ExitFormSelectAnswer.ExitFormAnswerType.ExitGame) Device.Quit();
        else Owner.Destroy();
    }

    protected override void Wake()
    {
        AppState.instance!.UIViewMode |= OrunAppUIViewMode.DummyView;
        gestures = Gestures.HoldOff();
    }

    protected override void Destroyed()
    {
        if (AppState.instance is { } state) state.UIViewMode &= ~OrunAppUIViewMode.DummyView;
        gestures?.Dispose();
    }
}

public sealed class ExitFormSelectAnswer : BaseSelectedButtonWidget
{
    public enum ExitFormAnswerType { CloseForm = 0, ExitGame = 1 }

    public SceneObject? ExitFormController;
    public ExitFormAnswerType Answer;

    protected override void DoAction() => ExitFormController.Live()?.Get<ExitFormControllerUni>()?.SelectAnswer(Answer);
}
