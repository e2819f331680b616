using Newtonsoft.Json.Linq;

namespace Pexil.Engine;

/// <summary>Reads trees of objects: first all objects and components, then their fields, so that references find each other.</summary>
internal sealed class TreeReader(string file, Scene scene)
{
    private readonly ValueReader values = new(file);
    private readonly List<(Component Component, JObject Fields)> toFill = [];
    private readonly HashSet<SceneObject> inTemplates = [];

    public List<SceneObject> Read(JArray roots)
    {
        var objects = new List<SceneObject>();
        try
        {
            foreach (var root in roots) objects.Add(ReadObject(Object(root, "root"), null));
            foreach (var (component, fields) in toFill) values.Fill(component, fields, $"{component.Owner.Path}: {component.GetType().Name}", component.Owner);
            if (Pack.Reading is not null) FindFaults(objects);
            return objects;
        }
        catch
        {
            foreach (var root in objects) root.Transform.Detach();
            throw;
        }
    }

    private void FindFaults(List<SceneObject> objects)
    {
        foreach (var (component, _) in toFill)
            if ((component as IPackable)?.FindFault() is { } fault) throw new ContentException(file, component.Owner.Path, fault);
        foreach (var root in objects)
            if (PackRules.FindExcess(root) is { } excess) throw new ContentException(file, root.Path, excess);
    }

    private SceneObject ReadObject(JObject json, Transform? parent)
    {
        Pack.Reading?.CountObjects(1);
        var name = Text(json["name"], parent?.Owner.Path ?? "object", "name");
        var place = parent is null ? name ?? "object" : $"{parent.Owner.Path}/{name}";
        var o = FindOrMake(json, name, place, parent);
        if (Text(json["parts"], place, "parts") is { } drawing)
        {
            var picture = Assets.Find<Picture>(drawing)
                ?? throw ContentException.At(file, place, json, $"there is no picture '{drawing}'");
            Pack.Reading?.CountObjects(picture.Parts.Sum(p => 1 + p.Layers.Count));
            picture.Open(o.Transform);
            inTemplates.Add(o);
        }

        foreach (var (key, value) in json) ReadKey(o, key, value!, place);
        if (json["children"] is not { } children) return o;
        foreach (var child in ContentException.Expect<JArray>(file, $"{place}: children", children)) ReadObject(Object(child, place), o.Transform);
        return o;
    }

    /// <summary>What came with the template or the picture above it is found, and not made a second time.</summary>
    private SceneObject FindOrMake(JObject json, string? name, string place, Transform? parent)
    {
        var isInTemplate = parent is not null && inTemplates.Contains(parent.Owner);
        SceneObject o;
        if (Text(json["template"], place, "template") is { } address)
        {
            var template = Assets.Find<SceneObject>(address)
                ?? throw ContentException.At(file, place, json, $"there is no template '{address}'");
            Pack.Reading?.CountObjects(template.Walk().Count());
            o = Copies.MakeAsleep(template, scene, parent);
            if (name is not null) o.Name = name;
            isInTemplate = true;
        }
        else if (name is null) throw ContentException.At(file, place, json, "an object needs a name");
        else o = (isInTemplate ? parent!.Owner.Find(name) : null) ?? new(name, scene, parent, isHeld: parent is null);

        if (isInTemplate) inTemplates.Add(o);
        return o;
    }

    private void ReadKey(SceneObject o, string key, JToken value, string place)
    {
        switch (key)
        {
            case "name" or "parts" or "template" or "children" or "about": break;
            case "position": o.Transform.LocalPosition = Vector(value, place, key); break;
            case "rotation": o.Transform.LocalDegrees = value is JArray ? Vector(value, place, key) : new(0, 0, Number(value, place, key)); break;
            case "scale": o.Transform.LocalScale = value is JArray ? Vector(value, place, key, 1) : new(Number(value, place, key)); break;
            case "active":
                o.IsOn = value.Type == JTokenType.Boolean ? (bool)value : throw ContentException.At(file, place, value, "'active' is true or false");
                break;
            case "tag": o.Tag = Text(value, place, key)!; break;
            case "layer":
                o.Layer = value.Type == JTokenType.Integer ? (int)value : Layers.Number(Text(value, place, key)!);
                if (o.Layer is < 0 or > 31) throw ContentException.At(file, place, value, $"there is no layer '{value}'");
                break;
            default: ReadComponent(o, key, value, place); break;
        }
    }

    private void ReadComponent(SceneObject o, string name, JToken value, string place)
    {
        if (TypeTable.Find(name) is not { } type || !typeof(Component).IsAssignableFrom(type))
            throw ContentException.At(file, place, value, TypeTable.Missing("component", name));
        if (Pack.Reading is not null && !PackRules.Allows(type)) throw ContentException.At(file, place, value, $"'{name}' is not for packs");
        // Several of one kind stand in a list.
        if (value is JArray list) Pack.Reading?.CountObjects(list.Count);
        foreach (var fields in value is JArray many ? many.ToArray() : [value])
        {
            var component = value is JObject && inTemplates.Contains(o) ? o.Get(type) ?? o.AddAsleep(type) : o.AddAsleep(type);
            toFill.Add((component, Object(fields, $"{place}: {name}")));
        }
    }

    private Vector3 Vector(JToken value, string place, string key, float z = 0)
    {
        if (value is JArray { Count: 2 or 3 } a) return new(Number(a[0], place, key), Number(a[1], place, key), a.Count == 3 ? Number(a[2], place, key) : z);
        throw ContentException.At(file, place, value, $"'{key}' takes two or three numbers");
    }

    private float Number(JToken value, string place, string key) =>
        value.Type is JTokenType.Integer or JTokenType.Float ? (float)value : throw ContentException.At(file, place, value, $"'{key}' takes numbers, not {value}");

    private JObject Object(JToken token, string place) =>
        ContentException.Expect<JObject>(file, place, token);

    private string? Text(JToken? value, string place, string key) =>
        value is null or JValue ? (string?)value : throw ContentException.At(file, place, value, $"'{key}' takes a text");
}
