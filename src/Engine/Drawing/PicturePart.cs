using SkiaSharp;

namespace Pexil.Engine;

/// <summary>A group of a drawing that has an id, with what is drawn in it but in no other such group.</summary>
public sealed class PicturePart
{
    internal PicturePart(string name, PicturePart? parent) => (Name, Parent) = (name, parent);

    public string Name { get; }

    /// <summary>The group that this one stands in.</summary>
    public PicturePart? Parent { get; }

    /// <summary>Where the part's object stands: the middle of what it shows, or the group's "data-pivot". From the picture's middle, y upwards.</summary>
    public Vector2 Pivot { get; internal set; }

    /// <summary>What is drawn, in layers if other groups lie between them.</summary>
    internal List<PictureLayer> Layers { get; } = [];

    /// <summary>The box of all layers, from the picture's middle, y upwards.</summary>
    public Rect Bounds
    {
        get
        {
            if (Layers.Count == 0) return new(Pivot.X, Pivot.Y, 0, 0);
            Vector2 low = new(float.MaxValue), high = new(float.MinValue);
            foreach (var layer in Layers)
            {
                low = Vector2.Min(low, new(layer.Bounds.XMin, layer.Bounds.YMin));
                high = Vector2.Max(high, new(layer.Bounds.XMax, layer.Bounds.YMax));
            }

            return Rect.FromMinMax(low, high);
        }
    }
}

/// <summary>What a part shows at one depth. Its mesh and material are shared by all who show it.</summary>
internal sealed class PictureLayer(SKPicture picture, SKRect area, SKRect frame, int order)
{
    private readonly Artwork artwork = new(area, canvas => canvas.DrawPicture(picture));
    private Mesh? mesh;
    private Material? material;

    public SKPicture Picture => picture;

    /// <summary>The box of what can be seen, from the drawing's upper left corner.</summary>
    public SKRect Area => area;

    /// <summary>The same from the drawing's middle, y upwards.</summary>
    public Rect Bounds { get; } = new(area.Left - frame.Width / 2, frame.Height / 2 - area.Bottom, area.Width, area.Height);

    /// <summary>Counts all layers of a picture from the back.</summary>
    public int Order => order;

    /// <summary>The rectangle around a point of the picture.</summary>
    public Mesh MeshAround(Vector2 pivot) =>
        mesh.Live() ?? (mesh = Mesh.Quad(new(Bounds.X - pivot.X, Bounds.Y - pivot.Y, Bounds.Width, Bounds.Height)));

    public Material Material => material.Live() ?? (material = new("Sprites/Default") { MainTexture = artwork });
}

/// <summary>Opens pictures as trees of objects, so that each part can be moved, tinted, hidden and touched.</summary>
public static class PictureTrees
{
    /// <summary>
    /// One child for each group with an id, a textured rectangle around the object's place. The picture's middle lies at
    /// the parent's place; each layer is 1 nearer than the one behind it.
    /// </summary>
    public static void Open(this Picture picture, Transform parent)
    {
        var objects = new Dictionary<PicturePart, SceneObject>();
        foreach (var part in picture.Parts)
        {
            var parentTransform = part.Parent is null ? parent : objects[part.Parent].Transform;
            var o = objects[part] = new SceneObject(part.Name, parentTransform);
            o.Transform.LocalPosition = PlaceOf(part) - (part.Parent is null ? default : PlaceOf(part.Parent));
            for (var i = 0; i < part.Layers.Count; i++)
            {
                var layer = part.Layers[i];
                var layerObject = i == 0 ? o : new SceneObject($"{part.Name}_{i + 1}", o.Transform);
                if (i > 0) layerObject.Transform.LocalPosition = new(0, 0, part.Layers[0].Order - layer.Order);
                layerObject.Add<MeshFilter>().Mesh = layer.MeshAround(part.Pivot);
                layerObject.Add<MeshRenderer>().SharedMaterial = layer.Material;
            }
        }
    }

    private static Vector3 PlaceOf(PicturePart part) => new(part.Pivot, part.Layers.Count > 0 ? -part.Layers[0].Order : 0);
}
