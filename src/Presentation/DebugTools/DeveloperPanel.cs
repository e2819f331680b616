using System.Globalization;
using System.Reflection;

namespace Pexil.Presentation;

/// <summary>
/// Two windows over the game for whoever works on it: all objects, and the chosen one with its values and whatever can be started on it.
/// Nothing of this exists until it is opened, which only a debug build does.
/// </summary>
public sealed class DeveloperPanel : Component
{
    private static readonly Type[] Tools = [typeof(Mesh_Debugger), typeof(SceneObject_Rename), typeof(CopyObjectsInHierarhyTools)];

    private readonly ObjectsWindow objects = new() { title = "Objects", windowRect = new(10, 10, 220, 400) };
    private readonly GuiWindow details;
    private SceneObject? shield;
    private string[] movers = [];

    public DeveloperPanel() => details = new(_ => ShowDetails()) { title = "Choose an object", windowRect = new(240, 10, 330, 400) };

    /// <summary>The object whose values are shown.</summary>
    public SceneObject? Chosen { get => objects.Chosen; set => objects.Chosen = value; }

    public static void Toggle()
    {
        if (Search.First<DeveloperPanel>() is { } open)
        {
            open.Owner.Destroy();
            return;
        }

        var o = new SceneObject(nameof(DeveloperPanel));
        o.SurviveScenes();
        o.Add<DeveloperPanel>();
    }

    protected override void Wake()
    {
        objects.Show();
        details.Show();
        shield = new("Shield", Transform);
        shield.Add<BoxCollider>().Size = new(1e5f, 1e5f, 0);
        Run().Forget();
    }

    protected override void Destroyed() => Gui.KeyboardControl = 0;

    private async Task Run()
    {
        while (objects.is_visible || details.is_visible)
        {
            await Wait.EndOfFrame(WhileAlive);
            try
            {
                Gui.Run(DrawWindows);
            }
            catch (Exception e)
            {
                // Some value cannot be shown: that must not close the windows.
                Report.Exception(e, Chosen);
                Chosen = null;
            }

            KeepTouches();
        }

        Owner.Destroy();
    }

    private void DrawWindows()
    {
        objects.Draw();
        details.Draw();
        GuiHelper.DisplayTooltip(0.5f);
    }

    /// <summary>No object behind a window is touched. What scrolls by the pointer alone still does.</summary>
    private void KeepTouches()
    {
        shield!.IsOn = Gui.IsMouseOver;
        if (Camera.Main is { } camera) shield.Transform.Position = camera.Transform.Position + camera.Transform.Forward * camera.Near;
    }

    private void ShowDetails()
    {
        if (Chosen.Live() is not { } chosen) return;
        details.title = chosen.Name;
        chosen.IsOn = Gui.Toggle(chosen.IsOn, chosen.Path);
        var place = chosen.Transform;
        ValueField.Show("position", typeof(Vector3), () => place.LocalPosition, value => place.LocalPosition = (Vector3)value!);
        // The lines about movers come and go. During a touch they stay, so that nothing below them slips away from under the finger.
        if (Touches.Count == 0) movers = [.. MoversOf(chosen)];
        foreach (var mover in movers) Gui.Label(mover);
        Gui.Row(() =>
        {
            foreach (var tool in Tools)
                if (Gui.Button("+ " + tool.Name)) chosen.Add(tool);
        });
        foreach (var component in chosen.GetAll<Component>().ToArray()) Show(component);
    }

    /// <summary>Why does it move? What is at work on the object and on all that it stands on.</summary>
    public static IEnumerable<string> MoversOf(SceneObject selected)
    {
        for (var o = selected; o is not null; o = o.Transform.Parent?.Owner)
        {
            var tweens = Tween.Of(o).Select(t => $"tween {t.What} of {Seconds(t.Duration)}");
            foreach (var mover in o.Components.SelectMany(MoversOf).Concat(tweens)) yield return o == selected ? mover : $"{o.Name}: {mover}";
        }
    }

