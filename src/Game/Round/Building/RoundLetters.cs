namespace Pexil.Game;

/// <summary>Puts letters and their shadows into the boxes, and tells the letters when to come and how to leave.</summary>
internal sealed class RoundLetters(bool byLetters, SceneObject? extra)
{
    public const float Apart = 0.15f;

    // Nearer than the narrowest gap, one letter's white edge would cover the other.
    private const float NarrowestGap = 6, WidestGap = 30, JumpRoom = 1.7f, Depth = -22, BehindLetter = 0.05f;
    private static readonly Color ShadowColor = new(0.364f, 0.454f, 0.67f, 0.65f);

    /// <summary>In the order of their making, apostrophes included.</summary>
    public List<SceneObject> All { get; } = [];

    /// <summary>How long a box takes to arrive.</summary>
    public float BoxSeconds => byLetters ? 0.5f : 1.15f;

    private Vector3 Scale => byLetters ? new(0.198f, 0.198f, 1) : new(0.18f, 0.18f, 1);

    public void Add(string key, SceneObject slot)
    {
        if (byLetters) slot.Transform.LocalPosition += new Vector3(0, -10, 0);
        if (key == RoundNames.Apostrophe) key = LetterTemplates.Apostrophe;
        var isApostrophe = key == LetterTemplates.Apostrophe;
        if (AssetPackContainer.Instance.LoadObjectFromPack(key, AssetPackType.Letters) is not { } template)
        {
            Report.Error("There is no letter '{0}': it is left out", key);
            return;
        }

        var letter = template.Copy(slot.Transform);
        letter.Name = RoundNames.Letter + key;
        letter.Transform.LocalScale = Scale;
        letter.Transform.LocalPosition = new(0, 0, Depth);
        All.Add(letter);
        if (isApostrophe)
        {
            Center(letter, letter);
            return;
        }

        var body = letter.Transform.Children[0];
        body.Name = RoundNames.Runner + key;
        if (Machines.On(body) is { } machine)
        {
            machine.Graph = Assets.Need<MachineGraph>("PexilGame_PlayableLetterBehavior");
            machine.IsEnabled = true;
        }

        if (AddShadow(key, slot, body.Transform.Position + new Vector3(0, 0, BehindLetter)) is { } shadow)
        {
            Center(letter, shadow);
            if (key.Contains("S.") && !key.Contains("S..")) SetHeights(letter, 18, shadow, -9);
            if (key.Contains("D'")) SetHeights(letter, 10, shadow, 10);
        }

        if (extra?.Copy(body.Transform) is { } added) added.IsOn = true;
    }

    private SceneObject? AddShadow(string key, SceneObject slot, Vector3 place)
    {
        if (AssetPackContainer.Instance.LoadObjectFromPack(key, AssetPackType.LetterSkins) is not { } template) return null;
        var source = template.Transform.Children.FirstOrDefault(c => c.Name.Contains("FLAT")) ?? template;
        var shadow = source.Copy(slot.Transform);
        shadow.Name = RoundNames.Shadow + key;
        shadow.Transform.LocalScale = Scale;
        shadow.Transform.Position = place;
        foreach (var material in shadow.Get<Renderer>()?.Materials ?? []) material.Color = ShadowColor;
        return shadow;
    }

    /// <summary>Puts the middle of what is seen where the slot is.</summary>
    private static void Center(SceneObject letter, SceneObject visible)
    {
        var offset = new Vector3(GetBoundsSize.GetBoundsAll(visible).Center.X - visible.Transform.Position.X, 0, 0);
        visible.Transform.Position -= offset;
        letter.Transform.Position -= offset;
    }

    private static void SetHeights(SceneObject letter, float y, SceneObject shadow, float shadowY)
    {
        letter.Transform.SetLocalY(y);
        shadow.Transform.SetLocalY(shadowY);
    }

    /// <summary>When each letter pops up. WaitTime2 is for graphs in which all leave together; the shipped one reads only WaitTime.</summary>
    public void SetTimes(float start)
    {
        for (var i = 0; i < All.Count; i++)
        {
            if (Machines.On(All[i].Transform.Children[0]) is not { } machine) continue;
            machine.Set("WaitTime", start + Apart * i);
            machine.Set("WaitTime2", Apart * (All.Count - i) + 0.5f);
        }
    }

    // The stamp: the paper strip below the letters of a syllable ------------------------------------------------------

    public void PrepareStamp(SceneObject box, string sound)
    {
        if (box.FindChild(RoundNames.Stamp) is not { } stamp) return;
        if (stamp.Get<MeshRenderer>() is { } renderer) renderer.IsEnabled = !byLetters;
        if (byLetters) return;
        var slots = stamp.Transform.Children;
        if (slots.Count >= 2) MoveTogether(stamp.Transform, slots);
        var shadows = GetBoundsSize.GetBounds(stamp, RoundNames.Shadow);
        if (stamp.Get<MeshFilter>() is { } filter) filter.Mesh = StampStrip.Make(shadows.Size.X / stamp.Transform.WorldScale.X);
        var middle = new Vector3(stamp.Transform.Position.X - shadows.Center.X, 0, 0);
        foreach (var slot in slots) slot.Transform.Position += middle;
        Machines.On(stamp)?.Set("SyllableSoundName", sound);
        if (slots.Count >= 2) SetJumps(box, slots);
    }

    /// <summary>Closes the wide gaps, and opens those that are too narrow; the last letter stays where it is.</summary>
    private static void MoveTogether(Transform stamp, IReadOnlyList<SceneObject> slots)
    {
        var bounds = slots.Select(s => GetBoundsSize.GetBounds(s, RoundNames.Shadow)).ToArray();
        var scale = stamp.WorldScale.X;
        for (var i = 0; i < slots.Count - 1; i++)
        {
            var gap = bounds[i + 1].Min.X - bounds[i].Max.X;
            var move = gap - Math.Clamp(gap, NarrowestGap * scale, WidestGap * scale);
            for (var j = 0; j <= i; j++) slots[j].Transform.Position += new Vector3(move, 0, 0);
        }
    }

    /// <summary>Before they run off, the letters of a syllable spread over the width of their box.</summary>
    private static void SetJumps(SceneObject box, IReadOnlyList<SceneObject> slots)
    {
        var boxBounds = GetBoundsSize.GetBounds(box);
        var widths = slots.Select(s => JumpRoom * GetBoundsSize.GetBounds(s, RoundNames.Glyph).Size.X).ToArray();
        var gap = (boxBounds.Size.X - widths.Sum()) / (slots.Count - 1);
        var target = boxBounds.Min.X + widths[0] / 2;
        for (var i = 0; i < slots.Count; i++)
        {
            if (i > 0) target += (widths[i - 1] + widths[i]) / 2 + gap;
            if (slots[i].Transform.Children.FirstOrDefault() is not { } letter || letter.Name.Contains(LetterTemplates.Apostrophe)) continue;
            Machines.On(letter.Transform.Children[0])?.Set("XPosForJump", (target - letter.Transform.Position.X) * slots[i].Transform.WorldScale.X);
        }
    }
}
