using Pexil.Engine;
using Pexil.Game;

var words = new Words(args, """
    Prints mini-games' graphs as text: those that are named, or all.

    dotnet run --project tools/Graphs -- [NAME…]
    """);

Launcher.ReadTypes();
foreach (var name in words.Choose([.. Assets.Addresses("machines").Where(a => a != "globals")]))
    Console.WriteLine(Assets.Need<MachineGraph>(name).Describe());
