using Pexil.Foundation;

namespace Pexil.Alphabet;

/// <summary>Asked at every query, so that a change of language shows in the next answer.</summary>
internal static class InterfaceLanguage
{
    static InterfaceLanguage() => Engine.Statics.OnReset(() => Source = () => OrunAppUILang.en);

    public static Func<OrunAppUILang> Source { get; set; } = () => OrunAppUILang.en;

    public static OrunAppUILang Current => Source();
}
