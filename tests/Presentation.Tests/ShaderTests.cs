using System.Globalization;

namespace Pexil.Presentation.Tests;

public sealed class ShaderTests : GameTest
{
    private const string Family = "Blend: Alpha";

    public ShaderTests() => TypeTable.Register(typeof(ShaderInfo).Assembly);

    private static Property Made(PropertyContext context, string? value, string? meta, string name = "_Mode") =>
        Property.From(new() { Name = name, Value = value, Meta = meta, Context = context });

    // Names of the shader family ---------------------------------------------------------------------------------------

    [Theory]
    [InlineData("VemoUber/RGBA/T/Blend: Alpha", Family, false, false, false)]
    [InlineData("VemoUber/RGB+A/TVC/Blend: Alpha", Family, true, true, true)]
    [InlineData("VemoUber/RGBA/TV/Blend/Add: 2", "Blend/Add: 2", false, false, true)]
    [InlineData("VemoUber/RGBA/TC/x", "x", false, true, false)]
    [InlineData("VemoUber/RGBA/T/")]
    [InlineData("VemoUber/RGBA/TC")]
    [InlineData("VemoUber/RGB")]
    [InlineData("VemoUber/RGBA/TCV/x")]
    [InlineData("VemoUber/A/T/x")]
    [InlineData("Sprites/Default")]
    [InlineData(null)]
    public void A_name_tells_the_choices(string? name, string? family = null, bool alpha = false, bool constant = false, bool vertex = false)
    {
        UberShaderInfo info = name;
        Assert.Equal(family is not null, info);
        if (!info) return;
        Assert.Equal(new(family, alpha, constant, vertex), info);
        Assert.Equal(name, info);
    }

    [Fact]
    public void Materials_move_within_the_family()
    {
        Assets.Root = RealAssets.Root;
        Assert.Equal([Family], UberShader.Names);
        var material = new Material("Sprites/Default") { Color = new(1, 0, 0) };
        UberShader.UseVertexColor(material, true);
        Is("Sprites/Default");
        UberShader.Set(material, Family);
        Is("VemoUber/RGBA/TC/Blend: Alpha");
        Assert.Equal(new(1, 0, 0), material.Color);
        UberShader.Set(material, Family, true, true, true);
        Is("VemoUber/RGBA/TC/Blend: Alpha");
        UberShader.UseVertexColor(material, true);
        UberShader.UseConstantColor(material, false);
        UberShader.UseSeparateAlpha(material, true);
        Is("VemoUber/RGB+A/TV/Blend: Alpha");
        // A family that nobody has made.
        UberShader.Set(material, "Blend: Nothing");
        Is("VemoUber/RGB+A/TV/Blend: Alpha");

        void Is(string shader) => Assert.Equal(shader, material.Shader.Name);
    }

    [Fact]
    public void Ways_to_grey_come_back_from_their_weights()
    {
        foreach (var mode in Enum.GetValues<GrayscaleMode>()) Assert.Equal(mode, UberShader.Vector4ToGrayscaleMode(UberShader.GrayscaleModeToVector4(mode)));
        Assert.Equal(default, UberShader.GrayscaleModeToVector4((GrayscaleMode)9));
    }

    [Fact]
    public void A_point_light_is_told_to_all_shaders()
    {
        var light = new SceneObject("Lamp") { Transform = { LocalPosition = new(1, 2, 3) } }.Add<Light>();
        (light.Range, light.Intensity, light.Color) = (2, 0.5f, new(1, 0.5f, 0));
        light.Owner.Add<VemoUberLight>();
        Frames();
        Assert.Equal((new(1, 2, 3, 0.25f), new(1, 0.5f, 0, 0.5f)), (Shader.Globals.GetVector("_LightPosSize"), Shader.Globals.GetVector("_LightColor")));
        (light.Kind, light.Range) = (LightKind.Spot, 9);
        Frames();
        Assert.Equal(0.25f, Shader.Globals.GetVector("_LightPosSize").W);
    }

