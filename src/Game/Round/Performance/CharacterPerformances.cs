using Pexil.Scenarios;

namespace Pexil.Game;

/// <summary>What each pictured character does when it is whole, as scripts: &lt;TAIL&gt; is that part of its picture, &lt;.&gt; all of it.</summary>
public sealed class CharacterPerformances : DataAsset
{
    /// <summary>Stands before every script.</summary>
    public string[] Opening = [];

    /// <summary>What a part of that name does, unless the character's own script tells it something else.</summary>
    public Dictionary<string, string> Parts = [];

    /// <summary>Parts that go along with another one.</summary>
    public Dictionary<string, string[]> Carried = [];

    public Dictionary<string, string[]> Characters = [];

    /// <summary>Gives a character's template its joints and its script.</summary>
    public void Prepare(SceneObject body, SceneObject scenario)
    {
        var parts = body.Transform.Children;
        foreach (var part in parts) AddJoint(part, WhereItGrows(part, parts));
        // The whole picture stands on its lower edge.
        var wholeArea = parts.Select(Area).Aggregate((a, b) => a.Encapsulate(b));
        AddJoint(body, new(wholeArea.Center.X, wholeArea.YMin, 0)).IsWhole = true;
        scenario.Add<ScenarioPlayer>().SourceCode = PlainScript.Read(Write(body.Name, [.. parts.Select(p => p.Name)]), from: $"../{body.Name}");
    }

    private IEnumerable<string> Write(string name, string[] parts)
    {
        var ownLines = Characters.GetValueOrDefault(name) ?? [];
        foreach (var line in Opening) yield return line.Replace("$name", name, StringComparison.Ordinal);
        foreach (var (carrier, carried) in Carried)
        {
            if (!parts.Contains(carrier)) continue;
            yield return $"parent <{carrier}>";
            foreach (var part in carried.Intersect(parts)) yield return $"\t<{part}>";
        }

        foreach (var line in ownLines) yield return line;
        foreach (var part in parts)
            if (Parts.TryGetValue(part, out var line) && !Array.Exists(ownLines, l => l.Contains($"<{part}>", StringComparison.Ordinal))) yield return $"{line} <{part}>";
    }

    private static Joint AddJoint(SceneObject o, Vector3 point)
    {
        o.GetOrAdd<ClipPlayer>();
        var joint = o.Add<Joint>();
        joint.Point = point;
        return joint;
    }

    // In the middle of what it has in common with the part that it overlaps most.
    private Vector3 WhereItGrows(SceneObject part, IReadOnlyList<SceneObject> parts)
    {
        var area = Area(part);
        var (largest, point) = (0f, Vector3.Zero);
        foreach (var other in parts)
        {
            if (other == part || Carried.GetValueOrDefault(part.Name)?.Contains(other.Name) == true) continue;
            var common = area.CommonArea(Area(other));
            if (common > largest) (largest, point) = (common, area.Intersection(Area(other)).Center.To3D() - part.Transform.LocalPosition);
        }

        return point with { Z = 0 };
    }

    private static Rect Area(SceneObject part)
    {
        var mesh = part.Need<MeshFilter>().Mesh!.Bounds;
        return Rect.Around((mesh.Center + part.Transform.LocalPosition).To2D(), mesh.Size.To2D());
    }
}
