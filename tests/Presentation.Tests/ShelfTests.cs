namespace Pexil.Presentation.Tests;

/// <summary>A small scene that shows the tools for clips, followers and packed meshes at work; its files lie in the folder Shelf.</summary>
public sealed class ShelfTests : GameTest
{
    public ShelfTests()
    {
        TypeTable.Register(typeof(BytesLinkContainer).Assembly);
        var shelf = Path.Combine(AppContext.BaseDirectory, "Shelf");
        foreach (var file in Directory.EnumerateFiles(shelf, "*", SearchOption.AllDirectories)) Asset(Path.GetRelativePath(shelf, file), File.ReadAllBytes(file));
        Asset("data/boat.bytes", new PackedShape()
            .Part([new(-200, 0), new(200, 0), new(140, -100), new(-140, -100)], [0, 1, 2, 0, 2, 3])
            .Part([new(-6, 0), new(-6, 260), new(6, 260), new(6, 0)], [0, 1, 2, 0, 2, 3]).Bytes);
    }

    [Fact]
    public void A_boat_sails_twice_and_others_follow_it()
    {
        Load("Shelf");
        SceneObject boat = Search.Named("Boat")!, lamp = Search.Named("Lamp")!, flag = Search.Named("Flag")!, gull = Search.Named("Gull")!, buoy = Search.Named("Buoy")!;
        var player = boat.GetBelow<ClipPlayer>()!;
        var passes = 0;
        player.Stopped += _ => passes++;

        Seconds(0.4);
        Assert.Equal((false, 0, "lamp"), (player.IsPlaying, boat.Transform.LocalPosition.X, Shown()));
        Seconds(0.5);
        KeepPicture("shelf-1");
        // Its place and size came with the clip's first call.
        Assert.Equal((new(-250, -40, 0), new(0.8f, 0.8f, 1), "lamp"), (boat.Transform.LocalPosition, boat.Transform.LocalScale, Shown()));
        Seconds(0.35);
        KeepPicture("shelf-2");
        var sailed = player.Transform.LocalPosition.X;
        Assert.InRange(sailed, 250, 350);
        Assert.Equal("lamp-on", Shown());
        Assert.Equal(1 - sailed / 400, flag.Need<Renderer>().Values!.GetColor("_Color").A, 0.02f);
        Assert.Equal(-330 + sailed / 2, gull.Transform.LocalPosition.X, 1f);
        Assert.Equal(0, Vector3.Distance(player.Transform.ToWorld(new(-520, -60, -5)), buoy.Transform.Position), 1f);
        Seconds(3);
        Assert.Equal((2, false), (passes, player.IsPlaying));

        string? Shown() => (lamp.Need<Renderer>().Material.MainTexture ?? lamp.Need<PictureRenderer>().Picture)?.Name;
    }
}
