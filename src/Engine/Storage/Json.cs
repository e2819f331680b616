using System.Collections;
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
    private static readonly JsonSerializerSettings Remote = Settings(new Checked(), new StringEnumConverter());

    /// <summary>Of a text from outside: a longer one keeps each start waiting.</summary>
    public const int MostRemoteLetters = 1 << 20;

    public static string WriteRecord(object record, bool indented = false) => Write(record, Records, indented);

    /// <summary>Null for an empty text; a bad one is an error.</summary>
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

    /// <summary>
    /// For texts from outside, which are taken as a whole or refused. A text may leave out a field, but not make it null where a new record has
    /// a value; nor may a list hold null. So a type protects what it cannot do without by giving it a value from the start.
    /// </summary>
    public static T? ReadRemote<T>(string text) => text.Length <= MostRemoteLetters ? Read<T>(text, Remote)
        : throw new JsonException($"This is longer than {MostRemoteLetters >> 20} MB: {Report.Beginning(text)}");

    private static string Write(object? value, JsonSerializerSettings settings, bool indented) =>
        JsonConvert.SerializeObject(value, indented ? Formatting.Indented : Formatting.None, settings);

    private static T? Read<T>(string text, JsonSerializerSettings settings)
    {
        try
        {
            // Some editors write a byte order mark before it.
            return string.IsNullOrWhiteSpace(text) ? default : JsonConvert.DeserializeObject<T>(text.TrimStart('\uFEFF'), settings);
        }
        catch (Exception e)
        {
            // The text may be megabytes long, and the first message may repeat it: only their beginnings are reported.
            throw new JsonException($"This is no {typeof(T).Name}: {Report.Beginning(text)} ({Report.Beginning(e.Message)})");
        }
    }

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

        // Compiled accessors read faster, but to compile each takes a part of a millisecond at the game's start.
        protected override IValueProvider CreateMemberValueProvider(MemberInfo member) => new ReflectionValueProvider(member);
    }

    /// <summary>Refuses null in lists and maps, and for whatever has a value in a new record.</summary>
    private sealed class Checked : Whole
    {
        protected override JsonObjectContract CreateObjectContract(Type type)
        {
            var contract = base.CreateObjectContract(type);
            if (contract.DefaultCreator?.Invoke() is not { } beginning) return contract;
            foreach (var member in contract.Properties)
                if (member is { Readable: true, Writable: true, Ignored: false } && member.ValueProvider!.GetValue(beginning) is not null) member.Required = Required.DisallowNull;
            return contract;
        }

        protected override JsonArrayContract CreateArrayContract(Type type)
        {
            var contract = base.CreateArrayContract(type);
            if (MayHaveGaps(contract.CollectionItemType)) contract.OnDeserializedCallbacks.Add(static (list, _) => CheckGaps((IEnumerable)list));
            return contract;
        }

        protected override JsonDictionaryContract CreateDictionaryContract(Type type)
        {
            var contract = base.CreateDictionaryContract(type);
            if (MayHaveGaps(contract.DictionaryValueType)) contract.OnDeserializedCallbacks.Add(static (map, _) => CheckGaps(((IDictionary)map).Values));
            return contract;
        }

        private static bool MayHaveGaps(Type? item) => item is not { IsValueType: true } || Nullable.GetUnderlyingType(item) is not null;

        private static void CheckGaps(IEnumerable items)
        {
            foreach (var item in items)
                if (item is null) throw new JsonException("a list in it has gaps");
        }
    }

    private sealed class FieldsOnly : Whole
    {
        protected override List<MemberInfo> GetSerializableMembers(Type type)
        {
            var members = new List<MemberInfo>();
            for (var t = type; t is not null && t != typeof(object); t = t.BaseType)
                members.InsertRange(0, t.GetFields(TypeTable.DeclaredMembers).Where(f => TypeTable.IsStoredField(f) && !IsMap(f.FieldType)));
            return members;
        }

        // A map that is marked to be written like a record counts as one.
        private static bool IsMap(Type type) =>
            typeof(IDictionary).IsAssignableFrom(type) && !type.IsDefined(typeof(JsonObjectAttribute), inherit: true);

        protected override JsonProperty CreateProperty(MemberInfo member, MemberSerialization serialization)
        {
            var property = base.CreateProperty(member, MemberSerialization.Fields);
            (property.Readable, property.Writable, property.Ignored) = (true, true, false);
            property.ObjectCreationHandling = ObjectCreationHandling.Replace;
            return property;
        }
    }
}
