namespace Pexil.OlderScenes;

/// <summary>The interface language, if the older game knows it by that name; else English.</summary>
public sealed class GetCurrentLanguage : MachineAction
{
    private static readonly string[] KnownLanguages = ["ru", "en", "tr", "de", "sp", "pt", "fr", "it"];

    public Out<string> storeLanguage = new();

    public override void OnEnter()
    {
        Finish();
        var language = Config.AppState.instance!.CurrentLangStr;
        storeLanguage.Value = KnownLanguages.Contains(language) ? language : "en";
    }
}

public sealed class SetCurrentLanguage : MachineAction
{
    public In<string> language = new("");

    public override void OnEnter()
    {
        Finish();
        Config.AppState.instance!.CurrentLangStr = language.Value!;
    }
}

/// <summary>Locks the menus' buttons or frees them; without <see cref="set"/> it tells whether a view is open.</summary>
public sealed class setAppSettLockFlag : MachineAction
{
    public In<bool> flag = new();
    public In<bool> set = new(true);

    public override void OnEnter()
    {
        Finish();
        var state = Config.AppState.instance!;
        if (set.Value) state.lockWidgets = flag.Value;
        else flag.Value = state.IsShowUIView;
    }
}

/// <summary>Notes that a character was chosen.</summary>
public sealed class PEX_SentPersAnaliticsEvent : MachineAction
{
    public In<string> EventName = new("ZZZ_PersClick_");
    public In<int> LetterNum = new(), PersNum = new();

    public override void OnEnter()
    {
        Finish();
        var character = Alphabets.alphabetsData.GetCharactersBy(LetterNum.Value)[PersNum.Value - 1];
        var parameters = new Dictionary<string, object?> { ["Pers"] = AlphabetsOld.instance.Perses[character.Index] };
        AnalyticsService.TrackEvent(EventName.Value + Config.AppState.instance!.CurrentLangStr, parameters);
    }
}

public sealed class AnalyticsCustomEvent : MachineAction
{
    public In<string> eventName = new("");

    public override void OnEnter()
    {
        Finish();
        SendAnalEvent_Script.SendNamed(eventName.Value!);
    }
}
