using Pexil.Desktop;

if (!Options.TryRead(args, out var options, out var problem))
{
    Console.Error.WriteLine(problem);
    return 2;
}

if (options.Help)
{
    Console.WriteLine(Options.Text);
    return 0;
}

try
{
    if (options.DataFolder is not null) Environment.SetEnvironmentVariable("PEXIL_DATA", options.DataFolder);
    using var window = new Window(options);
    var scene = options.Scene ?? "Logo";
    if (SceneFiles.Exists(scene)) Scenes.Load(scene);
    else Report.Error("There is no scene named '{0}'", scene);
    window.Run();
    return 0;
}
catch (SdlException e)
{
    Console.Error.WriteLine($"Pexil cannot open its window: {e.Message}. It needs a screen; ./play brings one where there is none.");
    return 1;
}
