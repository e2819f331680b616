namespace Pexil.Game;

/// <summary>Parts of some characters that a round hides from the start, by the character's name.</summary>
public sealed class DisableChildsByList : DataAsset
{
    public Dictionary<string, string[]> Parts = [];

    public static DisableChildsByList instance => Assets.Need<DisableChildsByList>(nameof(DisableChildsByList));

    public List<string> ChildList(string? characterName) => characterName is not null && Parts.TryGetValue(characterName, out var list) ? [.. list] : [];

    public void DisableChilds(SceneObject body)
    {
        var names = ChildList(body.Name.Replace("_CONTROL", ""));
        if (names.Count > 0) RecursiveFind(body, names);
    }

    /// <summary>Each object before its children, inactive ones too; what shows nothing stays on.</summary>
    public void RecursiveFind(SceneObject parent, List<string> names)
    {
        foreach (var o in parent.Walk())
            if (names.Contains(o.Name) && o.Get<Renderer>() is not null) o.IsOn = false;
    }
}
