namespace Pexil.Foundation;

public static class PhysicsExtensions
{
    /// <summary>Kept empty, so that a collider can be alone on it for a moment.</summary>
    private const int TempLayer = 31;

    /// <summary>Whether a ray within the plane meets this very collider, whatever else lies in its way.</summary>
    public static bool Raycast(this BoxCollider2D collider, Ray ray, out Hit? hitInfo, float maxDistance = float.PositiveInfinity)
    {
        var owner = collider.Owner;
        var layer = owner.Layer;
        owner.Layer = TempLayer;
        hitInfo = Hits.First2D(ray, 1 << TempLayer, maxDistance);
        owner.Layer = layer;
        if (hitInfo is null || hitInfo.Value.Collider == collider) return hitInfo is not null;
        Report.Error("{0}.Raycast() need a unique temp layer to work! Make sure Layer #{1} is unused!", nameof(BoxCollider2D), TempLayer);
        return false;
    }
}
