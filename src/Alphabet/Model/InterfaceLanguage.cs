namespace Pexil.Alphabet;

/// <summary>Asked at every query, so that a change of language shows in the next answer.</summary>
internal static class InterfaceLanguage
{
    public static OrunAppUILang Current => AppState.instance!.CurrentLang;
}
