using Pexil.Alphabet;
using Pexil.Game;

namespace Pexil.Testing;

/// <summary>The shipped game without a window, for a tool that plays through much of it. What it saves is deleted with it.</summary>
public sealed class Playthrough : IDisposable
{
    private readonly DirectoryInfo data = Directory.CreateTempSubdirectory("pexil-playthrough");

    /// <param name="writesSounds">Writes down what is heard.</param>
    public Playthrough((int Width, int Height) picture, bool writesSounds)
    {
        Environment.SetEnvironmentVariable("PEXIL_DATA", data.FullName);
        Screen.Resize(picture.Width, picture.Height);
        Launcher.Prepare();
        Stage.Step(0);
        if (!writesSounds) return;
        Mixer.Begun += sound => Console.WriteLine($"{Clock.Time,8:0.00} s  {sound.Clip.Address}");
        Mixer.CutShort += sound => Console.WriteLine($"{Clock.Time,8:0.00} s  {sound.Clip.Address} is cut short after {(float)sound.Sample / sound.Clip.Rate:0.00} of {sound.Clip.Length:0.00} s");
    }

    /// <summary>Sets one language and mode after another, and names the wanted characters that have a word there.</summary>
    public static IEnumerable<(OrunAppUILang Language, ModeType Mode, CharacterType Character)> Words(OrunAppUILang[] languages, ModeType[] modes, CharacterType[] characters)
    {
        var reading = Context.Project!.Get<ReadingModeService>();
        foreach (var language in languages)
        {
            Config.AppState.instance!.CurrentLang = language;
            foreach (var mode in modes)
            {
                reading.CurrentMode = mode;
                if (reading.CurrentMode != mode) continue;
                foreach (var character in Alphabets.levelCharacters.GetLevels().SelectMany(l => l.Characters).Where(characters.Contains)) yield return (language, mode, character);
            }
        }
    }

    /// <summary>The megabytes that the program still holds after a thorough clean-up.</summary>
    public static long MeasureMemory()
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        return Environment.WorkingSet / 1_000_000;
    }

    public void Dispose()
    {
        Stage.Quit();
        data.Delete(recursive: true);
    }
}
