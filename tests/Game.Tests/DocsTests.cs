using System.Text.RegularExpressions;

namespace Pexil.Game.Tests;

/// <summary>What the pages for developers show can be copied.</summary>
public partial class DocsTests : GameTest
{
    [Fact]
    public void The_example_of_a_graph_can_be_loaded()
    {
        Launcher.Prepare();
        var page = File.ReadAllText(Path.Combine(Assets.Root, "..", "docs", "mini-games.md"));
        Asset("machines/Example.json", Example().Match(page).Groups[1].Value);
        Assert.Contains("Open", Assets.Need<MachineGraph>("Example").Describe());
    }

    [GeneratedRegex("```json\n(.*?)```", RegexOptions.Singleline)]
    private static partial Regex Example();
}
