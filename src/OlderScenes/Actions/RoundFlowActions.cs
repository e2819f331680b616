namespace Pexil.OlderScenes;

/// <summary>The letter and the character to which the older start screen had led. Its first page counts as home.</summary>
public sealed class PEX_EndOrRestartGame : MachineAction
{
    public Out<int> LetterNum = new(), PersNum = new();
    public MachineEvent Home;

    public override void OnEnter()
    {
        Finish();
        var navigation = PexilGameNavigation.Instance;
        LetterNum.Value = navigation.LetterIndex;
        PersNum.Value = 1 + Alphabets.alphabetsData.GetCharactersBy(navigation.Letter).FindIndex(c => c.Index == navigation.CharacterGlobalIndex);
        if (navigation.SwiperListIndex == 0) Raise(Home);
    }
}

/// <summary>After the last letter the older game begins with the first one again.</summary>
public sealed class IsNextGameOrExit : MachineAction
{
    private const string currentLetterPart = "CurrentLetter_";

    public MachineEvent nextGameEvent, exitGameEvent;
    public In<int> currentLetterIndex = new();

    public override void OnEnter()
    {
        Finish();
        if (currentLetterIndex.Value < Alphabets.alphabetsData.Length)
        {
            Raise(nextGameEvent);
            return;
        }

        var first = Alphabets.alphabetsData.LetterDataBy(1)!.UpperLetter.Template + "_1";
        Prefs.Set(currentLetterPart + Config.AppState.instance!.CurrentLangStr, first);
        AlphabetsOld.instance.CurrentPlayableLetter = first;
        Raise(exitGameEvent);
    }
}

/// <summary>Asks for a rating after so many chances. While it asks, the graph stays: the dialog's own event leads on.</summary>
public sealed class TryToCreate_RateThisApp_Menu : MachineAction
{
    private const string ChancesKey = "Chancer", HasAskedKey = "MenuWasInstantiated";

    public MachineEvent onExit;

    public override void OnEnter()
    {
        if (!HasAsked()) Raise(onExit);
    }

    private static bool HasAsked()
    {
        if (Prefs.Get(RemoteSettingsController.RateAppPrefsKey, 0) != 1) return false;
        var neededChances = Prefs.Get(Prefs.Get(HasAskedKey, 0) == 1 ? RemoteSettingsController.NextChancePrefsKey : RemoteSettingsController.FirstChancePrefsKey, 1);
        var chances = Prefs.Get(ChancesKey, 0) + 1;
        Prefs.Set(ChancesKey, chances);
        if (chances < neededChances) return false;
        if (ReviewRequestController.instance?.RequestReview() != ReviewRequestController.RequestResult.Showed) return false;
        Prefs.Set(ChancesKey, 0);
        Prefs.Set(HasAskedKey, 1);
        return true;
    }
}

/// <summary>Slows time down for games in which something runs.</summary>
public sealed class SetTimeScaleIfRunner : MachineAction
{
    private const float Slow = 0.35f, FixedStep = 0.02f;

    private bool isRunner;

    public In<float> timeScale = new();
    public Out<float> time = new(), delay = new();
    public In<bool> adjustFixedDeltaTime = new(true);

    /// <summary>The object whose machine's variable "isRunner" tells whether something runs.</summary>
    public In<SceneObject> neededObject = new();

    public In<bool> everyFrame = new();

    public override void OnEnter()
    {
        if (Machines.On(neededObject.Value) is { } machine) isRunner = machine.Get<bool>("isRunner");
        time.Value = delay.Value = isRunner ? Slow : 1;
        OnUpdate();
        if (!everyFrame.Value) Finish();
    }

    public override void OnUpdate()
    {
        if (!isRunner) return;
        Clock.Scale = timeScale.Value;
        if (adjustFixedDeltaTime.Value) Clock.FixedDelta = timeScale.Value * FixedStep;
    }
}

/// <summary>Empties the boxes for another language.</summary>
public sealed class Screen_BoxChangeLangCleaner : GameAction
{
    public override void OnEnter()
    {
        Finish();
        Prefs.Set("NumPlayed", 1);
        foreach (var box in Object?.Transform.Children ?? []) box.Transform.Children.FirstOrDefault(c => !c.IsDestroyed)?.Destroy();
    }
}

/// <summary>Keeps the number by which the object is named.</summary>
public sealed class SaveBoxNum : GameAction
{
    public override void OnEnter()
    {
        Finish();
        if (int.TryParse(Object?.Name, out var number)) Prefs.Set("PersForVideo", number);
        else Report.Error("{0} is not named by a number", Object);
    }
}
