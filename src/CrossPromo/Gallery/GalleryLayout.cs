namespace Pexil.CrossPromo;

/// <summary>
/// Where everything in the gallery lies, in pixels from the picture's lower left corner.
/// Margins are parts of a rectangle: X left, Y bottom, Width right, Height top.
/// </summary>
public readonly record struct GalleryLayout(Rect Camera, Rect CloseButton, Rect Icons, Rect LeftArrow, Rect RightArrow, Rect Banner, Rect AdAlert)
{
    /// <param name="camera">The camera's pixels.</param>
    /// <param name="safe">Those that no frame or notch of the device covers.</param>
    /// <param name="hasStrip">Several apps are shown: there are icons and arrows.</param>
    /// <param name="adAlertSize">The picture's own size, for its proportions.</param>
    public static GalleryLayout Of(BannerGalleryOptions options, Rect camera, Rect safe, bool hasStrip, Vector2 adAlertSize)
    {
        float width = camera.Width, height = camera.Height, side = Math.Min(width, height), aspect = width / height;
        float left = Math.Max(camera.XMin, safe.XMin) - camera.X, right = Math.Min(camera.XMax, safe.XMax) - camera.X;
        float bottom = Math.Max(camera.YMin, safe.YMin) - camera.Y, top = Math.Min(camera.YMax, safe.YMax) - camera.Y;
        camera = new(0, 0, width, height);

        var inset = options.PortraitOffsetCurve.At(aspect) * height;
        var strip = SnapIconsHeight(hasStrip && options.UseIcons ? side * options.IconsScaleCurve.At(aspect) : 0, width);
        var arrow = hasStrip && options.UseScrollArrows ? side * options.ArrowsScaleCurve.At(aspect) : 0;
        var close = side * options.CloseButtonScaleCurve.At(aspect);

        var closeButton = new Rect(0, Math.Min(height - close, height - inset), close, close);
        var icons = new Rect(0, Math.Max(bottom, inset - strip), width, strip);
        var reserve = Math.Max(height - closeButton.YMin, icons.YMax);
        var leftArrow = new Rect(left, reserve, arrow, height - 2 * reserve);
        var rightArrow = leftArrow with { X = right - arrow };

        var banner = new Rect(leftArrow.XMax, icons.YMax, rightArrow.XMin - leftArrow.XMax, Math.Min(top - icons.YMax, options.MaxBannerHeight * height));
        banner.Y += Math.Max(height / 2 - banner.Center.Y, 0);
        var alert = side * options.AdAlertScaleCurve.At(aspect);
        return new(camera, closeButton, icons, leftArrow, rightArrow, banner, new(0, 0, alert, adAlertSize.X > 0 ? alert * adAlertSize.Y / adAlertSize.X : 0));
    }

    public static Rect ApplyMargins(Rect area, Rect margins) => new(
        area.X + margins.X * area.Width, area.Y + margins.Y * area.Height,
        area.Width * (1 - margins.X - margins.Width), area.Height * (1 - margins.Y - margins.Height));

    /// <summary>The margins that make one rectangle into another.</summary>
    public static Rect GetMargins(Rect area, Rect target) => new(
        (target.XMin - area.XMin) / area.Width, (target.YMin - area.YMin) / area.Height,
        (area.XMax - target.XMax) / area.Width, (area.YMax - target.YMax) / area.Height);

    public static Rect ScaleRect(Rect area, float scale) => Rect.Around(area.Center, area.Size * scale);

    /// <summary>The nearest height at which an even number of square icons fills the width.</summary>
    public static float SnapIconsHeight(float height, float width) =>
        height <= float.Epsilon ? height : width / (2 * Math.Max(MathF.Round(width / (2 * height)), 1));

    /// <summary>Of the places at which an endless row repeats a thing, the one nearest to a centre.</summary>
    public static Rect PlaceClosestForInfiniteScroll(Rect area, float period, float center)
    {
        var distance = area.Center.X - center;
        return MathF.Abs(distance) < period / 2 + 0.5f ? area : area with { X = area.X - period * MathF.Round(distance / period) };
    }
}
