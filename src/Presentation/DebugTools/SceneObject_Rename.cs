namespace Pexil.Presentation;

/// <summary>Renames an object and all below it: one text for another, or with nothing to look for a text in front.</summary>
public sealed class SceneObject_Rename : Component
{
    public string from = "", to = "";

    public void rename() => rename(Transform);

    public void rename(Transform t)
    {
        foreach (var o in t.Owner.Walk()) o.Name = from.Length == 0 ? to + o.Name : o.Name.Replace(from, to, StringComparison.Ordinal);
    }
}
