namespace Pexil.Scenarios;

/// <summary>A command: what carries it out, and what is to happen when a player starts or a scene has loaded.</summary>
internal sealed record StageInfo(string CmdName, Func<Stage> Creator, bool Foldout, Action? OnScenarioInit, Action? OnLevelWasLoaded);

/// <summary>All commands by name.</summary>
public static class ScenarioStages
{
    internal static readonly IReadOnlyList<StageInfo> All =
    [
        // The lines below some commands belong to them, as further objects and their options.
        .. Command<StageNested>("nested if", hasLines: true),
        .. Command<StageMacro>("macro", hasLines: true),

        .. Command<StageAnim>("anim anim0 anim0s anim0r anim0p anim0pr anim0rs anim0ps"),
        .. Command<StageAnimDev>("animdev"),
        .. Command<StageAnimspeed>("animspeed", always: static () => ScenarioUtils.AnimSpeed = 1),
        .. Command<StageSound>("sound voice"),
        .. Command<StageSoundFade>("soundfade"),
        .. Command<StageSoundStop>("soundstop"),
        .. Command<StageSoundvolume>("musicvolume voicevolume soundvolume mastervolume"),
        .. Command<StageSyncTo>("syncto"),

        .. Command<StageClone>("clone cloneB", hasLines: true),
        .. Command<StageComponentsAdd>("components_add"),
        .. Command<StageComponentsEnable>("components_enable components_disable"),
        .. Command<StageComponentsRemove>("components_remove"),
        .. Command<StageDestroy>("destroy"),
        .. Command<StageFilter>("filter"),
        .. Command<StageGetParent>("getparent", hasLines: true),
        .. Command<StageGetScenario>("getscenario", hasLines: true),
        .. Command<StageParent>("parent", hasLines: true),
        .. Command<StageSetActive>("setactive"),
        .. Command<StageShowHide>("show hide"),

        .. Command<StageDispatch>("! Dispatch !!"),
        .. Command<StageSend>("send"),
        .. Command<StageEnd>("end End"),
        .. Command<StageFixedStep>("fixedstep"),
        .. Command<StageGoto>("goto"),
        .. Command<StagePrint>("print"),
        .. Command<StageSetMouseBtn>("setmousebtn"),
        .. Command<StageThrowError>("throw_error"),
        .. Command<StageTimeScale>("timescale", always: static () => Clock.Scale = 1),
        .. Command<StageTouch>("touch", hasLines: true),
        .. Command<StageWait>("wait"),
    ];

    internal static readonly Dictionary<string, StageInfo> StageInfoDictionary = All.ToDictionary(c => c.CmdName);

    /// <summary>Whether the lines below a line may belong to its command, for those who show scripts.</summary>
    public static bool IsStageFoldout(string text) => StageInfoDictionary.GetValueOrDefault(text.Split(' ')[0]) is { Foldout: true };

    private static IEnumerable<StageInfo> Command<T>(string names, bool hasLines = false, Action? always = null) where T : Stage, new() =>
        names.Split(' ').Select(name => new StageInfo(name, static () => new T(), hasLines, always, always));
}
