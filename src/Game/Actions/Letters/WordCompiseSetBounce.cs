namespace Pexil.Game;

/// <summary>Lays the letters, or the stamps of the syllables, out as one word: writes to each machine where its object goes.</summary>
public sealed class WordCompiseSetBounce : GameAction
{
    private const float Widening = 1.15f, HalfSpace = 300;

    /// <summary>Between two letters, in units of their size.</summary>
    public In<float> Interval = new();

    public In<int> LetterNum = new(), PersNum = new();

    public override void OnEnter()
    {
        Finish();
        if (Object is not { } row) return;
        var containers = row.Transform.Children.ToArray();
        var byLetters = RoundNames.ByLetters;
        var pieces = row.Walk().Where(o => o.Name is RoundNames.Dash or RoundNames.Apostrophe || o.Name.Contains(byLetters ? RoundNames.Slot : RoundNames.Stamp)).ToList();
        foreach (var piece in pieces)
        {
            var isSign = piece.Name is RoundNames.Dash or RoundNames.Apostrophe;
            var part = byLetters && !isSign ? piece.Transform.Children.FirstOrDefault(c => !c.IsDestroyed) : piece;
            part?.Transform.SetParent(row.Transform);
        }

        foreach (var container in containers) container.Destroy();
        var word = row.Transform.Children.Where(c => !c.IsDestroyed).ToList();
        if (word.Count > 0) LayOut(word, byLetters);
    }

    private void LayOut(List<SceneObject> word, bool byLetters)
    {
        var scale = word[0].Transform.LocalScale.X;
        var gap = scale * (byLetters ? Interval.Value : 0);
        var bounds = word.ConvertAll(BoundsOf);
        var widths = bounds.ConvertAll(b => b.Size.X * Widening);
        var last = word.Count - 1;
        var total = last == 0 ? widths[0] / 2 : gap * last + widths[0] / 2 + widths[last] / 2 + widths.Skip(1).Take(last - 1).Sum();
        var center = (widths[0] - widths[last]) * 0.25f - total / 2;
        var space = RoundNames.SpellingOf(LetterNum.Value, PersNum.Value, byLetters).LastIndexOf(" ");
        for (var i = 0; i < word.Count; i++)
        {
            var shiftedCenter = center + (space < 0 ? 0 : i < space ? -HalfSpace * scale : HalfSpace * scale);
            var place = last == 0 ? 0 : shiftedCenter - (bounds[i].Center.X - word[i].Transform.Position.X);
            var machine = MachineOf(word[i], byLetters);
            machine?.Set("xBound", widths[i]);
            machine?.Set("xPos", place);
            if (byLetters) machine?.Set("angle", (i % 2 == 0 ? 1 : -1) * Chance.Between(2, 5));
            else StopLetters(word[i]);
            if (i < last) center += (widths[i] + widths[i + 1]) / 2 + gap;
        }
    }

    // A letter's machine sits on its own child, which is what moves.
    private static StateMachine? MachineOf(SceneObject piece, bool byLetters) =>
        Machines.On(piece) ?? (byLetters ? piece.Transform.Children.Select(c => Machines.On(c)).FirstOrDefault(m => m is not null) : null);

    /// <summary>The letters inside a stamp no longer move by themselves.</summary>
    private static void StopLetters(SceneObject stamp)
    {
        var holder = stamp.Transform.Children.FirstOrDefault(c => !c.IsDestroyed) ?? stamp;
        foreach (var slot in holder.Transform.Children)
            slot.Transform.Children.FirstOrDefault()?.Get<StateMachine>()?.Destroy();
    }

    private static Bounds BoundsOf(SceneObject o)
    {
        Bounds? bounds = null;
        foreach (var renderer in o.GetAllBelow<Renderer>(inactive: false))
            if (renderer.Bounds.Size != Vector3.Zero) bounds = bounds?.With(renderer.Bounds) ?? renderer.Bounds;
        return bounds ?? new(o.Transform.Position, Vector3.Zero);
    }
}
