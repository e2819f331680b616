namespace Pexil.Game;

public static class PictureRendererExtensions
{
    /// <summary>Shows a picture as large as the room allows.</summary>
    public static void ShowWithin(this PictureRenderer renderer, Vector2 room, Picture picture)
    {
        renderer.Picture = picture;
        renderer.Size = picture.Size * Math.Min(room.X / picture.Size.X, room.Y / picture.Size.Y);
    }
}
