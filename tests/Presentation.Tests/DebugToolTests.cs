namespace Pexil.Presentation.Tests;

public sealed class DebugToolTests : GameTest
{
    private static SceneObject Tree(string path, Transform? parent = null)
    {
        foreach (var name in path.Split('/')) parent = (parent?.Owner.Find(name) ?? new SceneObject(name, parent)).Transform;
        return parent!.Owner;
    }

    [Fact]
    public void What_hangs_in_one_model_is_copied_into_the_others()
    {
        SceneObject example = Tree("Bear"), other = Tree("Wolf"), bare = Tree("Stone");
        var hat = Tree("Body/Head/Hat", example.Transform);
        hat.Transform.LocalPosition = new(1, 2, 3);
        hat.Transform.LocalScale = new(2);
        Tree("Body/Head", other.Transform).Transform.LocalDegrees = new(0, 0, 90);
        var skin = hat.Add<SkinnedMeshRenderer>();
        skin.Bones = [Tree("Body/Head", example.Transform).Transform, Tree("Body", example.Transform).Transform, Tree("Body/Ear", example.Transform).Transform];
        var tool = new SceneObject("Tool").Add<CopyObjectsInHierarhyTools>();
        (tool.example, tool.objects, tool.targets) = (example, [hat, Tree("Tail", example.Transform)], [other, bare]);
        Assert.Equal(["Head", "Body"], tool.GetPath(hat));
        tool.CopyMany();

        var copy = other.Find("Body/Head/Hat")!;
        Assert.Equal((hat.Transform.LocalPosition, hat.Transform.LocalScale), (copy.Transform.LocalPosition, copy.Transform.LocalScale));
        Assert.Equal(0, Maths.AngleBetween(hat.Transform.Rotation, copy.Transform.Rotation), 0.1f);
        // The wolf has no such ear, and its hat does not follow the bear's.
        Assert.Equal([other.Find("Body/Head")!.Transform, other.Find("Body")!.Transform, copy.Transform], copy.Need<SkinnedMeshRenderer>().Bones);
        Assert.NotNull(other.Find("Tail"));
        Assert.Equal(["Tail"], bare.Transform.Children.Select(c => c.Name));
    }

    [Fact]
    public void Names_change_in_a_whole_tree()
    {
        var arm = Tree("Arm");
        Tree("Hand", arm.Transform);
        var tool = arm.Add<SceneObject_Rename>();
        tool.to = "L_";
        tool.rename();
        Assert.Equal("L_Arm/L_Hand", arm.Transform.Children[0].Path);
        (tool.from, tool.to) = ("L_", "R_");
        tool.rename();
        Assert.Equal("R_Arm/R_Hand", arm.Transform.Children[0].Path);
    }

    [Fact]
    public void A_mesh_shows_what_it_is_made_of()
    {
        AddCamera().HalfHeight = 360;
        var o = new SceneObject("Mesh") { Transform = { LocalPosition = new(0, 0, 5) } };
        var mesh = o.Add<MeshFilter>().Mesh = new() { Vertices = [default, new(-100, -50, 0), new(-100, 50, 0), new(100, 50, 0), new(100, -50, 0)], Triangles = [1, 2, 3, 1, 3, 4] };
        var tool = o.Add<Mesh_Debugger>();
        tool.RadianGradient();
        Assert.Equal([new(255, 0, 0), new(0, 0, 255), new(0, 0, 255), new(0, 0, 255), new(0, 0, 255)], mesh.Colors);
        tool.LineGradient();
        Assert.Equal((new(255, 0, 0), new(0, 0, 255)), (mesh.Colors[1], mesh.Colors[3]));

        Frames();
        tool.StartRazbor();
        Assert.Equal((5, 6, 5), (tool.vert.Length, tool.tria.Length, tool.colors.Length));
        Assert.Equal(0, Reds());
        (tool.HighlightIndex, tool.debugSize) = (3, 20);
        Frames();
        var one = Reds();
        tool.debugAll = true;
        Frames();
        Assert.True(one > 50 && Reds() > one * 4);
        tool.IsEnabled = false;
        Frames();
        Assert.Equal(0, Reds());

        static int Reds()
        {
            using var picture = Picture();
            return picture.Pixels.Count(p => p is { Red: > 200, Green: < 100 });
        }
    }

    [Fact]
    public void Bones_are_mirrored_there_and_back()
    {
        var skin = Tree("Skin").Add<SkinnedMeshRenderer>();
        skin.Mesh = new() { BindPoses = [Matrix.Pose(new(1, 2, 3), Maths.Turn(new(0, 0, 90)), new(2))] };
        var (poses, mirror) = (skin.Mesh.BindPoses, skin.Owner.Add<Mesh_Debugger>());
        mirror.debM();
        Assert.Equal(-poses[0].M10, skin.Mesh.BindPoses[0].M10);
        mirror.debM();
        Assert.Equal(poses, skin.Mesh.BindPoses);
    }
}
