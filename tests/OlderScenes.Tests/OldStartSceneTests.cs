namespace Pexil.OlderScenes.Tests;

/// <summary>The older start screen as a scene file, with all that once belonged to it.</summary>
public class OldStartSceneTests : GamePlay
{
    private const string Scene = """
        [
          { "name": "Camera", "template": "Camera" },
          { "name": "Sky", "position": [0, 0, 900], "PictureRenderer": { "Picture": "scenes/common/sky" } },
          { "name": "Proxy", "OrunAppUIEventProxy": {} },
          {
            "name": "Pages", "position": [77, 0, 0],
            "HScrollProxyWidget": { "settings": {
              "itemWidth": 700, "_itemDistanceByAspect": { "Aspect16by9": 100, "Aspect4by3": 20 }, "_itemDistance": 50, "moving": { "type": "BackOut", "minTime": 0.3 },
              "tapObjects": { "tapLeft": ["/Left"], "tapCenter": ["Cat", "Dog"], "tapRight": ["/Right"] },
              "boundFrameData": { "toPanFrame": { "AspectOthers": [[0, 0, 0], [2600, 900, 0]] } } } },
            "children": [
              { "name": "Cat", "PictureRenderer": { "Picture": "characters/KOSHKA", "Size": [0, 620] }, "BoxCollider": {} },
              { "name": "Dog", "position": [-800, 0, 0], "PictureRenderer": { "Picture": "characters/SHCHENOK", "Size": [0, 620] }, "BoxCollider": {} },
              { "name": "Bear", "position": [-1600, 0, 0], "PictureRenderer": { "Picture": "characters/BEAR", "Size": [0, 620] }, "BoxCollider": {} } ]
          },
          { "name": "Left", "position": [-1150, 0, -50], "scale": [-1, 1, 1], "PictureRenderer": { "Picture": "scenes/common/button_right" }, "BoxCollider": {} },
          { "name": "Right", "position": [1150, 0, -50], "PictureRenderer": { "Picture": "scenes/common/button_right" }, "BoxCollider": {} },
          { "name": "Knob", "position": [0, 560, -50], "ClipPlayer": {}, "children": [
            { "name": "Picture", "PictureRenderer": { "Picture": "menus/button_cross", "Size": [200, 200] }, "ButtonPos": { "delta": 130, "deltaZ": 900, "baseCamSize": 768, "right": true } } ] },
          {
            "name": "Level", "position": [0, -560, -50], "LevelButton": { "Active": "Open", "Passive": "Closed", "ActiveText": "Open", "PassiveText": "Closed" },
            "children": [
              { "name": "Open", "active": false, "TextRenderer": { "FontSize": 160, "Color": "#5A2E2A" } },
              { "name": "Closed", "TextRenderer": { "FontSize": 160, "Color": "#9AA7B5" } } ]
          },
          {
            "name": "Words", "position": [0, 560, -50], "RM_SwitchLangOnObject": { "dontDestroy": true },
            "children": [ { "name": "en", "TextRenderer": { "Text": "Choose!", "FontSize": 140, "Color": "#5A2E2A" } }, { "name": "de", "TextRenderer": { "Text": "Wähle!", "FontSize": 140 } } ]
          }
        ]
        """;

    [Fact]
    public void A_child_scrolls_to_a_page_and_taps_it()
    {
        TakeAway("scenes/PexilLogo.json");
        Asset("scenes/OldStart.json", Scene);
        Launcher.Start("OldStart");
        Search.First<LevelButton>()!.SetLevel(3);
        Frames(20);
        var pages = Search.Named("Pages")!.Transform;
        var tapped = new List<string>();
        Messages.Subscribe(HScrollProxyWidget.TapMessage, (int item, int page) => tapped.Add($"{item} {page}"));
        Assert.Equal((0, 130f), (pages.LocalPosition.X, MathF.Round(Search.First<ButtonPos>()!.delta / 1.33f)));
        Tap("Right");
        Seconds(0.4);
        Assert.Equal(800, pages.LocalPosition.X);
        Tap("Pages/Dog");
        Assert.Equal(["1 1"], tapped);
        Assert.True(Config.AppState.instance!.lockWidgets);
    }

    [Fact]
    public void The_first_scene_opens_all_archives_and_later_ones_leave_them_alone()
    {
        SceneObject first = new("First"), second = new("Second");
        first.Add<ObjectsContainer>();
        Frames();
        second.Add<ObjectsContainer>();
        Frames();
        Assert.Equal((true, false), (first.IsLive(), second.IsLive()));
        Assert.Equal("KOSHKA", ContainerSingletone.instance.LoadObjectFromPack("koshka", AssetPackType.Characters)?.Name);
        Assert.Equal("K", ContainerSingletone.instance.LoadObjectFromPack("k", AssetPackType.Nothing)?.Name);
    }
}
