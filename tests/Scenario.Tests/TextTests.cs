namespace Pexil.Scenarios.Tests;

/// <summary>How scripts are stored, and what others read in them without running anything.</summary>
public class TextTests : ScenarioTest
{
    [Theory]
    [InlineData("ab<&object=0>c", "a b <&object=0> c")]
    [InlineData("e\u0301<", "e\u0301 <")]
    [InlineData("<x>y><z>", "<x>y> <z>")]
    [InlineData("", "")]
    public void A_line_is_taken_apart(string line, string expected) =>
        Assert.Equal(expected, string.Join(' ', TextWithFields.ParseElements(Marked(line))).Replace(TextWithFields.MetaStart, '<').Replace(TextWithFields.MetaEnd, '>'));

    [Fact]
    public void A_field_has_a_tag_and_data()
    {
        var field = TextWithFields.MakeMeta("&object=12");
        Assert.True(TextWithFields.IsTag(field, TextWithFields.TagObject) && !TextWithFields.IsTag(field, TextWithFields.TagCurve));
        Assert.Equal(("&object=", "12"), (TextWithFields.TagAndData(ref field), field));
        Assert.Null(TextWithFields.TagAndData(ref field));
    }

    [Fact]
    public void Lines_become_a_tree_and_find_their_objects()
    {
        var player = Play("");
        player.SourceCode = new()
        {
            Lines = [null, "a", "\t  b<&object=1>", "  c <&object=0>d<&object=7>", "\t\t", "<#fold=1>\t\te<&object=x>", "<&object=2>", "<&object=0>\tf"],
            Objects = { patches = ["1\u263ABody/Head", "", "\u26650"], objects = [Eye] },
        };
        player.SourceCode.Lines = [.. player.SourceCode.Lines.Select(l => l is null ? null : Marked(l))];
        var root = new ScenarioEntry();
        player.ParseSourceCode(root);
        Assert.Equal(
            $"""
            {"\t\t\t"}a
            SceneObject#{player.Owner.GetHashCode()}{"\t"}Root/{"\t"}Player{"\t\t"}b
            SceneObject#{Head.GetHashCode()}{"\t"}Root/Body/{"\t"}Head{"\t\t"}c d
            {"\t\t\t\t"}e
            SceneObject#{Eye.GetHashCode()}{"\t"}Root/Body/Head/{"\t"}Eye{"\t"}
            SceneObject#{Head.GetHashCode()}{"\t"}Root/Body/{"\t"}Head{"\t\t"}f
            """, root.ToText(ignoreLevel0: true));
        Assert.Equal((1, 5), (root.Subentries[0].Line, root.Subentries[0].Subentries[^1].Line));
    }

    [Fact]
    public void Paths_lead_from_one_object_to_another_and_back()
    {
        foreach (var (from, to, path) in new[] { (Body, Eye, "0\u263AHead/Eye"), (Tail, Head, "1\u263AHead"), (Eye, Tail, "2\u263ATail"), (Eye, Eye, "") })
        {
            Assert.Equal(path, ScenePathExtensions.GeneratePath(to, from));
            Assert.Equal(to, ScenePathExtensions.RestorePath(from, path));
        }

        Assert.Equal(Tail, ScenePathExtensions.RestorePath(Eye, "9\u263ATail"));
        Assert.Null(ScenePathExtensions.RestorePath(Eye, "Nobody"));
    }

    [Fact]
    public void A_scene_file_can_hold_a_tree_and_a_script_with_assets()
    {
        TypeTable.Register(typeof(ScenarioPlayer).Assembly);
        Asset("animations/Rise.json", """{ "length": 1, "objects": {} }""");
        Asset("settings/Tale.json", $$"""
            { "type": "TextWithFieldsAsset", "Lines": ["print text{{TextWithFields.MakeMeta("&object=0")}}"],
              "Objects": { "patches": ["{{SerializableObjectArray.AssetMarkChar}}0"], "objects": [{ "AnimationClip": "Rise" }] } }
            """);
        Asset("scenes/Stage.json", """
            [{ "name": "Tree", "ScenarioPlayer": { "Script": [] }, "children": [{ "name": "Cat", "Camera": {} }],
               "Scenario": { "RootEntry": { "Subentries": [
                 { "ValueData": "print", "ObjectData": "Cat" }, { "ValueData": "print", "ObjectData": { "Camera": "Cat" } },
                 { "ValueData": "print", "ObjectData": { "AnimationClip": "Rise" } } ] } } },
             { "name": "Text", "ScenarioPlayer": { "SourceCode": "Tale" } }]
            """);
        Load("Stage");
        Frames(2);
        Assert.Equal(" Tree/Cat  Tree/Cat (Camera)  Rise (AnimationClip) text Rise (AnimationClip)", Output);

        Asset("scenes/Wrong.json", """[{ "name": "Tree", "Scenario": { "RootEntry": { "ObjectData": { "Animation": "Rise" } } } }]""");
        Assert.Contains("there is no type 'Animation'", Assert.Throws<ContentException>(() => Load("Wrong")).Message);
    }

    [Fact]
    public void Others_can_ask_which_objects_a_command_has()
    {
        var player = Play("wait 1\nanim Show <../Body>\n<../Body/Head>\n<../Body>\nanim Hide <../Body/Tail>\nwait 2 <../Body/Head/Eye>");
        Assert.Equal([Body, Head, Tail], ScenarioExtensions.GetAllObjectsForCommand<SceneObject>(player, "anim"));
    }

    [Fact]
    public void Some_commands_own_the_lines_below_them() =>
        Assert.Equal(["nested 3", "clone"], new[] { "nested 3", "anim Show", "clone", "nestedly", "" }.Where(ScenarioStages.IsStageFoldout));

    private static string Marked(string text) => text.Replace('<', TextWithFields.MetaStart).Replace('>', TextWithFields.MetaEnd);
}
