using System.Text.RegularExpressions;

namespace Pexil.Scenarios;

/// <summary>Lets its object stand for those below it that pass a filter: a command on the object acts on each of them.</summary>
public sealed class SceneObjectGroup : Component
{
    /// <summary>Empty ones accept all.</summary>
    public string FilterName = "", FilterTag = "";

    public int FilterLayers = -1;

    /// <summary>Looks at every depth, not only at direct children.</summary>
    public bool FilterChildren;

    /// <summary>Takes what the filter would leave out.</summary>
    public bool FilterInverse;

    public bool FilterRegex;

    /// <summary>Looks at the path from the scene's root in place of the name.</summary>
    public bool FilterPath;

    public bool CanPass(SceneObject o) =>
        FilterInverse != ((FilterLayers >> o.Layer & 1) != 0 && (FilterTag == "" || FilterTag == o.Tag) && (FilterName == "" || HasName(o)));

    public IEnumerable<SceneObject> FilteredChildren(SceneObject? from = null)
    {
        foreach (var child in (from ?? Owner).Transform.Children.ToArray())
        {
            if (child.IsDestroyed) continue;
            if (CanPass(child)) yield return child;
            if (!FilterChildren) continue;
            foreach (var below in FilteredChildren(child)) yield return below;
        }
    }

    public void WalkFiltered(Action<SceneObject> action, SceneObject? from = null)
    {
        foreach (var child in FilteredChildren(from)) action(child);
    }

    private bool HasName(SceneObject o)
    {
        var searchedText = FilterPath ? o.Path : o.Name;
        if (FilterRegex) return Regex.IsMatch(searchedText, FilterName);
        return FilterPath ? searchedText.Contains(FilterName, StringComparison.Ordinal) : searchedText == FilterName;
    }
}
