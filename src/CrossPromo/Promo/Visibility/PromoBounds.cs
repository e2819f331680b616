namespace Pexil.CrossPromo;

/// <summary>A box in the world as a camera sees it that looks along z: a rectangle and a range of depth, whatever the turn of what it stands for.</summary>
public abstract class PromoBounds
{
    private DrawPromoBounds? drawLinesComp;

    public Rect rect { get; protected set; }
    public float zMin { get; protected set; }
    public float zMax { get; protected set; }

    /// <summary>On whose picture the outline is drawn: the main camera, unless another is set.</summary>
    protected Camera? renderCamera
    {
        get => field.Live() ?? Camera.Main;
        private set;
    }

    protected virtual bool _stopProcessing => false;

    /// <summary>Reads the place anew if something moved, or in any case; says whether the box changed.</summary>
    public abstract bool Refresh(bool forceRefresh);

    public void SetRenderCamera(Camera? camera)
    {
        if (camera == renderCamera) return;
        renderCamera = camera;
        drawLinesComp = null;
    }

    public void DrawBoundingBox(Color color)
    {
        if (_stopProcessing) return;
        if (!drawLinesComp.IsLive()) drawLinesComp = renderCamera?.Owner.GetOrAdd<DrawPromoBounds>();
        drawLinesComp?.SetParameters(Edges(), color);
    }

    /// <summary>Whether two rectangles do more than touch, and the area that they share.</summary>
    protected static bool Intersect(Rect a, Rect b, out float area)
    {
        area = a.CommonArea(b);
        return area > 0;
    }

    private Vector3[,] Edges()
    {
        var edges = new Vector3[12, 2];
        var row = 0;
        // The corners by three bits; an edge joins two that differ in one.
        for (var from = 0; from < 8; from++)
        {
            for (var axis = 1; axis < 8; axis <<= 1)
                if ((from & axis) == 0) (edges[row, 0], edges[row++, 1]) = (Corner(from), Corner(from | axis));
        }

        return edges;

        Vector3 Corner(int bits) => new((bits & 1) == 0 ? rect.XMin : rect.XMax, (bits & 2) == 0 ? rect.YMin : rect.YMax, (bits & 4) == 0 ? zMin : zMax);
    }
}