    // What files tell of shaders ---------------------------------------------------------------------------------------

    [Fact]
    public void The_files_name_only_what_the_shaders_have()
    {
        Assets.Root = RealAssets.Root;
        Assert.Equal(15, ShaderInfo.Count);
        foreach (var info in ShaderInfo.All())
        {
            var material = new Material(info.Shader!);
            Assert.All(info, property => Assert.True(material.HasProperty(property.Name), $"{info.ShaderName}: {property.Name}"));
            foreach (var color in info.OfType<ColorProperty>()) Assert.Equal(color.Get(material), color.Value);
            foreach (var number in info.OfType<FloatProperty>()) Assert.Equal(number.Get(material), number.Value);
        }
    }

    [Fact]
    public void Materials_know_their_switches_and_choices_by_name()
    {
        Asset("settings/ShaderInfos/Plain.json", """
            { "type": "ShaderInfo", "shaderName": "Sprites/Default", "propertyInfos": [
              { "Name": "_Outline", "Value": "1", "Context": "Toggle" },
              { "Name": "_Mode", "Value": "0", "Meta": "Add,Mul", "Context": "KeywordEnum" },
              { "Name": "_Twice", "Value": "1", "Context": "Int" },
              { "Name": "_Twice", "Value": "2", "Context": "Float" } ] }
            """);
        Asset("settings/ShaderInfos/Unknown.json", """{ "type": "ShaderInfo", "shaderName": "Nobody/Has" }""");
        ShaderInfo info = Assert.Single(ShaderInfo.All());
        Assert.Equal((4, 2f), (info.Count(), ((FloatProperty)info["_Twice"]!).Value));

        var material = new Material("Sprites/Default");
        material.SetBool("_Outline", true);
        material.SetEnumName("_Mode", "Mul");
        Assert.True(material.GetBool("_Outline") && material.IsKeywordOn("_OUTLINE_ON") && material.IsKeywordOn("_MODE_MUL"));
        Assert.Equal((1, "Mul"), (material.GetEnum("_Mode"), material.GetEnumName("_Mode")));
        material.SetEnumName("_Mode", "Unknown");
        Assert.Equal((-1, null, false), (material.GetEnum("_Mode"), material.GetEnumName("_Mode"), material.IsKeywordOn("_MODE_MUL")));

        // Another kind, and another shader.
        material.SetEnum("_Outline", 0);
        Assert.Equal((true, -1), (material.GetBool("_Outline"), material.GetEnum("_Outline")));
        material.Shader = Shader.Find("SVG/Color")!;
        Assert.Equal((false, null), (material.GetBool("_Outline"), material.GetEnumName("_Mode")));
    }

