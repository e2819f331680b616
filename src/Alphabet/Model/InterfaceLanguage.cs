namespace Pexil.Alphabet;

/// <summary>The interface's language, in which letters and characters are looked up. It is read anew each time, since it may change.</summary>
internal static class InterfaceLanguage
{
    public static OrunAppUILang Current => AppState.instance!.CurrentLang;
}
