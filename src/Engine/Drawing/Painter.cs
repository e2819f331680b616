using System.Runtime.InteropServices;
using SkiaSharp;

namespace Pexil.Engine;

/// <summary>Lets all cameras draw what they see: far things first, and of equally far ones the later in the tree on top.</summary>
public static class Painter
{
    // Things exactly at the near distance are drawn.
    private const float Tolerance = 0.01f;

    private static readonly List<Renderer> Renderers = [];
    private static readonly List<Item> Seen = [];
    private static int treeVersion = -1;

    static Painter() => Statics.OnReset(() =>
    {
        Renderers.Clear();
        Seen.Clear();
        treeVersion = -1;
    });

    internal static void Add(Renderer renderer) => Renderers.Add(renderer);

    internal static void Remove(Renderer renderer) => Renderers.Remove(renderer);

    /// <summary>Draws the picture of this moment; the canvas's origin is the picture's upper left corner.</summary>
    public static void Draw(SKCanvas canvas)
    {
        // Not by foreach: a camera may change the list while it draws.
        var cameras = Camera.All;
        for (var i = 0; i < cameras.Count; i++)
            if (cameras[i].Target is null) Draw(cameras[i], canvas);
        DrawnAhead.Rest();
        Immediate.Repeat(canvas);
    }

    internal static void DrawFrame()
    {
        Immediate.Begin();
        var cameras = Camera.All;
        for (var i = 0; i < cameras.Count; i++)
            if (cameras[i].Target is { } target) Draw(cameras[i], target.Open());
        if (Screen.Canvas is { } canvas) Draw(canvas);
        DrawnImages.Sweep();
    }

    internal static void DrawOne(Camera camera)
    {
        if ((camera.Target?.Open() ?? Screen.Canvas) is { } canvas) Draw(camera, canvas);
    }

    private static void Draw(Camera camera, SKCanvas canvas)
    {
        var area = camera.PixelRect;
        if (area.Width < 1 || area.Height < 1 || camera.HalfHeight <= 0) return;
        var height = camera.Target?.Height ?? Screen.Height;
        var saved = canvas.Save();
        canvas.ClipRect(new(area.XMin, height - area.YMax, area.XMax, height - area.YMin));
        if (camera.Clear is CameraClear.Skybox or CameraClear.Colour)
        {
            Color32 c = camera.Background;
            canvas.DrawColor(new(c.R, c.G, c.B, c.A), SKBlendMode.Src);
        }

        Collect(camera);
        var view = new View(camera);
        var ground = canvas.TotalMatrix;
        if (DrawnAhead.IsDue)
        {
            using var nowhere = new SKNoDrawCanvas((int)area.Width, (int)area.Height);
            DrawnAhead.Begin();
            DrawSeen(new(nowhere, view, ground), reports: false);
            DrawnAhead.End();
        }

        DrawSeen(new(canvas, view, ground, camera.IsAtRest()), reports: true);
        canvas.RestoreToCount(saved);
    }

    private static void DrawSeen(in Brush brush, bool reports)
    {
        foreach (ref readonly var item in CollectionsMarshal.AsSpan(Seen))
        {
            try
            {
                item.Renderer.Draw(brush);
            }
            catch (Exception e)
            {
                if (reports) Report.Exception(e, item.Renderer);
            }
        }
    }

    /// <summary>What a camera sees, in drawing order.</summary>
    private static void Collect(Camera camera)
    {
        NumberTree();
        Seen.Clear();
        var view = new View(camera);
        var half = new Vector2(camera.HalfHeight * camera.Aspect, camera.HalfHeight);
        for (var i = 0; i < Renderers.Count; i++)
        {
            var renderer = Renderers[i];
            var owner = renderer.Owner;
            if ((camera.Mask >> owner.Layer & 1) == 0 || !renderer.IsRunning) continue;
            if (owner.HearsDrawing) owner.TellDrawing(camera);
            var far = Vector3.Dot(view.Forward, renderer.Transform.Position - view.Eye);
            if (far < camera.Near - Tolerance || far > camera.Far + Tolerance) continue;
            var bounds = renderer.Bounds;
            var middle = bounds.Center - view.Eye;
            // The sum of all sides is more than the box takes in any direction.
            var reach = (bounds.Size.X + bounds.Size.Y + bounds.Size.Z) / 2;
            if (MathF.Abs(Vector3.Dot(view.Right, middle)) > half.X + reach || MathF.Abs(Vector3.Dot(view.Up, middle)) > half.Y + reach) continue;
            Seen.Add(new(renderer, far, owner.TreeNumber, i));
        }

        var items = CollectionsMarshal.AsSpan(Seen);
        for (var i = 1; i < items.Length; i++)
        {
            if (Item.Compare(items[i - 1], items[i]) <= 0) continue;
            items.Sort(Item.Compare);
            break;
        }
    }

    /// <summary>Gives every object its number in tree order, when the tree has changed.</summary>
    internal static void NumberTree()
    {
        if (treeVersion == Stage.TreeVersion) return;
        treeVersion = Stage.TreeVersion;
        var number = 0;
        for (var i = 0; i < Scenes.All.Count; i++) Number(Scenes.All[i].Roots, ref number);
        Number(Scenes.Survivors.Roots, ref number);
    }

    private static void Number(IReadOnlyList<SceneObject> objects, ref int number)
    {
        for (var i = 0; i < objects.Count; i++)
        {
            objects[i].TreeNumber = number++;
            Number(objects[i].Transform.Children, ref number);
        }
    }

    private readonly record struct Item(Renderer Renderer, float Far, int Tree, int Index)
    {
        public static readonly Comparison<Item> Compare = static (a, b) =>
        {
            var order = b.Far.CompareTo(a.Far);
            if (order == 0) order = a.Tree.CompareTo(b.Tree);
            return order != 0 ? order : a.Index.CompareTo(b.Index);
        };
    }
}
