using SkiaSharp;

namespace Pexil.Engine;

/// <summary>What a picture shows: read from an SVG file, or prepared when the game was built.</summary>
internal interface IDrawing
{
    /// <summary>The viewBox.</summary>
    SKRect Frame { get; }

    /// <summary>How many of the screen's pixels are enough for it, along each side.</summary>
    float Detail { get; }

    SKPicture ReadWhole();

    /// <summary>The groups with an id, in drawing order: those behind come first.</summary>
    IReadOnlyList<PicturePart> ReadParts();
}
