using Pexil.Engine;
using Pexil.Game;

// Prints a mini-game's graphs as text: dotnet run --project tools/Graphs -- [NAME…]
Launcher.ReadTypes();
var names = args.Length > 0 ? args : [.. Assets.Addresses("machines").Where(a => a != "globals")];
foreach (var name in names) Console.WriteLine(Assets.Need<MachineGraph>(name).Describe());
