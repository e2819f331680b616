using System.Collections;
using Newtonsoft.Json.Linq;

namespace Pexil.Engine;

/// <summary>Fills the stored members of components, records and data assets from a file, strictly.</summary>
internal sealed class ValueReader(string file)
{
    private const string TemplatePrefix = "template:";

    public void Fill(object target, JObject json, string place, SceneObject? owner)
    {
        var table = TypeTable.Of(target.GetType());
        foreach (var (key, value) in json)
        {
            if (key == "about") continue;
            if (table.Member(key) is not { } member)
                throw ContentException.At(file, place, value!, $"{target.GetType().Name} has no field '{key}'");
            member.Set(target, Read(value!, member.Type, $"{place}.{key}", owner, member.Get(target)));
        }
    }

    private object? Read(JToken json, Type type, string place, SceneObject? owner, object? currentValue)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (json.Type == JTokenType.Null) return null;
        try
        {
            if (type == typeof(string)) return json.Type == JTokenType.String ? (string)json! : throw Wrong("a text");
            if (type == typeof(bool)) return json.Type == JTokenType.Boolean ? (bool)json : throw Wrong("true or false");
            if (type.IsEnum) return json.Type == JTokenType.String ? Enum.Parse(type, (string)json!) : throw Wrong($"one of {string.Join(", ", Enum.GetNames(type).Take(12))}");
            if (type.IsPrimitive) return json.Type is JTokenType.Integer or JTokenType.Float ? json.ToObject(type) : throw Wrong("a number");
            if (type == typeof(Color)) return json.Type == JTokenType.String ? Color.Parse((string)json!) : new Color(At(0), At(1), At(2), json.Count() > 3 ? At(3) : 1);
            if (type == typeof(Vector2)) return new Vector2(At(0), At(1));
            if (type == typeof(Vector3)) return json.Type == JTokenType.Array ? new Vector3(At(0), At(1), json.Count() > 2 ? At(2) : 0) : new Vector3((float)json);
            if (type == typeof(Vector4)) return new Vector4(At(0), At(1), At(2), At(3));
            if (type == typeof(Quaternion)) return Maths.Turn(json.Type == JTokenType.Array ? new(At(0), At(1), At(2)) : new(0, 0, (float)json));
            // The place, turn and size of something in the space of something else.
            if (type == typeof(Matrix)) return Matrix.Pose(Part<Vector3>(0), Part<Quaternion>(1), Part<Vector3>(2));
            if (type == typeof(Rect)) return new Rect(At(0), At(1), At(2), At(3));
            if (type == typeof(Bounds)) return new Bounds(Part<Vector3>(0), Part<Vector3>(1));
            if (type == typeof(Curve)) return new Curve([.. json.Select(k => new Key((float)k[0]!, (float)k[1]!, k.Count() > 2 ? (float)k[2]! : 0, k.Count() > 3 ? (float)k[3]! : 0))]);
            if (type == typeof(object)) return json is JValue plain ? plain.Value : throw Wrong("a plain value");
            if (type == typeof(EngineObject))
            {
                // Where anything may stand, an asset says its kind: { "AudioClip": "jump" }.
                if (json is JObject { Count: 1, First: JProperty { Name: var kind, Value: var named } })
                    return Read(named, TypeTable.Find(kind) ?? throw Error(TypeTable.Missing("type", kind)), place, owner, null);
                type = typeof(SceneObject);
            }

            if (type == typeof(SceneObject) || type == typeof(Transform) || typeof(Component).IsAssignableFrom(type) || type.IsInterface && json.Type == JTokenType.String)
                return Reference();
            if (typeof(EngineObject).IsAssignableFrom(type) || json.Type == JTokenType.String && Assets.CanLoad(type))
                return Assets.Find(type, Text()) ?? throw Error($"there is no {type.Name} at '{json}'");
            if (type.IsArray)
            {
                var items = (json as JArray ?? throw Wrong("a list")).Select((j, i) => Read(j, type.GetElementType()!, $"{place}[{i}]", owner, null)).ToArray();
                var array = Array.CreateInstance(type.GetElementType()!, items.Length);
                for (var i = 0; i < items.Length; i++) array.SetValue(items[i], i);
                return array;
            }

            if (typeof(IDictionary).IsAssignableFrom(type))
            {
                var (keyType, valueType) = Arguments(typeof(IDictionary<,>));
                var map = (IDictionary)Activator.CreateInstance(type)!;
                foreach (var (key, value) in json as JObject ?? throw Wrong("a map in braces"))
                    map[Read(KeyToken(key, keyType), keyType, place, owner, null)!] = Read(value!, valueType, $"{place}.{key}", owner, null);
                return map;
            }

            if (typeof(IList).IsAssignableFrom(type))
            {
                var (itemType, _) = Arguments(typeof(IList<>));
                var list = (IList)Activator.CreateInstance(type)!;
                foreach (var item in json as JArray ?? throw Wrong("a list"))
                    list.Add(Read(item, itemType, $"{place}[{list.Count}]", owner, null));
                return list;
            }

            var record = currentValue ?? Activator.CreateInstance(type, nonPublic: true)!;
            Fill(record, json as JObject ?? throw Wrong("fields in braces"), place, owner);
            if (record is WiredCall { IsAnswered: false } call) throw Error($"nothing there answers '{call.Call}'");
            return record;
        }
        catch (Exception e) when (e is FormatException or ArgumentException or InvalidCastException or InvalidOperationException or OverflowException or MissingMethodException)
        {
            throw Error($"'{json}' does not fit {type.Name}: {e.Message}");
        }

