using System.Reflection;
using Newtonsoft.Json.Linq;

namespace Pexil.Engine;

/// <summary>An action as a graph's file gives it: the type, and what goes into its parameters.</summary>
internal sealed class ActionPlan
{
    private static readonly TypeNames Types = new(typeof(MachineAction).IsAssignableFrom, ending: "Action");

    private readonly string file, place;
    private readonly Type type;
    private readonly List<(FieldInfo Field, JToken Value)> parameters = [];

    private ActionPlan(string file, string place, string name, Type type) => (this.file, this.place, Name, this.type) = (file, place, name, type);

    public string Name { get; }

    /// <summary>The events that the action sends to its own machine.</summary>
    public IEnumerable<string> Events => parameters.Where(p => p.Field.FieldType == typeof(MachineEvent)).Select(p => (string)p.Value!);

    public static ActionPlan Read(string file, string state, JToken json)
    {
        if (json is not JObject { Count: 1 } || json.First is not JProperty { Name: var name, Value: var value })
            throw ContentException.At(file, state, json, "an action is one name with its parameters");
        if (Types.Find(name) is not { } type)
            throw ContentException.At(file, state, json, Types.Missing("action", name));

        var plan = new ActionPlan(file, $"{state}: {name}", name, type);
        var fields = type.GetFields(BindingFlags.Instance | BindingFlags.Public);
        if (typeof(IFreeParameters).IsAssignableFrom(type)) plan.freeParameters = ContentException.Expect<JObject>(file, plan.place, value);
        else if (value is JObject arguments)
        {
            foreach (var (key, argument) in arguments)
            {
                var field = Find(key) ?? Find(type.GetCustomAttribute<OtherNameAttribute>()?.ParameterOf(key))
                    ?? throw ContentException.At(file, plan.place, argument!, $"'{key}' is none of its parameters ({string.Join(", ", fields.Select(f => f.Name))})");
                if (plan.parameters.Exists(p => p.Field == field)) throw ContentException.At(file, plan.place, argument!, $"'{key}' gives {field.Name} a second time");
                plan.parameters.Add((field, argument!));
            }
        }
        else if (fields.Length > 0) plan.parameters.Add((fields[0], value)); // a lone value is the first parameter; a class's own come before its base's
        else throw ContentException.At(file, plan.place, value, "it takes no parameters");
        return plan;

        FieldInfo? Find(string? name) => fields.FirstOrDefault(f => f.Name.Equals(name, StringComparison.OrdinalIgnoreCase));
    }

    private JObject? freeParameters;

    public MachineAction Make(MachineGraph graph, string state, MachineScope scope)
    {
        var action = (MachineAction)Activator.CreateInstance(type)!;
        try
        {
            foreach (var (field, value) in parameters) Fill(action, field, value, scope);
            if (freeParameters is not null) ((IFreeParameters)action).Fill(freeParameters, (json, isText) => Read(json, isText, scope), name => scope.Need(name));
        }
        catch (Exception e) when (e is FormatException or ArgumentException or InvalidCastException)
        {
            throw graph.Fault($"{state}: {Name}", e.Message);
        }

        return action;
    }

    private void Fill(MachineAction action, FieldInfo field, JToken value, MachineScope scope)
    {
        if (typeof(IParameter).IsAssignableFrom(field.FieldType))
            field.SetValue(action, Bind((IParameter?)field.GetValue(action) ?? (IParameter)Activator.CreateInstance(field.FieldType)!, value, scope));
        else if (field.FieldType.GetElementType() is { } item && typeof(IParameter).IsAssignableFrom(item))
        {
            var items = (JArray)value;
            var list = Array.CreateInstance(item, items.Count);
            for (var i = 0; i < items.Count; i++) list.SetValue(Bind((IParameter)Activator.CreateInstance(item)!, items[i], scope), i);
            field.SetValue(action, list);
        }
        else if (field.FieldType == typeof(MachineEvent)) field.SetValue(action, new MachineEvent((string)value!));
        else if (field.FieldType.IsEnum) field.SetValue(action, Enum.Parse(field.FieldType, (string)value!));
        else if (typeof(EngineObject).IsAssignableFrom(field.FieldType) && field.FieldType != typeof(SceneObject))
            field.SetValue(action, Assets.Find(field.FieldType, (string)value!) ?? throw new FormatException($"there is no {field.FieldType.Name} at '{value}'"));
        else field.SetValue(action, value.ToObject(field.FieldType));
    }

    private IParameter Bind(IParameter parameter, JToken value, MachineScope scope)
    {
        parameter.Bind(Read(value, isText: parameter is In<string>, scope));
        return parameter;
    }

    private Expression Read(JToken json, bool isText, MachineScope scope)
    {
        if (json is not JValue { Value: string text }) return Expression.Constant(MachineGraph.ReadValue(file, place, json));
        if (!isText) return Expression.Parse(text, scope.Find);
        if (text.StartsWith('$')) return Expression.Parse(text[1..], scope.Find);
        if (scope.Find(text) is not null) throw new FormatException($"'{text}' is a variable, which stands as \"${text}\" here; the text itself would be \"$'{text}'\"");
        return Expression.Constant(Value.Of(text));
    }
}

/// <summary>For an action whose parameters have names of the file's own choice, such as variables.</summary>
internal interface IFreeParameters
{
    void Fill(JObject json, Func<JToken, bool, Expression> read, Func<string, Variable> variable);
}
