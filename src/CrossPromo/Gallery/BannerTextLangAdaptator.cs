namespace Pexil.CrossPromo;

/// <summary>Gives the text of a banner a size of its own in languages whose signs are drawn larger or smaller.</summary>
public sealed class BannerTextLangAdaptator : Component
{
    protected override void FirstFrame()
    {
        if (Owner.Get<TextRenderer>() is not { } text || SizeIn(AppState.instance!.CurrentLang) is not { } size) return;
        text.Fits = false;
        text.FontSize = size;
    }

    private static float? SizeIn(OrunAppUILang language) => language switch
    {
        OrunAppUILang.ja => 502,
        OrunAppUILang.zh => 669,
        OrunAppUILang.ko => 826,
        OrunAppUILang.hi => 715,
        OrunAppUILang.zhTW => 576,
        _ => null,
    };
}