        float At(int i) => json.ElementAtOrDefault(i) is { Type: JTokenType.Integer or JTokenType.Float } number ? (float)number : throw Wrong("a further number");
        T Part<T>(int i) => (T)Read(json.ElementAtOrDefault(i) ?? throw Wrong("more parts"), typeof(T), place, owner, null)!;
        string Text() => json.Type == JTokenType.String ? (string)json! : throw Wrong("an address");
        ContentException Wrong(string expected) => Error($"{expected} is expected, not {json.ToString(Newtonsoft.Json.Formatting.None)}");
        ContentException Error(string message) => ContentException.At(file, place, json, message);

        (Type, Type) Arguments(Type generic)
        {
            var genericArguments = type.GetInterfaces().First(i => i.IsGenericType && i.GetGenericTypeDefinition() == generic).GetGenericArguments();
            return (genericArguments[0], genericArguments[^1]);
        }

        object Reference()
        {
            var path = Text();
            SceneObject? target;
            // Where several components would fit, a path names one by its type after a colon: "Strip:Fitter".
            string? componentName = null;
            if (path.LastIndexOf(':') is var colon and > 0 && colon != TemplatePrefix.Length - 1) (path, componentName) = (path[..colon], path[(colon + 1)..]);
            if (owner is null || path.StartsWith(TemplatePrefix, StringComparison.Ordinal))
            {
                var address = owner is null && !path.StartsWith(TemplatePrefix, StringComparison.Ordinal) ? path : path[TemplatePrefix.Length..];
                target = Assets.Find<SceneObject>(address) ?? throw Error($"there is no template '{address}'");
            }
            else target = Follow(owner, path) ?? throw Error($"'{path}' leads to no object");

            if (type == typeof(SceneObject)) return target;
            if (type == typeof(Transform)) return target.Transform;
            if (componentName is null) return target.Components.FirstOrDefault(type.IsInstanceOfType) ?? throw Error($"'{path}' has no {type.Name}");
            var componentType = TypeTable.Find(componentName) ?? throw Error(TypeTable.Missing("component", componentName));
            return target.Components.FirstOrDefault(c => type.IsInstanceOfType(c) && componentType.IsInstanceOfType(c))
                ?? throw Error($"'{path}' has no {componentName} that is a {type.Name}");
        }
    }

    private static JToken KeyToken(string key, Type type) => type.IsPrimitive ? new JValue(long.Parse(key, System.Globalization.CultureInfo.InvariantCulture)) : new JValue(key);

    /// <summary>"." is the object itself, ".." its parent, "/A" a root of the scene, anything else a child.</summary>
    private static SceneObject? Follow(SceneObject from, string path)
    {
        SceneObject? current = from;
        var parts = path.Split('/');
        var first = 0;
        if (path.StartsWith('/'))
        {
            current = from.Scene.Roots.FirstOrDefault(r => r.Name == parts[1]);
            first = 2;
        }

        for (var i = first; i < parts.Length && current is not null; i++)
        {
            current = parts[i] switch
            {
                "." or "" => current,
                ".." => current.Transform.Parent?.Owner,
                var name => current.Transform.Children.FirstOrDefault(c => c.Name == name),
            };
        }

        return current;
    }
}
