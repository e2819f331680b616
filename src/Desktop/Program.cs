using System.Globalization;
using Pexil.Desktop;

Terminal.Join();
if (Computer.MissingLibrary() is { } library)
{
    // To write a message takes a culture, too: the runtime is to have one without ICU.
    AppContext.SetSwitch("System.Globalization.Invariant", true);
    Terminal.Complain($"Pexil needs {library}, which this computer lacks. Install it with the system's package manager and start again.");
    return 1;
}

// Numbers and dates in files look the same on each computer, whatever its language. What people read and type asks for Device.Culture.
CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;

if (!Options.TryRead(args, out var options, out var problem))
{
    Terminal.Complain(problem);
    return 2;
}

if (options.Help)
{
    Console.WriteLine(Options.Text);
    return 0;
}

// Before anything that needs these files: SDL is one of them.
if (!Directory.Exists(options.AssetFolder ?? Assets.Root))
{
    Terminal.Complain("Pexil's other files are missing. Copy or unpack its whole folder, and start it there.");
    return 1;
}

if (options.MakeDrawings)
{
    try
    {
        ReadyDrawings.Make();
        return 0;
    }
    catch (Exception e)
    {
        Terminal.Complain($"Not all drawings could be prepared: {((e as AggregateException)?.InnerException ?? e).Message}");
        return 1;
    }
}

Computer.Describe(options);

var isOnly = OnlyGame.Begin(out var hasOtherCome);
if (!isOnly) Report.Plain("Pexil is already open with the folder {0}.", Device.DataFolder);
if (hasOtherCome) return 0;

try
{
    // Before anything is drawn: this lets Skia use all instructions that the processor has.
    SkiaSharp.SKGraphics.Init();

    // The game is built while the window opens; from then on both live on this thread.
    Mixer.HasDevice = true;
    var building = Task.Factory.StartNew(() =>
    {
        if (isOnly) Launcher.Start(options.Scene);
        else Launcher.SayAlreadyOpen();
    }, TaskCreationOptions.LongRunning);

    using (var window = new Window(options))
    {
        building.GetAwaiter().GetResult();
        window.Run();
        OnlyGame.End();
    }

    if (Saving.IsFailing && Ending.IsWished)
        Terminal.Complain($"What your child has reached could not be kept. Is the disk full, or this folder protected? {Device.DataFolder}");
    return Ending.Code;
}
catch (Exception e) when (e is SdlException or FileNotFoundException)
{
    Terminal.Complain(e is SdlException ? $"Pexil cannot open its window: {e.Message}. It needs a screen." : e.Message);
    return 1;
}
