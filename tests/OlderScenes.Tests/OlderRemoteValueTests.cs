namespace Pexil.OlderScenes.Tests;

/// <summary>What older scenes and graphs find in the stored preferences.</summary>
public class OlderRemoteValueTests : GamePlay
{
    [Theory]
    [InlineData(false, "", "1 1 1 0 1 1 33/3/7/11/16/20/25/30 33/3/7/11/16/20/25/30")]
    [InlineData(true, "", "0 0 0 0 1 1 33/3/7/11/16/20/25/30 33/3/7/11/16/20/25/30")]
    [InlineData(true, "app_set_rateAppChances=2,5;app_set_isRateAppEnabled=true;app_ui_isFlagEnabled=1;app_set_crossPromo=ru_4/2,uk", "1 0 0 1 2 5 4/2 -")]
    [InlineData(true, "app_set_rateAppChances=often,5", "0 0 0 0 -1 -1 33/3/7/11/16/20/25/30 33/3/7/11/16/20/25/30")]
    public void Older_scenes_find_what_remote_values_say(bool isOnline, string remote, string stored)
    {
        Device.IsOnline = isOnline;
        CloudPlatform.Current = new GivenRemoteValues(new(remote.Split(';', StringSplitOptions.RemoveEmptyEntries)
            .Select(v => v.Split('=')).Select(v => KeyValuePair.Create(v[0], v[1])))
        { ["app_remoteConfig_isMetaVideoBuild"] = "3" });
        Launcher.Prepare();
        new SceneObject("Values").Add<RemoteSettingsController>();
        StepUntil(() => RemoteConfig.IsInitialized);
        string[] numbers = ["RateThisApp", "IsCrossEnabled", "ChooseModeView", "ui.isFlagsEnabled", "FirstChanceToView", "ChanceToView"];
        Assert.Equal(stored, string.Join(' ', numbers.Select(n => $"{Prefs.Get(n, -1)}").Append(Prefs.Get("Cross_ru", "-")).Append(Prefs.Get("Cross_uk", "-"))));
        Assert.Equal(isOnline ? 3 : 0, Prefs.Get("app_all_set_isMetaVideoBuild", -1));

        var flag = new SceneObject("Flag");
        flag.Add<RemoteFlagDisabler>();
        Assert.Equal(stored[6] == '1', flag.IsOn);
    }

    [Fact]
    public void Older_scenes_hear_of_a_new_language_when_its_menu_goes()
    {
        Launcher.Prepare();
        var told = 0;
        Messages.Subscribe("MenuLangChanged", () => { told++; });
        var menu = new SceneObject("Menu");
        menu.Add<SendLangChangedEvent>();
        menu.IsOn = false;
        Assert.Equal(0, told);
        menu.IsOn = true;
        Get<Config.AppState>().CurrentLang = OrunAppUILang.tr;
        menu.IsOn = false;
        Assert.Equal(1, told);
    }
}
