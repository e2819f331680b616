namespace Pexil.Scenarios;

internal sealed class StageComponentsAdd : Stage
{
    public override void Init(string commandName, string[] args)
    {
        IsFinished = true;
        foreach (var o in GatherObjects<SceneObject>())
            foreach (var type in ComponentTypes(args)) o.EnsureComponent(type);
    }

    /// <summary>By the names that scene files use; others are passed over.</summary>
    public static IEnumerable<Type> ComponentTypes(string[] names) =>
        names.Select(TypeTable.Find).OfType<Type>().Where(typeof(Component).IsAssignableFrom);
}

internal sealed class StageComponentsEnable : Stage
{
    public override void Init(string commandName, string[] args)
    {
        IsFinished = true;
        foreach (var o in GatherObjects<SceneObject>())
            foreach (var type in StageComponentsAdd.ComponentTypes(args)) o.Get(type).SetEnabled(commandName.EndsWith("enable", StringComparison.Ordinal));
    }
}

internal sealed class StageComponentsRemove : Stage
{
    public override void Init(string commandName, string[] args)
    {
        IsFinished = true;
        foreach (var o in GatherObjects<SceneObject>())
            foreach (var type in StageComponentsAdd.ComponentTypes(args)) o.Get(type)?.Destroy();
    }
}

/// <summary>Destroys the line's objects, or what stands at a path below each of them.</summary>
internal sealed class StageDestroy : Stage
{
    public override void Init(string commandName, string[] args)
    {
        IsFinished = true;
        var child = ArgAt(args, 0);
        if (child == "") GatherObjects<EngineObject>().ForEach(o => o.Destroy());
        else GatherObjects<SceneObject>().ForEach(o => o.Find(child)?.Destroy());
    }
}

/// <summary>Sets the filters of object groups.</summary>
internal sealed class StageFilter : Stage
{
    public override void Init(string commandName, string[] args)
    {
        IsFinished = true;
        foreach (var group in GatherObjects<SceneObjectGroup>(useGroup: false))
        {
            group.FilterName = FindArg(args, "name", group.FilterName);
            group.FilterTag = FindArg(args, "tag", group.FilterTag);
            if (FindArg(args, "layers") is { Length: > 0 } layers) group.FilterLayers = Layers.Mask(layers.Split('+'));
            Switch("children", ref group.FilterChildren);
            Switch("inverse", ref group.FilterInverse);
            Switch("regex", ref group.FilterRegex);
            Switch("path", ref group.FilterPath);
        }

        void Switch(string name, ref bool field)
        {
            if (FindArg(args, name) is { Length: > 0 } value) field = ParseIntDefault(value, 0) != 0;
        }
    }
}

internal sealed class StageGetParent : Stage
{
    public override void Init(string commandName, string[] args)
    {
        IsFinished = true;
        StoreObject(this, args, MainObject<SceneObject>()?.Transform.Parent?.Owner);
    }

    /// <summary>Stores an object in a variable. The arguments are its name and, if only this thread or macro is to know it, a 0.</summary>
    public static void StoreObject(Stage stage, string[] args, SceneObject? o) =>
        (stage.IntArgAt(args, 1, 1) != 0 ? ScenarioPlayer.Globals : stage.Variables).SetObjVar(ArgAt(args, 0), o, addBrackets: true);
}

internal sealed class StageGetScenario : Stage
{
    public override void Init(string commandName, string[] args)
    {
        IsFinished = true;
        StageGetParent.StoreObject(this, args, ScenarioPlayer.Owner);
    }
}

/// <summary>Puts the objects of the lines below under that of the line.</summary>
internal sealed class StageParent : Stage
{
    public override void Init(string commandName, string[] args)
    {
        IsFinished = true;
        var parent = MainObject<SceneObject>()?.Transform;
        foreach (var o in GatherObjects<SceneObject>(includeThis: false)) o.Transform.SetParent(parent);
    }
}

internal sealed class StageSetActive : Stage
{
    public override void Init(string commandName, string[] args)
    {
        IsFinished = true;
        var isOn = IntArgAt(args, 0, 1) != 0;
        foreach (var o in GatherObjects<SceneObject>()) o.IsOn = isOn;
    }
}

internal sealed class StageShowHide : Stage
{
    public override void Init(string commandName, string[] args)
    {
        IsFinished = true;
        var (allComponents, others, behaviours) = (ArgsContain(args, "all"), FindIntArg(args, "NB", 1) != 0, FindIntArg(args, "B", 1) != 0);
        foreach (var o in GatherObjects<SceneObject>()) o.EnableAllComponents(commandName == "show", allComponents, others, behaviours);
    }
}
