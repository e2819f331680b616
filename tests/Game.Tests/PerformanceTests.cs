using Pexil.Alphabet;
using Pexil.Scenarios;

namespace Pexil.Game.Tests;

/// <summary>What the pictured characters do when they are whole.</summary>
public class PerformanceTests : GamePlay
{
    public PerformanceTests() => Launcher.Prepare();

    [Fact]
    public void Every_character_finds_its_parts_and_comes_to_rest_within_four_seconds()
    {
        var characters = AssetPackContainer.Instance.CharacterBundle.Names.Select(name =>
        {
            var character = AssetPackContainer.Instance.LoadObjectFromPack(name, AssetPackType.Characters)!.Copy();
            character.Name = name;
            return character;
        }).ToList();
        Frames();
        var places = characters.ConvertAll(Places);
        var log = ReportLog.Begin();
        var complaints = new List<string>();
        foreach (var character in characters)
        {
            var scenario = character.Transform.Children[2];
            var script = scenario.Need<ScenarioPlayer>().SourceCode!;
            for (var i = 0; i < script.Objects.Length; i++)
                if ((script.Objects[i, scenario] as SceneObject)?.Transform.HasParent(character.Transform) != true) complaints.Add($"{character.Name} has no {script.Objects.patches[i]}");
            if (Assets.Find<AudioClip>("Sounds/Characters/" + character.Name) is null) complaints.Add($"{character.Name} is silent");
            scenario.IsOn = true;
        }

        Seconds(3.9);
        complaints.AddRange(characters.Where(c => c.Transform.Children[2].Need<ScenarioPlayer>().IsPlaying()).Select(c => $"{c.Name} still moves"));
        Seconds(1);
        Assert.Empty(complaints.Concat(log.Lines));
        Assert.Equal(places, characters.ConvertAll(Places));

        static string Places(SceneObject character) => string.Join(' ', character.Transform.Children[0].Walk().OrderBy(o => o.Name, StringComparer.Ordinal)
            .Select(o => $"{o.Name} {Vector3.Round(o.Transform.Position - character.Transform.Position + new Vector3(0.01f))} {MathF.Round(o.Transform.WorldScale.X, 2)}"));
    }

    [Fact]
    public void At_the_end_of_a_round_the_character_performs_and_the_round_goes_on()
    {
        Config.AppState.instance!.CurrentLang = OrunAppUILang.en;
        var heard = NoteSounds();
        var player = RoundPlayer.Begin(CharacterType.Frog);
        player.PlayUntil("Show");
        var body = Globals.Get<SceneObject>("PEX_Pers")!;
        var performance = body.Transform.Parent!.Children[2].Need<ScenarioPlayer>();
        var (highest, ground) = (0f, body.Transform.Position.Y);
        for (var i = 0; i < 240 && (i < 5 || performance.IsPlaying()); i++)
        {
            Frames();
            highest = Math.Max(highest, body.Transform.Position.Y - ground);
        }

        Assert.False(performance.IsPlaying());
        Assert.InRange(highest, 50, 400);
        Assert.Contains("Characters/LYAGUSHKA", heard);
        player.Finish(10);
    }
}
