namespace Pexil.Presentation;

// Controls that find their own places: below one another, or beside one another in a row.
public static partial class Gui
{
    private sealed class Flow(Vector2 room)
    {
        private Vector2 next = new(4, 4);
        private float? rowHeight;

        public Vector2 Used { get; private set; }

        /// <summary>What is left below.</summary>
        public Rect Rest => new(next.X, next.Y, room.X - next.X * 2, room.Y - next.Y - next.X);

        public void BeginRow() => rowHeight ??= 0;

        public void EndRow()
        {
            next = new(4, next.Y + (rowHeight ?? 0));
            rowHeight = null;
        }

        public Rect Take(Vector2 size, Vector2 margin)
        {
            var place = new Rect(next.X, next.Y, size.X, size.Y);
            Used = Vector2.Max(Used, next + size + margin);
            if (rowHeight is { } height)
            {
                rowHeight = Math.Max(height, size.Y + margin.Y);
                next.X += size.X + margin.X;
            }
            else next.Y += size.Y + margin.Y;
            return place;
        }
    }

    private static readonly Stack<Flow> Flows = new();
    private static readonly Dictionary<int, Vector2> Contents = [];

    /// <summary>The next place for something of that size.</summary>
    public static Rect Next(Vector2 size) => Flows.Peek().Take(size, Skin.Label.Margin);

    /// <summary>What is left of the present window or view.</summary>
    public static Rect Rest => Flows.Peek().Rest;

    public static void Row(Action content)
    {
        Flows.Peek().BeginRow();
        content();
        Flows.Peek().EndRow();
    }

    /// <summary>Fills the rest with a view of what the content takes, both scroll bars always shown.</summary>
    public static Vector2 ScrollView(Vector2 scroll, Action content)
    {
        var id = ++controls;
        scroll = BeginScrollView(Rest, scroll, Contents.GetValueOrDefault(id), true, true);
        content();
        Contents[id] = End();
        return scroll;
    }

    public static void Label(string text) => Label(Next(Skin.Label.CalcSize(text)), text);

    public static bool Button(GuiContent content, bool on = false) => Button(Next(Skin.Button.CalcSize(content)), content, on: on);

    public static bool Toggle(bool on, string text) => Toggle(Next(Skin.Button.CalcSize(text)), on, text);

    public static string TextField(string text, float width = 120, string? name = null) =>
        TextField(Next(Skin.TextField.CalcSize("|") with { X = width }), text, name);
}
