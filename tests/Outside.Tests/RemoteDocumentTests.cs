using System.Reflection;
using System.Text.RegularExpressions;
using Newtonsoft.Json.Linq;
using Pexil.ParentMenus;

namespace Pexil.Outside.Tests;

/// <summary>
/// At every member of every remote document stands nothing, an empty object or something of another kind: the document is refused, or the
/// game plays on with it. Which documents there are the game says itself, and their types say what stands in them.
/// </summary>
public partial class RemoteDocumentTests : GamePlay
{
    private readonly Dictionary<string, Type> documents = [];

    [GeneratedRegex(@"This is no (\w+): (\w+) \(")]
    private static partial Regex Refusal { get; }

    [Fact]
    public void Whatever_stands_in_a_document_play_goes_on()
    {
        ExpectReport("This is no");
        ExpectReport(nameof(MetaLettersRemoteSetter));
        // Each value is its own name: none is a document, and the log tells what each should have been.
        Play(GivenRemoteValues.ForAnyName(name => name));
        // With everything switched on it asks for more.
        Play(GivenRemoteValues.ForAnyName(name => documents.TryGetValue(name, out var type) ? $"{Example(type)}".Replace("false", "true") : name));

        var accepted = documents.ToDictionary(d => d.Key, d => Lies(Example(d.Value)).Where(lie => IsAccepted(d.Value, lie)).ToArray());
        Assert.All(accepted.Values, lies => Assert.NotEmpty(lies));
        // What is refused changes nothing. Of the others, each document tells its next one at each start.
        for (var i = 0; i < accepted.Values.Max(lies => lies.Length); i++)
            Play(new(accepted.ToDictionary(d => d.Key, d => d.Value[Math.Min(i, d.Value.Length - 1)])));
    }

    private void Play(GivenRemoteValues values)
    {
        End();
        if (Directory.Exists(DataFolder)) Directory.Delete(DataFolder, recursive: true);
        var log = ReportLog.Begin();
        CloudPlatform.Current = values;
        Launcher.Start();
        StepUntil(() =>
        {
            if (Search.First<WelcomeParentsWindow>()?.OkButton is { } ok) ok.TriggerTouch();
            if (Search.Named("Camera/Views/ChooseModeView(Clone)/Panel/Play") is { } play) Tap(play.Transform.Position);
            return State == AppState.MetaIntro;
        }, 20, "the introduction");
        Assert.NotEmpty(Get<MetaLettersService>().Letters);
        RoundPlayer.Begin(Alphabet.CharacterType.Cat);
        FinishTwoRounds();
        foreach (var line in log.Lines)
        {
            if (Refusal.Match(line) is { Success: true, Groups: var found })
                documents[found[2].Value] = AppDomain.CurrentDomain.GetAssemblies().SelectMany(a => a.GetName().Name!.Contains('.') ? [] : a.GetTypes()).Single(t => t.Name == found[1].Value);
        }
    }

    private static bool IsAccepted(Type type, string text)
    {
        try
        {
            return typeof(Json).GetMethod(nameof(Json.ReadRemote))!.MakeGenericMethod(type).Invoke(null, [text]) is not null;
        }
        catch (TargetInvocationException)
        {
            return false;
        }
    }

    /// <summary>A document in which everything that may be there is there, as a new one has it.</summary>
    private static JToken Example(Type type, object? beginning = null)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type.IsEnum) return Enum.GetNames(type)[^1];
        if (type == typeof(string)) return beginning as string is { Length: > 0 } text ? text : "a";
        if (type.IsPrimitive) return JToken.FromObject(beginning ?? Activator.CreateInstance(type)!);
        for (var t = type; t is not null; t = t.BaseType)
            if (t.IsGenericType && t.GetGenericTypeDefinition() == typeof(Dictionary<,>)) return new JObject { [$"{Example(t.GenericTypeArguments[0])}"] = Example(t.GenericTypeArguments[1]) };
        if (type.IsArray) return new JArray(Example(type.GetElementType()!));
        if (type.IsGenericType) return new JArray(Example(type.GenericTypeArguments[0]));
        var made = Activator.CreateInstance(type);
        return new JObject(type.GetFields(BindingFlags.Instance | BindingFlags.Public).Select(f => new JProperty(f.Name, Example(f.FieldType, f.GetValue(made))))
            .Concat(type.GetProperties().Where(p => p.CanWrite).Select(p => new JProperty(p.Name, Example(p.PropertyType, p.GetValue(made))))));
    }

    private static IEnumerable<string> Lies(JToken document)
    {
        yield return "{}";
        foreach (var path in ((JContainer)document).Descendants().Where(t => t is not JProperty).Select(t => t.Path))
        {
            foreach (var lie in (JToken[])[JValue.CreateNull(), new JObject(), document.SelectToken(path) is JValue ? new JArray(1) : "a"])
            {
                var told = document.DeepClone();
                told.SelectToken(path)!.Replace(lie);
                yield return told.ToString();
            }
        }
    }
}
