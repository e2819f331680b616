using System.Globalization;

namespace Pexil.Scenarios;

/// <summary>The objects that a script's lines name by number: each a path from the player's own object, or an asset.</summary>
public sealed class SerializableObjectArray
{
    /// <summary>Begins the number of an asset, where others have a path.</summary>
    public const char AssetMarkChar = '\u2665';

    public List<string?> patches = [];
    public List<EngineObject?> objects = [];

    public int Length => patches.Count;

    /// <summary>What a slot leads to from a root; only objects of the scene can be written.</summary>
    public EngineObject? this[int index, SceneObject? root]
    {
        get
        {
            var patch = patches[index];
            if (patch is null || !patch.StartsWith(AssetMarkChar)) return ScenePathExtensions.RestorePath(root, patch);
            return int.TryParse(patch.AsSpan(1), CultureInfo.InvariantCulture, out var number) ? objects.ElementAtOrDefault(number).Live() : null;
        }
        set
        {
            if (index < Length) patches[index] = ScenePathExtensions.GeneratePath(value as SceneObject, root);
        }
    }

    /// <summary>These objects for a copy of the root that stands somewhere else: what lies outside the root stays what it is.</summary>
    public SerializableObjectArray ForCopyOf(SceneObject root)
    {
        var copy = new SerializableObjectArray { patches = [.. patches], objects = [.. objects] };
        for (var i = 0; i < Length; i++)
        {
            if (this[i, root] is not SceneObject o || o.Transform.HasParent(root.Transform, checkSelf: true)) continue;
            copy.patches[i] = $"{AssetMarkChar}{copy.objects.Count}";
            copy.objects.Add(o);
        }

        return copy;
    }

    /// <summary>A new slot that leads nowhere.</summary>
    public void Insert(SceneObject? root) => patches.Add(null);

    /// <summary>For editors; a running game has nothing to store.</summary>
    public void SetDirty(EngineObject? obj) { }
}
