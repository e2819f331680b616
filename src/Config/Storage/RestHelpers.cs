using System.Reflection;
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Serialization;

namespace Pexil.Config;

public static class UrlHelper
{
    /// <summary>Neither names nor values are escaped here.</summary>
    public static string BuildQuery(string baseUrl, IReadOnlyDictionary<string, string>? queryParams, params string[] paths) =>
        BuildQuery(baseUrl, queryParams is null ? "" : "?" + string.Join('&', queryParams.Select(p => $"{p.Key}={p.Value}")), paths);

    public static string BuildQuery(string baseUrl, string queryString, params string[] paths) =>
        baseUrl + (baseUrl.EndsWith('/') ? "" : "/") + string.Join('/', paths) + queryString;
}

/// <summary>A list that comes within a record, with the number of all there are.</summary>
public interface INestedResults<T>
{
    string GetArrayField();
    string GetCountField();
    void SetArray(T[] array);
    void SetCount(uint count);
}

public sealed class NestedResults<T> : INestedResults<T>
{
    public uint count;
    public T[] results = [];

    public string GetArrayField() => nameof(results);
    public string GetCountField() => nameof(count);
    public void SetArray(T[] array) => results = array;
    public void SetCount(uint count) => this.count = count;
}

public static partial class JsonHelper
{
    private sealed class Wrapper<T>
    {
        public T[]? array = null;
    }

    /// <summary>Reads a document whose top is a list; null, if it is none.</summary>
    public static T[]? FromJsonArray<T>(string json)
    {
        try
        {
            return Json.ReadRecord<Wrapper<T>>($$"""{ "array": {{json}} }""")?.array;
        }
        catch (Newtonsoft.Json.JsonException)
        {
            return null;
        }
    }

    /// <summary><paramref name="namedArray"/> is not used: the record has a member of the list's name.</summary>
    public static N? FromJsonNestedArray<T, N>(string json, string namedArray) where N : class, INestedResults<T> => Json.ReadRecord<N>(json);

    /// <summary>Without the members that a table's server fills in by itself.</summary>
    public static string ToJsonExcludingSystemProperties(object obj) => SystemProperties().Replace(Json.WriteRecord(obj), "");

    [GeneratedRegex("""
        "id":"",|"(createdAt|updatedAt)":"[\dTZ:.-]*",|"version":"[A-Z\d=]*",|"deleted":(true|false),|"ROW_NUMBER":"\d*",
        """, RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex SystemProperties();
}

public static class XmlHelper
{
    /// <summary>Fails if the text does not fit. It cannot include other files: by default a reader refuses document type definitions.</summary>
    public static T? FromXml<T>(string xml) where T : class
    {
        using var reader = XmlReader.Create(new StringReader(xml));
        return (T?)new XmlSerializer(typeof(T)).Deserialize(reader);
    }

    /// <summary>A text that the game brings along.</summary>
    public static string LoadResourceText(string path) => Assets.Need<FileAsset>(path).Text;

    public static XmlDocument LoadResourceDocument(string path)
    {
        var document = new XmlDocument();
        document.LoadXml(LoadResourceText(path));
        return document;
    }

    /// <summary>The text of a file among those that the game is installed with.</summary>
    public static string LoadAsset(string filepath, string extension) => File.ReadAllText(Path.Combine(Assets.Root, filepath + extension));
}

/// <summary>The public members of an object, by name.</summary>
public static class ReflectionHelper
{
    public static bool HasProperty(object obj, string name) => GetProperty(obj, name) is not null;
    public static PropertyInfo? GetProperty(object obj, string name) => obj.GetType().GetProperty(name);
    public static bool HasField(object obj, string name) => GetField(obj, name) is not null;
    public static FieldInfo? GetField(object obj, string name) => obj.GetType().GetField(name);
}

public static class SignatureHelper
{
    public static string Sign(byte[] key, string text) => Convert.ToBase64String(HMACSHA256.HashData(key, Encoding.UTF8.GetBytes(text)));
}
