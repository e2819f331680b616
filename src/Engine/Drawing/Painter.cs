using SkiaSharp;

namespace Pexil.Engine;

/// <summary>
/// Lets all cameras draw what they see by the painter's algorithm: far things first, and of equally far ones the later in the tree on top.
/// </summary>
public static class Painter
{
    // Frames after which the whole picture is drawn anew, so that images in use are never taken for unused ones.
    private const int Renewal = 60;

    private static readonly List<Renderer> Renderers = [];
    private static readonly Changes Changes = new();
    private static int treeVersion, lastCameraHash;

    static Painter() => Statics.Begin(() =>
    {
        Renderers.Clear();
        treeVersion = -1;
    });

    /// <summary>What is seen where no camera draws: whatever the main one has behind everything.</summary>
    public static Color Beside => Camera.Main?.Background ?? Color.Black;

    internal static void Add(Renderer renderer) => Renderers.Add(renderer);

    internal static void Remove(Renderer renderer) => Renderers.Remove(renderer);

    /// <summary>Draws the picture of this moment; the canvas's origin is the picture's upper left corner.</summary>
    public static void Draw(SKCanvas canvas)
    {
        // Not by foreach: a camera may change the list while it draws.
        var cameras = Camera.All;
        for (var i = 0; i < cameras.Count; i++)
            if (cameras[i].Target is null) Draw(cameras[i], canvas);
        DrawnAhead.MarkUpToDate();
        Immediate.Repeat(canvas);
    }

    internal static void DrawFrame()
    {
        Immediate.Begin();
        var cameras = Camera.All;
        for (var i = 0; i < cameras.Count; i++)
            if (cameras[i].Target is { } target) Draw(cameras[i], target.Open());
        if (Screen.Canvas is { } canvas) DrawChanges(canvas);
        DrawnImages.Sweep();
    }

    internal static void DrawOne(Camera camera)
    {
        if ((camera.Target?.Open() ?? Immediate.OverPicture()) is { } canvas) Draw(camera, canvas);
    }

    /// <summary>Draws only where something is no longer as it was, if the canvas still shows the last picture.</summary>
    private static void DrawChanges(SKCanvas canvas)
    {
        Changes.Clear();
        NumberTree();
        var cameras = Camera.All;
        var cameraHash = cameras.Count;
        for (var i = 0; i < cameras.Count; i++)
        {
            if (cameras[i].Target is not null) continue;
            cameraHash = HashCode.Combine(cameraHash, cameras[i]);
            cameras[i].Sight.Update(Renderers, Changes);
        }

        var picture = new SKRectI(0, 0, Screen.Width, Screen.Height);
        if (!Screen.KeepsPicture || cameraHash != lastCameraHash || Immediate.WasOverPicture || Clock.FrameNumber % Renewal == 0) Changes.Add(picture);
        lastCameraHash = cameraHash;
        var areas = Changes.Take();
        Screen.Changes = areas;
        Color32 beside = Beside;
        foreach (var area in areas)
        {
            var saved = canvas.Save();
            canvas.ClipRect(area);
            canvas.Clear(new SKColor(beside.R, beside.G, beside.B));
            for (var i = 0; i < cameras.Count; i++)
                if (cameras[i].Target is null) Draw(cameras[i].Sight, cameras[i], canvas, area);
            canvas.RestoreToCount(saved);
        }

        DrawnAhead.MarkUpToDate();
    }

    private static void Draw(Camera camera, SKCanvas canvas)
    {
        // Not the camera's own sight, which knows what its last frame showed: a picture that is asked for in between must not change that.
        var sight = new Sight(camera);
        NumberTree();
        sight.Update(Renderers);
        Draw(sight, camera, canvas, new(0, 0, int.MaxValue, int.MaxValue));
    }

    private static void Draw(Sight sight, Camera camera, SKCanvas canvas, in SKRectI area)
    {
        var viewport = camera.PixelRect;
        if (viewport.Width < 1 || viewport.Height < 1 || camera.HalfHeight <= 0) return;
        var height = camera.Target?.Height ?? Screen.Height;
        var saved = canvas.Save();
        canvas.ClipRect(new(viewport.XMin, height - viewport.YMax, viewport.XMax, height - viewport.YMin));
        if (camera.Clear is CameraClear.Skybox or CameraClear.Colour)
        {
            Color32 c = camera.Background;
            canvas.DrawColor(new(c.R, c.G, c.B, c.A), SKBlendMode.Src);
        }

        var canvasMatrix = canvas.TotalMatrix;
        if (DrawnAhead.IsDue)
        {
            using var nowhere = new SKNoDrawCanvas((int)viewport.Width, (int)viewport.Height);
            DrawnAhead.Begin();
            Draw(sight, new(nowhere, sight.View, canvasMatrix, camera.IsAtRest), area, reports: false);
            DrawnAhead.End();
        }

        Draw(sight, new(canvas, sight.View, canvasMatrix, camera.IsAtRest), area, reports: true);
        canvas.RestoreToCount(saved);
    }

    private static void Draw(Sight sight, in Brush brush, in SKRectI area, bool reports)
    {
        foreach (ref readonly var thing in sight.Things)
        {
            if (!thing.Area.IntersectsWith(area)) continue;
            try
            {
                if (thing.Crop is { } crop) brush.DrawWithin(crop, thing.Renderer);
                else thing.Renderer.Draw(brush);
            }
            catch (Exception e)
            {
                if (reports) Report.Exception(e, thing.Renderer);
            }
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
}
