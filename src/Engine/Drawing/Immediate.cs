using SkiaSharp;

namespace Pexil.Engine;

/// <summary>
/// Draws at once: into <see cref="RenderTexture.Active"/>, or over the picture after its cameras, when called at the
/// end of a frame. Places are pixels from the lower left, unless another area is given that fills the target.
/// </summary>
public static class Immediate
{
    private static readonly Look Look = new();
    private static SKPictureRecorder? recorder;
    private static SKPicture? overlay;

    static Immediate() => Statics.Begin(Begin);

    public static void Clear(Color color)
    {
        Color32 c = color;
        Canvas.DrawColor(new(c.R, c.G, c.B, c.A), SKBlendMode.Src);
    }

    /// <summary>One part of a mesh, placed by a matrix.</summary>
    public static void Mesh(Mesh mesh, int part, in Matrix place, Material material, Rect? area = null)
    {
        var brush = Open(area);
        Look.Set(material, null, Color.White);
        Look.Mesh(brush, mesh, part, place);
        brush.Canvas.Restore();
    }

    /// <summary>A rectangle with the material's texture.</summary>
    public static void Quad(Rect to, Material material, Rect? area = null)
    {
        var brush = Open(area);
        Look.Set(material, null, Color.White);
        Look.Quad(brush, to, null, Matrix.Identity);
        brush.Canvas.Restore();
    }

    /// <summary>A line between two points of the world as a camera sees them, for showing where things are.</summary>
    public static void Line(Camera camera, Vector3 from, Vector3 to, Color color, float pixels = 2)
    {
        Vector3 a = camera.ToScreen(from), b = camera.ToScreen(to);
        var brush = Open(null);
        brush.Enter(Matrix.Identity);
        Look.Set(null, null, color);
        var paint = Look.Flat(Color.White);
        paint.StrokeWidth = pixels;
        brush.Canvas.DrawLine(a.X, -a.Y, b.X, -b.Y, paint);
        paint.StrokeWidth = 0;
        brush.Canvas.Restore();
    }

    /// <summary>A new picture begins: what was drawn over the last one is gone.</summary>
    internal static void Begin()
    {
        (WasOverPicture, IsOverPicture) = (IsOverPicture, false);
        recorder?.Dispose();
        overlay?.Dispose();
        recorder = null;
        overlay = null;
    }

    /// <summary>Draws on a canvas what was drawn over the last picture while there was no window.</summary>
    internal static void Repeat(SKCanvas canvas)
    {
        if (recorder is not null)
        {
            overlay = recorder.EndRecording();
            recorder.Dispose();
            recorder = null;
        }

        if (overlay is not null) canvas.DrawPicture(overlay);
    }

    /// <summary>Something was drawn over what the cameras see, in this frame or in the last one.</summary>
    internal static bool IsOverPicture { get; private set; }
    internal static bool WasOverPicture { get; private set; }

    /// <summary>The screen's canvas, to be drawn on by hand.</summary>
    internal static SKCanvas? OverPicture()
    {
        IsOverPicture |= Screen.Canvas is not null;
        return Screen.Canvas;
    }

    internal static SKCanvas Canvas
    {
        get
        {
            if (RenderTexture.Active is { } target) return target.Open();
            if (OverPicture() is { } screen) return screen;
            // Without a window the strokes are kept for whoever asks for the picture later.
            if (recorder is not null) return recorder.RecordingCanvas;
            recorder = new();
            return recorder.BeginRecording(new(0, 0, Screen.Width, Screen.Height));
        }
    }

    private static Brush Open(Rect? area)
    {
        var canvas = Canvas;
        canvas.Save();
        var (width, height) = RenderTexture.Active is { } t ? (t.Width, t.Height) : (Screen.Width, Screen.Height);
        return new(canvas, new View(area ?? new(0, 0, width, height), width, height), canvas.TotalMatrix);
    }
}
