using System.Collections;
using System.Globalization;

namespace Pexil.OlderScenes;

/// <summary>A picture has a group of parts for each box. Where the Ukrainian word has fewer letters, one group joins another.</summary>
public sealed class ChangeDetailsOnUA : Component
{
    /// <summary>The names of the groups.</summary>
    public int _currentIndex, _nextIndex;

    private readonly ReadingModeService readingModeService = GameplayServiceLocator.ServiceFor<ReadingModeService>()!;

    protected override void FirstFrame() => StartRoutine(MoveDetails());

    private IEnumerator MoveDetails()
    {
        yield return null;
        if (!readingModeService.IsOneCharMode || Config.AppState.instance!.CurrentLang != OrunAppUILang.uk) yield break;
        var groups = Transform.Children[1];
        var (from, to) = (Group(groups, _currentIndex), Group(groups, _nextIndex));
        foreach (var part in from.Transform.Children.ToArray()) part.Transform.SetParent(to.Transform);
        from.Destroy();
    }

    private static SceneObject Group(SceneObject groups, int index) =>
        groups.FindChild(index.ToString(CultureInfo.InvariantCulture)) ?? throw new InvalidOperationException($"{groups.Name} has no group {index}");
}
