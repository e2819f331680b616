namespace Pexil.Game;

public static class InjectExtensions
{
    /// <summary>Gives an object its services, and returns it.</summary>
    public static T ToInjected<T>(this T o, Context container) where T : class
    {
        container.Fill(o);
        return o;
    }
}

public static class PictureRendererExtensions
{
    /// <summary>Shows a picture as large as the room allows.</summary>
    public static void ShowWithin(this PictureRenderer renderer, Vector2 room, Picture picture)
    {
        renderer.Picture = picture;
        renderer.Size = picture.Size * Math.Min(room.X / picture.Size.X, room.Y / picture.Size.Y);
    }
}

public static class RandomBool
{
    public static bool Get() => Chance.Whole(0, 1) == 1;
}

/// <summary>Other names for the framework's <see cref="TransformExtension.SetWorldX"/> and its neighbours.</summary>
public static class TransformSetPositionExtensions
{
    public static void SetXPosition(this Transform t, float x) => t.SetWorldX(x);
    public static void SetYPosition(this Transform t, float y) => t.SetWorldY(y);
    public static void SetZPosition(this Transform t, float z) => t.SetWorldZ(z);
}