    private static IEnumerable<string> MoversOf(Component component) => component switch
    {
        ClipPlayer { IsPlaying: true } player => player.States.Where(s => s.IsEnabled).Select(s => $"clip {s.Name} at {Seconds(s.Time)}"),
        Animator { IsRunning: true } animator when animator.Current() is { Name: not null } state => [$"animator in {state.Name} at {Seconds(state.NormalizedTime * state.Length)}"],
        StateMachine { Graph: { } graph } machine => [$"graph {graph.Name} in {machine.State}"],
        _ => [],
    };

    private static string Seconds(float time) => string.Create(CultureInfo.InvariantCulture, $"{time:0.0} s");

    private static void Show(Component component)
    {
        component.IsEnabled = Gui.Toggle(component.IsEnabled, component.GetType().Name);
        foreach (var member in TypeTable.Of(component.GetType()).Members)
            if (member.Name != nameof(IsEnabled)) ValueField.Show(member.Name, member.Type, () => member.Get(component), value => member.Set(component, value));
        if (component is Renderer { SharedMaterials: [var material, ..] }) Show(material);

        var operations = component.GetType().GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly)
            .Where(m => m.ReturnType == typeof(void) && m.GetParameters().Length == 0 && !m.IsSpecialName);
        Gui.Row(() =>
        {
            foreach (var operation in operations)
                if (Gui.Button(operation.Name)) TypeTable.Of(component.GetType()).Call(component, operation.Name, null);
        });
    }

    private static void Show(Material material)
    {
        Gui.Label(material.Shader.Name);
        foreach (var property in (ShaderInfo?)material.Shader ?? Enumerable.Empty<Property>())
        {
            switch (property)
            {
                case BoolProperty p: Field(p.Get(material), value => p.Set(material, value)); break;
                case FloatProperty p: Field(p.Get(material), value => p.Set(material, value)); break;
                case IntProperty p: Field(p.Get(material), value => p.Set(material, value)); break;
                case ColorProperty p: Field(p.Get(material), value => p.Set(material, value)); break;
                case VectorProperty p: Field(p.Get(material), value => p.Set(material, value)); break;
                case EnumProperty p: Field(p.GetName(material) ?? "", value => p.SetName(material, value)); break;
            }

            void Field<T>(T now, Action<T> set) => ValueField.Show(property.Description, typeof(T), () => now, value => set((T)value!));
        }
    }

    /// <summary>The tree of all objects.</summary>
    private sealed class ObjectsWindow() : GuiWindow(null)
    {
        private readonly List<(SceneObject Object, int Depth)> lines = [];
        private Vector2 scroll;
        private int treeVersion = -1;
        private double restsUntil;

        public SceneObject? Chosen { get; set; }

        protected override void DrawBody()
        {
            // Touches leave a trail for a moment: rows that came and went with it would slip away under the finger.
            if (Touches.Count > 0) restsUntil = Clock.RealTime + 1;
            if (treeVersion < 0 || treeVersion != Stage.TreeVersion && Clock.RealTime > restsUntil) ReadTree();
            var height = GuiHelper.TextHeight(Gui.Skin.Button, "|");
            scroll = GuiHelper.GridView(Gui.Rest, scroll, new(0, 1, 400, height), 1, lines.Count, false, true, (area, _, row) =>
            {
                var (o, depth) = lines[row];
                if (!o.IsLive()) return;
                var name = (o.IsActive ? "" : "· ") + o.Name;
                if (Gui.Button(area with { X = area.X + depth * 10, Width = GuiHelper.TextWidth(Gui.Skin.Button, name) }, name, on: o == Chosen)) Chosen = o;
            });
        }

        private void ReadTree()
        {
            treeVersion = Stage.TreeVersion;
            lines.Clear();
            foreach (var o in Search.Objects(inactive: true))
            {
                var depth = 0;
                for (var t = o.Transform.Parent; t is not null; t = t.Parent) depth++;
                lines.Add((o, depth));
            }
        }
    }
}
