namespace Pexil.OlderScenes;

/// <summary>Prepares the eyes of a character that is being put together; called by hand.</summary>
public sealed class LookerSetSettings : Component
{
    private const float PartOfBounds = 4.2f, ReactionRange = 300;

    public void SetSettings()
    {
        foreach (var looker in Owner.GetAllBelow<Looker>())
        {
            var size = looker.Owner.Need<Renderer>().Bounds.Size;
            looker.axisX = new(size.X / PartOfBounds, 0);
            looker.axisY = new(0, size.Y / PartOfBounds);
            looker.reactionRange = ReactionRange;
        }
    }

    public void AddLookers()
    {
        foreach (var o in Owner.Walk().ToArray())
            if (o.Name.Contains("PUPIL") && !o.Name.Contains("CONTROL")) o.Add<Looker>();
    }
}
