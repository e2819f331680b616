using System.Globalization;

namespace Pexil.Game;

/// <summary>The row of boxes along the lower edge, one for each letter or syllable, with hyphens, apostrophes and spaces between them.</summary>
internal sealed class RoundRow(RoundLetters letters, SceneObject holderTemplate, SceneObject? dash, SceneObject? apostrophe)
{
    private const float Unit = 375, LargestScale = 1.3f, SignWidth = 0.5f, SpaceWidth = 0.66f, SignScale = 0.25f;
    private const float FirstBoxAfter = 0.7f, BoxesApart = 0.15f, MostDelay = 0.1f, Depth = -1000, FallsFrom = 3860;

    // The width of a box with one to six letters, and with any other number.
    private static readonly float[] Widths = [1, 1.56f, 1.87f, 2.1f, 2.3f, 2.58f, 2.85f];

    // A space takes room and has no object.
    private readonly List<(string Text, float Width, SceneObject? Box)> entries = [];
    private int lastColour = -1;

    public SceneObject? FirstBox => entries.Find(e => e.Box is not null).Box;

    /// <summary>Seconds until the last box stands.</summary>
    public float LandedAfter(int count) => letters.BoxSeconds + BoxesApart * count + FirstBoxAfter + MostDelay;

    public void Build(List<string> spelling, List<string> sounds, Transform parent)
    {
        foreach (var text in spelling) entries.Add(MakeEntry(text));
        var camera = Camera.Main!;
        camera.Owner.Get<WidestView>()?.Keep();
        var total = entries.Sum(e => e.Width);
        var scale = Math.Min(camera.Shown.Width / total / Unit, LargestScale);
        var half = Unit / 2 * scale;
        var moves = new BoxMoves();
        var x = -total * half;
        for (var i = 0; i < entries.Count; i++)
        {
            var (text, width, box) = entries[i];
            x += width * half;
            if (box is not null)
            {
                var holder = Place(text, box, new(x, -camera.HalfHeight + half, Depth), scale, parent);
                SetVariables(Machines.On(holder)!, holder, box, moves, FirstBoxAfter + BoxesApart * i + Chance.Between(0, MostDelay));
                letters.PrepareStamp(box, sounds.ElementAtOrDefault(i) ?? "");
            }

            x += width * half;
        }
    }

    private (string, float, SceneObject?) MakeEntry(string text) => text switch
    {
        RoundNames.Dash => (text, SignWidth, MakeSign(dash, text)),
        RoundNames.Apostrophe => (text, SignWidth, MakeSign(apostrophe, text)),
        " " => (text, SpaceWidth, null),
        _ => MakeBox(text),
    };

    private static SceneObject? MakeSign(SceneObject? template, string name)
    {
        if (template?.Copy() is not { } sign) return null;
        sign.Name = name;
        return sign;
    }

    private (string, float, SceneObject?) MakeBox(string syllable)
    {
        var keys = AlphabetsOld.instance.DivideWordToLetters(syllable, '/');
        var width = Widths[keys.Count is >= 1 and <= 6 ? keys.Count - 1 : 6];
        var colour = ChooseColour(keys.FirstOrDefault() ?? "");
        if (AssetPackContainer.Instance.LoadObjectFromPack(string.Create(CultureInfo.InvariantCulture, $"PEX_{keys.Count}_{colour}"), AssetPackType.GamePexil) is not { } template)
        {
            Report.Error("There is no box for {0} letters: '{1}' is left out", keys.Count, syllable);
            return (syllable, width, null);
        }

        lastColour = colour;
        var box = template.Copy();
        box.Name = RoundNames.Box;
        for (var i = 0; i < keys.Count; i++)
            if (box.FindChild(RoundNames.Slot + (i + 1)) is { } slot) letters.Add(keys[i], slot);
        return (syllable, width, box);
    }

    /// <summary>Neither the neighbour's colour nor one in which the first letter would be lost.</summary>
    private int ChooseColour(string firstLetter)
    {
        var alphabets = AlphabetsOld.instance;
        var unfitting = (alphabets.LetterColor.GetValueOrDefault(firstLetter) is { } name ? alphabets.BadColors.GetValueOrDefault(name) : null) ?? "";
        var colours = Enumerable.Range(1, 6).ToList();
        var fitting = colours.FindAll(c => c != lastColour && !unfitting.Split('_').Contains(c.ToString(CultureInfo.InvariantCulture)));
        return Chance.OneOf(fitting.Count > 0 ? fitting : colours);
    }

    private SceneObject Place(string text, SceneObject box, Vector3 place, float scale, Transform parent)
    {
        var container = new SceneObject(RoundNames.Container + text);
        container.Transform.Position = place;
        container.Transform.LocalScale = new(scale, scale, 1);
        var holder = holderTemplate.Copy(container.Transform);
        holder.Transform.LocalScale = Vector3.One;
        box.Transform.SetParent(holder.Transform, keepWorld: false);
        var isSign = text is RoundNames.Dash or RoundNames.Apostrophe;
        box.Transform.LocalPosition = text switch { RoundNames.Dash => new(0, -50, 0), RoundNames.Apostrophe => new(0, 50, 0), _ => default };
        box.Transform.LocalScale = isSign ? new(SignScale) : Vector3.One;
        // A sign stands still: the clips move the child named BOX, which is empty here.
        if (isSign) _ = new SceneObject(RoundNames.Box, holder.Transform);
        holder.Transform.LocalPosition = new(0, FallsFrom, 0);
        container.Add<EmptyObject_Destroyer>();
        container.Transform.SetParent(parent);
        if (holder.Get<ClipPlayer>() is { } clips) clips.IsEnabled = true;
        return holder;
    }

    private static void SetVariables(StateMachine machine, SceneObject holder, SceneObject box, BoxMoves moves, float delay)
    {
        var isBig = box.FindChild(RoundNames.Slot + 3) is not null;
        machine.Set("WaitTime", delay);
        machine.Set("AnimName", (isBig ? "BoxXX_In_" : "Box_In_") + moves.Fall);
        machine.Set("PrigName", (isBig ? "BoxXX_" : "Box_") + moves.Jump);
        if (box.Name is RoundNames.Dash or RoundNames.Apostrophe) return;
        machine.Set("Ten_GO", box.FindChild(RoundNames.Ground));
        machine.Set("Box_Tex_GO", box.Transform.Children.FirstOrDefault());
        // An apostrophe doesn't run, and need not come home.
        var runners = box.GetAllBelow<StateMachine>(inactive: false).Select(m => m.Owner).Where(o => o.Name.StartsWith(RoundNames.Runner, StringComparison.Ordinal));
        machine.Set("countNeeded", runners.Distinct().Count());
    }

    /// <summary>How the boxes of this round fall and jump.</summary>
    private sealed class BoxMoves
    {
        public int Fall { get; } = Chance.Whole(1, 2);
        public string Jump { get; } = Chance.Unit() < 0.5f ? "Prig" : "Skok";
    }
}
