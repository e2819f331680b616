using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Pexil.Desktop;

/// <summary>The command line's options.</summary>
public sealed class Options
{
    public const string Text = """
        Pexil: an alphabet game for children who cannot read yet.

          --tv                  play as on a television, with arrow keys and Enter
          --scene NAME          begin with another scene
          --data FOLDER         keep progress and settings in another folder
          --assets FOLDER       play with other scenes, pictures and sounds
          --seconds N           end after N seconds
          --plain               draw without the graphics card, as where there is none
          --driver              draw through the graphics driver, also where no card stands behind it
          --fps                 print how long the pictures took and what they needed, at the end
          --record-sound FILE   write all that is heard to a WAV file
          --make-drawings       prepare all drawings for a quicker start, as ./play does, and end
          --help                show this list

        F11 switches to full screen and back; on macOS it is Control+Command+F.
        """;

    public bool Help { get; private set; }
    public bool MakeDrawings { get; private set; }
    public bool Television { get; private set; }

    /// <summary>Whether to draw through a graphics driver; if nothing was said, the computer decides.</summary>
    public bool? UsesDriver { get; private set; }

    public bool ShowTimes { get; private set; }
    public string? Scene { get; private set; }
    public string? DataFolder { get; private set; }
    public string? AssetFolder { get; private set; }
    public string? SoundFile { get; private set; }
    public double Seconds { get; private set; } = double.PositiveInfinity;

    public static bool TryRead(string[] words, out Options options, [NotNullWhen(false)] out string? problem)
    {
        options = new();
        problem = null;
        for (var i = 0; i < words.Length && problem is null; i++)
        {
            var word = words[i];
            switch (word)
            {
                case "--help" or "-h": options.Help = true; break;
                case "--make-drawings": options.MakeDrawings = true; break;
                case "--tv": options.Television = true; break;
                case "--plain": options.UsesDriver = false; break;
                case "--driver": options.UsesDriver = true; break;
                case "--fps": options.ShowTimes = true; break;
                case "--scene" when Next() is { } scene: options.Scene = scene; break;
                case "--data" when Next() is { } folder: options.DataFolder = Path.GetFullPath(folder); break;
                case "--assets" when Next() is { } folder:
                    options.AssetFolder = Path.GetFullPath(folder);
                    var scenes = Path.Combine(options.AssetFolder, "scenes");
                    if (!Directory.Exists(scenes)) problem = $"--assets: there is no folder {scenes}. The one to name holds scenes, pictures and sounds.";
                    break;
                case "--record-sound" when Next() is { } file: options.SoundFile = Path.GetFullPath(file); break;
                case "--seconds" when double.TryParse(Next(), CultureInfo.InvariantCulture, out var seconds): options.Seconds = seconds; break;
                case "--scene" or "--data" or "--assets" or "--record-sound" or "--seconds":
                    problem = $"{word}: a value is missing or wrong. --help lists the words that Pexil knows.";
                    break;
                default:
                    problem = $"Pexil does not know '{words[i]}'. --help lists the words that it knows.";
                    break;
            }

            string? Next() => i + 1 < words.Length && words[i + 1] is not ("" or ['-', '-', ..]) ? words[++i] : null;
        }

        return problem is null;
    }
}