    [Fact]
    public void Properties_read_their_texts()
    {
        // Here "i" has a capital of its own, and numbers have commas.
        CultureInfo.CurrentCulture = new("tr-TR");
        foreach (var (text, on) in ((string?, bool)[])[("1", true), ("0.001", false), ("0.5", true), ("true", false), (null, false)])
            Assert.Equal(on, ((BoolProperty)Made(PropertyContext.Toggle, text, null)).Value);
        Assert.Equal(("_SHINE_ON", "GLOW"), (((BoolProperty)Made(PropertyContext.Toggle, "", "", "_shine")).Keyword, ((BoolProperty)Made(PropertyContext.Toggle, "", "GLOW")).Keyword));

        Assert.Equal([new("Add", "_MODE_ADD", 0), new("Mix", "_MODE_MIX", 1)], ((EnumProperty)Made(PropertyContext.KeywordEnum, "0", "Add,Mix")).Items);
        Assert.Equal([new("Off", null, 0), new("On", null, 1)], ((EnumProperty)Made(PropertyContext.Enum, "1.9", "Off,0,On,1,Extra")).Items);
        var kinds = (EnumProperty)Made(PropertyContext.Enum, "2", typeof(LightKind).FullName);
        Assert.Equal((3, "Point", 1, null), (kinds.Items.Count, kinds.ValueName, kinds["Directional"], kinds[7]));
        Assert.All((string?[])[null, "", "Nobody.Has"], meta => Assert.Empty(((EnumProperty)Made(PropertyContext.Enum, "0", meta)).Items));

        var material = new Material("Sprites/Default");
        var range = (FloatProperty)Made(PropertyContext.Range, "7", "0,1");
        range.Set(material, 2);
        Assert.Equal((1, 0, 1, 1), (range.Get(material), range.Min, range.Max, range.Power));
        range.Reset(material);
        Assert.Equal(7, range.Get(material));
        var free = (FloatProperty)Made(PropertyContext.Float, "x", "Big");
        Assert.Equal((0, 99, "Big"), (free.Value, free.Clamp(99), free.Drawer));

        Assert.Equal(new(1, 2, 0, 1), ((VectorProperty)Made(PropertyContext.Vector, " 1 ,2", null)).Value);
        Assert.Equal(Color.Black, ((ColorProperty)Made(PropertyContext.Color, "", null)).Value);
        Assert.Equal("white", ((TextureProperty)Made((PropertyContext)40, "white", null)).Value);
        Assert.Equal((-1234, 5, 3), (BasicParser.ParseInt(" 1,234- ", 0), BasicParser.ParseInt("5.00", 0), BasicParser.ParseInt("5.5", 3)));
        Assert.Equal("1,0.5,0,1", BasicParser.PrintVector(new(1, 0.5f, 0, 1)));
    }

    // Texts in pieces --------------------------------------------------------------------------------------------------

    private static readonly BlockToken[] Blocks = [new("//", "", "", ""), new("/*", "*/", "", ""), new("\"", "\"", "\\\"", "\\\\"), new("'", null, null, null)];

    [Theory]
    [InlineData("a_1 2.5e-3\r\n", "Identifier:a_1|Whitespace: |Number:2.5e-3|Newline:\r\n")]
    [InlineData(".5.3 1.2.3 2e+ -1", "Number:.5.3|Number:1.2|Number:.3|Number:2e+|Symbol:-|Number:1", TokenType.Skippable)]
    [InlineData("été // a 'b'\nend", "Identifier:été|Identifier:end", TokenType.Skippable)]
    [InlineData("x // to the end\r\ny", "Comment:// to the end", TokenType.All & ~TokenType.Comment)]
    [InlineData("/* open", "Comment:/* open")]
    [InlineData("\"a \\\" b\" c", "String:\"a \\\" b\"|Identifier:c", TokenType.Skippable)]
    [InlineData("'open\n'b'", "String:'open|Newline:\n|String:'b'")]
    [InlineData("\n\n\n\r", "Newline:\n|Newline:\n|Newline:\n\r")]
    [InlineData("", "")]
    [InlineData(null, "")]
    public void A_text_is_cut_into_tokens(string? text, string tokens, TokenType skip = TokenType.None) =>
        Assert.Equal(tokens, string.Join("|", BasicParser.EnumerateTokens(text, 0, Blocks, skip).Select(t => $"{t.Type}:{t.Data}")));

    [Fact]
    public void Tokens_come_when_they_are_asked_for()
    {
        using var tokens = BasicParser.EnumerateTokens("skip 'One \\' 2", 4, Blocks, TokenType.Whitespace).GetEnumerator();
        var first = BasicParser.NextToken(tokens);
        Assert.Equal(("One \\", "'one \\'", TokenType.String), (first.Body, first.LowercaseData, first.Type));
        Assert.Equal("2", BasicParser.NextToken(tokens));
        Assert.Equal(default, BasicParser.NextToken(tokens));
        Assert.Null(default(Token).Data);
    }
}
