using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;
using Newtonsoft.Json.Serialization;

namespace Pexil.Engine;

/// <summary>The three forms in which records become text. Scenes and settings have a stricter one of their own.</summary>
public static class Json
{
    /// <summary>Public fields and those marked as stored, in declaration order; enumerations as numbers; maps are left out.</summary>
    private static readonly JsonSerializerSettings Records = Settings(new FieldsOnly());

    private static readonly JsonSerializerSettings Saved = Settings(new Whole());

    /// <summary>Enumerations by name or number, also as keys.</summary>
    private static readonly JsonSerializerSettings Remote = Settings(new Whole(), new StringEnumConverter());

    public static string WriteRecord(object record, bool indented = false) => Write(record, Records, indented);

    /// <summary>Nothing for an empty text; a bad one is an error.</summary>
    public static T? ReadRecord<T>(string text) where T : class => Read<T>(text, Records);

    /// <summary>Sets what the text names and leaves the rest of the record as it is.</summary>
    public static void FillRecord(string text, object record)
    {
        using var reader = new JsonTextReader(new StringReader(text)) { DateParseHandling = DateParseHandling.None };
        JsonSerializer.Create(Records).Populate(reader, record);
    }

    public static string WriteSaved(object? value) => Write(value, Saved, false);
    public static T? ReadSaved<T>(string text) => Read<T>(text, Saved);

    public static string WriteRemote(object value) => Write(value, Remote, false);
    public static T? ReadRemote<T>(string text) => Read<T>(text, Remote);

    private static string Write(object? value, JsonSerializerSettings settings, bool indented) =>
        JsonConvert.SerializeObject(value, indented ? Formatting.Indented : Formatting.None, settings);

    private static T? Read<T>(string text, JsonSerializerSettings settings) =>
        string.IsNullOrWhiteSpace(text) ? default : JsonConvert.DeserializeObject<T>(text, settings);

    private static JsonSerializerSettings Settings(IContractResolver resolver, params JsonConverter[] converters) => new()
    {
        ContractResolver = resolver,
        Converters = converters,
        Culture = System.Globalization.CultureInfo.InvariantCulture,
        DateParseHandling = DateParseHandling.None,
        TypeNameHandling = TypeNameHandling.None,
    };

    /// <summary>A read list takes the place of the one that a record begins with. What has no setter can only be added to.</summary>
    private class Whole : DefaultContractResolver
    {
        protected override JsonProperty CreateProperty(MemberInfo member, MemberSerialization serialization)
        {
            var property = base.CreateProperty(member, serialization);
            if (property.Writable) property.ObjectCreationHandling = ObjectCreationHandling.Replace;
            return property;
        }

        // Compiled ones read faster, but each costs a child a part of a millisecond at the start.
        protected override IValueProvider CreateMemberValueProvider(MemberInfo member) => new ReflectionValueProvider(member);
    }

    private sealed class FieldsOnly : Whole
    {
        protected override List<MemberInfo> GetSerializableMembers(Type type)
        {
            var members = new List<MemberInfo>();
            for (var t = type; t is not null && t != typeof(object); t = t.BaseType)
            {
                members.InsertRange(0, t.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
                    .Where(f => (f.IsPublic ? !f.IsDefined(typeof(NotStoredAttribute)) : f.IsDefined(typeof(StoredAttribute)))
                        && !IsMap(f.FieldType) && !typeof(Delegate).IsAssignableFrom(f.FieldType)));
            }

            return members;
        }

        // A map that says how it becomes a record is one.
        private static bool IsMap(Type type) =>
            typeof(System.Collections.IDictionary).IsAssignableFrom(type) && !type.IsDefined(typeof(JsonObjectAttribute), inherit: true);

        protected override JsonProperty CreateProperty(MemberInfo member, MemberSerialization serialization)
        {
            var property = base.CreateProperty(member, MemberSerialization.Fields);
            (property.Readable, property.Writable, property.Ignored) = (true, true, false);
            property.ObjectCreationHandling = ObjectCreationHandling.Replace;
            return property;
        }
    }
}
