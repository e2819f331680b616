using Pexil.Alphabet;
using static Pexil.Game.ModeType;

namespace Pexil.Game.Tests;

/// <summary>Whole rounds, played by a finger on the real scene.</summary>
public class RoundTests : GamePlay
{
    public RoundTests() => Launcher.Prepare();

    private static void Read(string language, ModeType mode)
    {
        Config.AppState.instance!.CurrentLang = Enum.Parse<OrunAppUILang>(language);
        Get<ReadingModeService>().CurrentMode = mode;
    }

    private static List<StateMachine> Running() => [.. Search.Named("/Letters")!.GetAllBelow<StateMachine>().Where(m => m.State is "Hop" or "Run" or "Walk")];

    [Theory]
    [InlineData("en", Letters, CharacterType.Cat)]
    [InlineData("ru", Letters, CharacterType.Crane)] // two words
    [InlineData("ru", Syllables, CharacterType.Ufo)] // syllables of one letter
    [InlineData("de", Syllables, CharacterType.Pig)] // one syllable of seven letters
    [InlineData("fr", Syllables, CharacterType.Owl)]
    [InlineData("es", Letters, CharacterType.Ostrich)]
    [InlineData("pt", Letters, CharacterType.Umbrella)] // a hyphen
    [InlineData("it", Letters, CharacterType.Butterfly)] // doubled letters
    [InlineData("tr", Letters, CharacterType.Apple)]
    [InlineData("uk", Letters, CharacterType.Hamster)] // an apostrophe, alone
    [InlineData("uk", Syllables, CharacterType.Hamster)] // and within a syllable
    [InlineData("zh", Letters, CharacterType.XRayFish)] // a hyphen and a space
    public void A_round_is_played_to_its_end_and_the_next_one_follows(string language, ModeType mode, CharacterType character)
    {
        Read(language, mode);
        var player = RoundPlayer.Begin(character);
        var caught = 0;
        // The first letter is let go in the wrong place: it runs on, and is caught again.
        player.LetGoAt = _ => caught++ == 0 ? new(0, 500) : null;
        player.Finish();
        var scene = Scenes.Active;
        StepUntil(() => Scenes.Active != scene);
        Assert.Equal(nameof(PexilSceneName.PexilMiniGame), Scenes.Active.Name);
    }

    [Fact]
    public void A_round_without_mistakes_leaves_the_log_empty()
    {
        Read("en", Letters);
        var log = ReportLog.Begin();
        RoundPlayer.Begin(CharacterType.Apple).Finish();
        Assert.Empty(log.Lines);
    }

    [Fact]
    public void A_round_is_heard()
    {
        Read("de", Syllables);
        var heard = NoteSounds();
        var player = RoundPlayer.Begin(CharacterType.Zebra);
        // The first letter and the first part of the picture are let go over a wrong box.
        var missed = new HashSet<bool>();
        player.LetGoAt = thing => missed.Add(thing.Name.StartsWith("LETTER_")) ? new(600, -650) : null;
        player.Finish();
        string[] expected = ["Letter_In", "de/letters/Z", "Miss", "Snap", "de/syllables/ZEH", "Lift", "de/words/ZEBRA", "Rocket", "Bang"];
        Assert.Equal(expected, expected.Where(heard.Contains).OrderBy(heard.IndexOf));
        Assert.Equal(2, heard.Count(s => s == "Miss"));
    }

    [Fact]
    public void A_box_that_speaks_again_says_its_letters_again()
    {
        Read("de", Syllables);
        var player = RoundPlayer.Begin(CharacterType.Cow);
        StateMachine? stamp = null;
        player.PlayUntil(() => (stamp = Search.Named("/Row")!.GetAllBelow<StateMachine>().FirstOrDefault(m => m.State == "Tail")) is not null);
        StepUntil(() => stamp!.State == "Idle");
        var heard = NoteSounds();
        stamp!.Send("SAY");
        StepUntil(() => stamp.State == "Tail");
        Assert.Equal(["de/letters/K", "de/letters/U", "de/letters/H", "de/syllables/KUH"], heard);
    }

    [Theory]
    [InlineData(Letters)]
    [InlineData(Syllables)]
    public void A_touched_letter_speaks_to_its_end_however_quickly_the_boxes_fill_up(ModeType mode)
    {
        Read("de", mode);
        var player = RoundPlayer.Begin(CharacterType.Ostrich);
        player.Speed = 200;
        player.Finish();
        Assert.Empty(player.Silenced);
    }

    [Theory]
    [InlineData(CharacterType.Clown)]
    [InlineData(CharacterType.Pig)]
    public void No_white_edge_covers_the_next_letter_of_a_syllable(CharacterType character)
    {
        Read("de", Syllables);
        RoundPlayer.Begin(character);
        var letters = Globals.Get<SceneObject>("PEX_Row")!.GetAllBelow<GlyphRenderer>().Where(g => g.Owner.Name.StartsWith(RoundNames.Shadow)).Select(g => g.Bounds).ToArray();
        var edge = letters[0].Size.Y * (Typeface.BigEdge - Typeface.BigOutline) / 2 / (Typeface.Baseline + Typeface.BigOutline);
        Assert.All(letters.Zip(letters.Skip(1)), pair => Assert.True(pair.Second.Min.X - pair.First.Max.X > edge));
    }

    [Theory]
    [InlineData(CharacterType.Zebra, "BACK_LEGS", "FRONT_LEGS")]
    [InlineData(CharacterType.Nest, "LEFT_EGG", "MIDDLE_EGG")] // the third egg has another colour
    [InlineData(CharacterType.Lobster)] // each claw is the other's mirror image
    public void Parts_that_look_alike_may_go_to_each_others_places(CharacterType character, params string[] alike)
    {
        Read("en", Letters);
        var player = RoundPlayer.Begin(character);
        player.SwapsParts = true;
        var called = new List<string>();
        player.PlayUntil(() =>
        {
            var calling = Search.Named("/Stage")!.GetAllBelow<HighlightingDetail>().Select(h => h.Name[..^5]).ToList();
            if (calling.Count > 1) called.AddRange(calling);
            // Nobody is shown what he does already.
            Assert.False(Search.Named("/Hand")!.Need<PictureRenderer>().IsEnabled);
            // Each part has a name of its own, by which the hand finds its place.
            Assert.All(Search.Named("/" + RoundNames.LooseParts)!.Transform.Children, part => Assert.NotNull(Globals.Get<SceneObject>("PEX_Pers")!.FindChild(part.Name + RoundNames.Copy)));
            // No other place stays green.
            Assert.DoesNotContain(Search.Named("/Stage")!.GetAllBelow<Renderer>(), r => r.SharedMaterials.Length > 1 && r.Owner.Get<HighlightingDetail>() is null);
            return RoundPlayer.Director.State == "Whole";
        });
        Assert.Equal(alike, called.Distinct().Order());
        Assert.All(Globals.Get<SceneObject>("PEX_Pers")!.GetAllBelow<Renderer>(), part => Assert.True(part.IsEnabled && !part.Name.EndsWith("_Copy"), part.Name));
    }

    [Fact]
    public void A_finished_picture_and_its_letters_answer_whoever_pats_them()
    {
        Read("en", Letters);
        var player = RoundPlayer.Begin(CharacterType.Cat);
        player.PlayUntil("Whole");
        Touches.Release(1);
        Seconds(0.2);
        Assert.Equal("en/words/KOSHKA", Pat(Globals.Get<SceneObject>("PEX_Pers")!));
        Seconds(1);
        StepUntil(() => RoundPlayer.Director.State == "Show");
        Seconds(0.2);
        foreach (var letter in "CAT")
        {
            var thing = Search.Named("/Row")!.FindChild("LETTER_" + letter)!;
            Assert.Equal("en/letters/" + letter, Pat(thing));
            // The one before is cut short, and nobody begins anew while he speaks.
            Assert.Single(Mixer.Playing, s => s.Clip.Address.StartsWith("en/"));
            Assert.Empty(Pat(thing));
        }

        static string Pat(SceneObject thing)
        {
            var heard = NoteSounds();
            Tap(GetBoundsSize.GetBounds(thing).Center);
            return heard.Find(s => s.Contains('/')) ?? "";
        }
    }

    [Theory]
    [InlineData(Letters, 9)]
    [InlineData(Syllables, 6)]
    public void Two_words_are_read_apart(ModeType mode, int firstWord)
    {
        Read("ru", mode);
        RoundPlayer.Begin(CharacterType.Crane).PlayUntil("Show");
        var pieces = Search.Named("/Row")!.Transform.Children.Select(c => GetBoundsSize.GetBounds(c)).ToList();
        var gaps = pieces.Zip(pieces.Skip(1), (a, b) => b.Min.X - a.Max.X).ToList();
        var space = gaps[firstWord - 1];
        gaps.RemoveAt(firstWord - 1);
        Assert.All(gaps, gap => Assert.InRange(gap, 15, space / 2));
    }

    [Fact]
    public void The_way_out_stands_in_the_corner_of_every_picture()
    {
        RoundPlayer.Begin(CharacterType.Cat);
        for (var width = 960; width <= 1280; width += 40)
        {
            // As in a new game: a round that has begun keeps its width.
            Screen.Resize(width, 720);
            Load("PexilMiniGame");
            var (exit, seen) = (Search.Named("/Buttons/Exit")!.Need<BoxCollider>().Bounds, Camera.Main!.Shown);
            Assert.InRange(seen.XMax - exit.Max.X, 0, 20);
            Assert.InRange(seen.YMax - exit.Max.Y, 0, 20);
        }
    }

    [Fact]
    public void A_round_that_began_in_a_wider_window_can_be_finished()
    {
        Read("en", Letters);
        Screen.Resize(1280, 720);
        var player = RoundPlayer.Begin(CharacterType.Airplane);
        StepUntil(() => Running().Count == 8, 20);
        Screen.Resize(1024, 768);
        Frames();
        Assert.All(Search.Named("/Row")!.Walk().Where(o => o.Name.StartsWith("Shadow_")), o => Assert.InRange(Pixel(o.Transform.Position).X, 0, 1024));
        Assert.InRange(Pixel(Search.Named("/Buttons/Exit")!.Transform.Position).X, 900, 1024);
        player.Finish();
    }

    [Fact]
    public void A_window_that_was_wide_for_a_while_has_more_sky_only_if_parts_were_laid_out_in_it()
    {
        Read("en", Letters);
        Screen.Resize(800, 600);
        var player = RoundPlayer.Begin(CharacterType.Cat);
        StepUntil(() => Running().Count == 3, 20);
        Screen.Resize(1280, 720);
        Frames();
        Screen.Resize(800, 600);
        Assert.Equal(600, Camera.Main!.PixelRect.Height);
        Screen.Resize(1280, 720);
        player.PlayUntilPartsWait();
        Screen.Resize(800, 600);
        Assert.Equal((0, 450), (Camera.Main!.PixelRect.Y, MathF.Round(Camera.Main.PixelRect.Height)));
    }

    [Fact]
    public void What_is_dragged_out_of_the_picture_is_seen_in_the_sky_that_a_narrower_window_has_above_it()
    {
        RoundPlayer.Begin(CharacterType.Cat);
        Screen.Resize(960, 720);
        var dragged = new SceneObject("dragged") { Transform = { Position = Camera.Main!.ToWorld(new(480, 700), 8000) } }.Add<PictureRenderer>();
        (dragged.Size, dragged.Color) = (new(50), Color.Parse("#FF0000"));
        // The scene's fade is over by then.
        Seconds(2);
        Assert.Equal(SkiaSharp.SKColors.Red, Picture().GetPixel(480, 20));
        Screen.Resize(1280, 720);
        Frames();
        Assert.Single(Camera.All, camera => camera.PixelRect.Contains(new(480, 700)) && camera.Clear == CameraClear.Colour);
    }

    [Fact]
    public void Letters_leave_and_come_at_the_edges_of_a_window_that_changes_while_they_walk()
    {
        Read("en", Letters);
        Screen.Resize(800, 600);
        RoundPlayer.Begin(CharacterType.Airplane);
        StepUntil(() => Running() is { Count: 8 } all && all.TrueForAll(m => m.State == "Walk"), 20);
        var letters = Running().ConvertAll(m => m.Transform);
        foreach (var width in (int[])[1067, 800])
        {
            Screen.Resize(width, 600);
            var edge = Camera.Main!.Shown.XMax;
            var away = letters.ToDictionary(l => l, _ => 0);
            for (var frame = 0; frame < 600; frame++)
            {
                var before = letters.ConvertAll(l => l.Position.X);
                Frames();
                for (var i = 0; i < letters.Count; i++)
                {
                    var x = letters[i].Position.X;
                    if (Math.Abs(x - before[i]) > 100) Assert.True(Math.Abs(before[i]) > edge && Math.Abs(x) > edge, $"{letters[i].Owner.Name} jumps from {before[i]} to {x}");
                    away[letters[i]] = Math.Abs(x) < edge ? 0 : away[letters[i]] + 1;
                    Assert.InRange(away[letters[i]], 0, 150);
                }
            }
        }
    }

    [Theory]
    [InlineData(1280, 720, CharacterType.Cow)]
    [InlineData(1280, 720, CharacterType.Jaguar)]
    [InlineData(1024, 768, CharacterType.Iguana)]
    [InlineData(1024, 768, CharacterType.Jaguar)]
    [InlineData(1152, 720, CharacterType.Caterpillar)]
    public void Parts_wait_beside_the_picture_and_each_other(int width, int height, CharacterType character)
    {
        Read("en", Letters);
        Screen.Resize(width, height);
        var renderers = PlayUntilPartsWait(character).ConvertAll(part => part.Need<Renderer>());
        var parts = renderers.ConvertAll(Area);
        Assert.InRange(parts.Count, 4, 6);
        var seen = Camera.Main!.Shown;
        Assert.All(parts, part => Assert.Equal(part.Width * part.Height, Common(part, seen), 1f));
        var picture = Globals.Get<SceneObject>("PEX_Pers")!.GetAllBelow<Renderer>().Select(Area).ToList();
        // It stands on the meadow, just above the boxes.
        Assert.InRange(picture.Min(part => part.YMin) - seen.YMin - Globals.Get<float>("PEX_BoxSize"), 0, 100);
        var taken = picture.Append(Area(Search.Named("/Buttons/Exit")!.GetBelow<Renderer>()!)).ToList();
        foreach (var part in parts)
            Assert.All(taken.Concat(parts.Where(other => other != part)), other => Assert.InRange(Common(part, other) / (part.Width * part.Height), 0, 0.01f));

        // The largest one is dragged in its full size, by the spot that was touched. Let go there, it waits again as before, and nothing calls that wrong.
        var heard = NoteSounds();
        var finger = Spot();
        Touches.Press(1, Pixel(finger));
        Seconds(0.3);
        Assert.True(Area(renderers[0]).Width > parts[0].Width);
        Assert.InRange(Vector2.Distance(finger.To2D(), Spot().To2D()), 0, 20);
        Touches.Release(1);
        Seconds(0.5);
        Assert.Equal(parts[0].XMin, Area(renderers[0]).XMin, 1f);
        Assert.Equal(parts[0].XMax, Area(renderers[0]).XMax, 1f);
        Assert.DoesNotContain("Miss", heard);

        Vector3 Spot() => renderers[0].Bounds.Center + renderers[0].Bounds.Size * new Vector3(0.3f, -0.2f, 0);

        static Rect Area(Renderer shown) => Rect.Around(new(shown.Bounds.Center.X, shown.Bounds.Center.Y), new(shown.Bounds.Size.X, shown.Bounds.Size.Y));

        static float Common(Rect a, Rect b) =>
            Math.Max(0, Math.Min(a.XMax, b.XMax) - Math.Max(a.XMin, b.XMin)) * Math.Max(0, Math.Min(a.YMax, b.YMax) - Math.Max(a.YMin, b.YMin));
    }

    [Fact]
    public void A_part_is_home_where_the_finger_or_its_middle_lies_on_the_green_that_is_seen_of_its_place()
    {
        Read("fr", Letters);
        // Where a part is held and where the finger lets it go: from the middle of the part and of a place, in shares of their size.
        (CharacterType Character, string Part, Vector2 Held, string On, Vector2 At, string Home)[] drops =
        [
            // The cabin hides the left half of the engine's place.
            (CharacterType.Excavator, "BODY", default, "BUCKET", default, ""),
            (CharacterType.Excavator, "BODY", default, "BODY", new(0.55f, 0), ""), // only its edge hides the green
            (CharacterType.Excavator, "BODY", default, "BODY", new(0.26f, 0), "BODY"),
            (CharacterType.Bear, "HONEY", default, "HEAD", default, ""),
            (CharacterType.Bear, "HONEY", new(0.3f, 0), "HONEY", new(-0.3f, 0), "HONEY"),
            (CharacterType.Bee, "WINGS", new(0.2f, 0), "HEAD", default, ""),
            (CharacterType.Bee, "WINGS", new(0.2f, 0), "WINGS", new(-0.2f, 0), "WINGS"),
            (CharacterType.Butterfly, "LEFT_WING", default, "RIGHT_WING", default, ""),
            (CharacterType.Butterfly, "LEFT_WING", new(0.2f, 0.2f), "LEFT_WING", new(-0.2f, 0.2f), "LEFT_WING"),
            (CharacterType.Yula, "DOME", default, "HANDLE", default, ""),
            (CharacterType.Yula, "DOME", new(0.4f, -0.3f), "DOME", new(0.1f, 0), "DOME"),
            (CharacterType.Van, "BODY", default, "WHEEL_BACK", default, ""),
            (CharacterType.Van, "WHEEL_BACK", default, "DOOR", default, ""),
            (CharacterType.Van, "BODY", new(0.15f, -0.4f), "WHEEL_BACK", default, "BODY"), // the finger lies on a wheel, but the middle on the green
            // The legs look alike. Though nearer to the place of their own name, these are meant for the other one.
            (CharacterType.Zebra, "FRONT_LEGS", new(0.4f, -0.2f), "BACK_LEGS", new(-0.44f, -0.2f), "BACK_LEGS"),
        ];
        foreach (var ofOne in drops.GroupBy(d => d.Character))
        {
            var parts = PlayUntilPartsWait(ofOne.Key);
            foreach (var (character, name, held, on, at, home) in ofOne)
            {
                var part = parts.Find(p => p.Name == name)!;
                var heard = NoteSounds();
                Touches.Press(1, Pixel(Spot(part, held)));
                Seconds(0.3);
                Touches.Move(1, Pixel(Spot(PlaceOf(on)!, at)));
                Frames(2);
                Touches.Release(1);
                Seconds(1);
                var what = $"{character}: {name} on {on}";
                Assert.True(part.IsDestroyed == (home.Length > 0), what);
                Assert.True(heard.Contains("Miss") == (home.Length == 0), what);
                if (home.Length > 0) Assert.True(PlaceOf(home) is null, what);
            }
        }

        static SceneObject? PlaceOf(string part) => Globals.Get<SceneObject>("PEX_Pers")!.FindChild(part + RoundNames.Copy);

        static Vector3 Spot(SceneObject o, Vector2 at) => o.Need<Renderer>().Bounds is var area ? area.Center + area.Size * new Vector3(at, 0) : default;
    }

    [Fact]
    public void A_part_that_flies_past_keeps_no_finger_from_one_that_waits()
    {
        Read("en", Letters);
        var player = RoundPlayer.Begin(CharacterType.Bear);
        StateMachine? waiting = null;
        player.PlayUntil(() =>
        {
            var parts = Search.Named("/" + RoundNames.LooseParts)!.GetAllBelow<StateMachine>().ToList();
            // They are left to this test's finger.
            parts.FindAll(p => p.State == "Rest").ForEach(p => p.Owner.Need<BoxCollider>().IsEnabled = false);
            waiting = parts.Find(p => p.State == "Rest" && parts.Exists(other => other.State == "Fly" && Covers(other, p)));
            return waiting is not null;
        });
        waiting!.Owner.Need<BoxCollider>().IsEnabled = true;
        Touches.CancelAll();
        Touches.Press(2, Pixel(waiting.Transform.Position));
        Frames(2);
        Assert.Equal("Drag", waiting.State);

        static bool Covers(StateMachine flying, StateMachine waiting) =>
            flying.Owner.Need<Renderer>().Bounds is var area && area.Contains(waiting.Transform.Position with { Z = area.Center.Z });
    }

    [Fact]
    public void A_part_that_is_only_touched_stays_away_from_home_even_where_it_waits_over_the_green()
    {
        Read("fr", Letters);
        var body = PlayUntilPartsWait(CharacterType.Van).Find(part => part.Name == "BODY")!;
        var finger = Globals.Get<SceneObject>("PEX_Pers")!.FindChild("BODY" + RoundNames.Copy)!.Transform.Position + new Vector3(300, 0, 0);
        body.Transform.Position = finger with { Z = body.Transform.Position.Z };
        var heard = NoteSounds();
        Tap(finger);
        Seconds(1);
        Assert.Equal(["Lift"], heard);
        Assert.Equal("Rest", Machines.On(body)!.State);
    }

    [Fact]
    public void A_finger_beside_a_thin_part_takes_it_and_one_on_its_neighbour_takes_that()
    {
        Read("en", Letters);
        var parts = PlayUntilPartsWait(CharacterType.Yula);
        var belt = parts.MinBy(part => part.Need<Renderer>().Bounds.Size.Y)!;
        var neighbour = parts.MaxBy(part => part.Need<Renderer>().Bounds.Size.Y)!;
        var (thin, large) = (belt.Need<Renderer>().Bounds, neighbour.Need<Renderer>().Bounds);
        Assert.InRange(thin.Size.Y, 20, 100);
        Assert.Equal(belt, TakenAt(thin.Center - new Vector3(0, thin.Extents.Y + 60, 0)));
        Assert.Null(TakenAt(thin.Center - new Vector3(0, thin.Extents.Y + 120, 0)));

        // Now it lies just above the other one, and nearer to the eye.
        belt.Transform.Position += new Vector3(large.Center.X, large.Max.Y + thin.Extents.Y + 5, large.Center.Z - 5) - thin.Center;
        Assert.Equal(neighbour, TakenAt(new(large.Center.X, large.Max.Y - 20, 0)));
        Assert.Equal(belt, TakenAt(new(large.Center.X, large.Max.Y + 10, 0)));

        SceneObject? TakenAt(Vector3 place)
        {
            Touches.Press(1, Pixel(place));
            Frames(2);
            var taken = parts.Find(part => Machines.On(part)!.State == "Drag");
            Touches.Release(1);
            Seconds(0.5);
            return taken;
        }
    }

    [Fact]
    public void A_letter_that_is_home_answers_only_where_it_is_seen()
    {
        Read("en", Letters);
        var player = RoundPlayer.Begin(CharacterType.Cat);
        player.PlayUntil("Show");
        Touches.Release(1);
        var first = Globals.Get<SceneObject>("PEX_Row")!.GetAllBelow<StateMachine>().Where(m => m.Owner.Name.StartsWith(RoundNames.Runner)).MinBy(m => m.Transform.Position.X)!.Owner;
        var seen = first.Need<BoxCollider>().Bounds;
        Assert.Equal(first, InputMT.ObjectAt(Pixel(seen.Center)));
        Assert.NotEqual(first, InputMT.ObjectAt(Pixel(seen.Center - new Vector3(seen.Extents.X + 40, 0, 0))));
    }

    private static List<SceneObject> PlayUntilPartsWait(CharacterType character) => RoundPlayer.Begin(character).PlayUntilPartsWait();

    [Theory]
    [InlineData(CharacterType.Elephant)]
    [InlineData(CharacterType.Lion)]
    [InlineData(CharacterType.Hamburger)]
    public void A_finished_picture_bounces_below_the_upper_edge_its_boxes_go_in_puffs_and_rockets_stay_behind_it(CharacterType character)
    {
        Read("en", Letters);
        var player = RoundPlayer.Begin(character);
        player.PlayUntil("Whole");
        Touches.CancelAll();
        var picture = Globals.Get<SceneObject>("PEX_Pers")!;
        var boxes = Search.Named("/Row")!.Transform.ChildCount;
        var (highest, puffs, rockets) = (0f, 0, 0);
        StepUntil(() =>
        {
            Frames();
            highest = Math.Max(highest, GetBoundsSize.GetBounds(picture).Max.Y);
            puffs = Math.Max(puffs, Scenes.Active.Roots.Count(o => o.Name.StartsWith("Puff")));
            var flying = Search.All<Raketa_Controller>().Where(r => r.IsRunning).ToList();
            rockets = Math.Max(rockets, flying.Count);
            Assert.All(flying, r => Assert.True(r.Transform.Position.Z > picture.Transform.Position.Z));
            return RoundPlayer.Director.State == "End";
        }, 20);
        Assert.InRange(highest, 600, 768);
        Assert.Equal(boxes, puffs);
        Assert.InRange(rockets, 5, 7);
        Assert.True(Search.Named("/Confetti") is { IsActive: true });
        Assert.DoesNotContain(Scenes.Active.Roots, o => o.Name.StartsWith("Puff"));
    }

    [Fact]
    public void What_is_dragged_follows_the_finger_in_the_same_frame()
    {
        Read("en", Letters);
        RoundPlayer.Begin(CharacterType.Cat);
        StepUntil(() => Running().Exists(m => m.State == "Walk" && Math.Abs(m.Transform.Position.X) < 900), 20);
        var letter = Running().First(m => m.State == "Walk" && Math.Abs(m.Transform.Position.X) < 900);
        var shape = letter.Owner.Need<BoxCollider>();
        // A little below it: the letter glides to the finger.
        var finger = shape.Bounds.Center - new Vector3(0, shape.Bounds.Extents.Y + 70, 0);
        Touches.Press(1, Pixel(finger));
        Frames(2);
        Assert.Equal("Drag", letter.State);
        Assert.InRange(shape.Bounds.Min.Y - finger.Y, 30, 70);
        Seconds(0.5);
        Assert.Equal(finger.Y, shape.Bounds.Min.Y, 1f);
        var dragged = letter.Transform;
        var before = dragged.Position;
        Touches.Move(1, Pixel(finger) + new Vector2(100, 50));
        Frames();
        var way = dragged.Position - before;
        Assert.InRange(way.X, 180, 260);
        Assert.InRange(way.Y, 70, 150);

        // The window loses the focus: nothing hangs on a finger that is gone.
        Touches.CancelAll();
        Frames(3);
        Assert.Equal("Run", Machines.On(dragged.Owner)!.State);

        // It runs just above the boxes. Who only touches it there has made no mistake.
        StepUntil(() => letter.State == "Walk");
        var heard = NoteSounds();
        Tap(shape.Bounds.Center - new Vector3(0, shape.Bounds.Extents.Y + 70, 0));
        Assert.Equal(("Run", false), (letter.State, heard.Contains("Miss")));
    }

    [Fact]
    public void Letters_that_nobody_touches_come_into_view_again_and_again_and_a_hand_shows_and_names_them()
    {
        Screen.Resize(1024, 768);
        Read("ru", Letters);
        RoundPlayer.Begin(CharacterType.Crane);
        StepUntil(() => Running().Count == 13, 20);
        var exit = Search.Named("/Buttons/Exit")!.Need<BoxCollider>().Bounds;
        for (var frame = 0; frame < 120; frame++) LeaveTheExitFree();
        // Not all in one lane, where they would hide each other.
        Assert.InRange(Running().Max(m => m.Transform.Position.Y) - Running().Min(m => m.Transform.Position.Y), 500, 1000);
        var seen = Running().ToDictionary(m => m, _ => 0);
        var longestAway = 0;
        float size = 0, largestStep = 0;
        List<string> shown = [], said = NoteSounds();
        for (var frame = 0; frame < 60 * 40; frame++)
        {
            LeaveTheExitFree();
            if (Search.Named("/Hand")! is var hand && hand.Need<PictureRenderer>().IsEnabled && shown.Count < said.Count)
                shown.Add(hand.Transform.Children[0].Name.Replace("LETTER_", "ru/letters/").Replace("(Clone)", ""));
            var before = size;
            size = hand.Need<PictureRenderer>().IsEnabled ? hand.Transform.LocalScale.X : 0;
            largestStep = Math.Max(largestStep, Math.Abs(size - before));
            foreach (var letter in seen.Keys)
            {
                var p = letter.Transform.Position;
                var isSeen = Math.Abs(p.X) < 1024 && p.Y < 768 && p.Y > -768 + Globals.Get<float>("PEX_BoxSize");
                seen[letter] = isSeen ? 0 : seen[letter] + 1;
                longestAway = Math.Max(longestAway, seen[letter]);
            }
        }

        Assert.InRange(shown.Count, 3, 5);
        Assert.Equal(shown, said);
        // It grows and shrinks: it is never there, or gone, from one frame to the next.
        Assert.InRange(largestStep, 0.1f, 0.25f);
        Assert.InRange(longestAway, 0, 150);

        // Who reaches for a letter must not be led out of the round.
        void LeaveTheExitFree()
        {
            Frames();
            foreach (var letter in Running())
                if (letter.Owner.GetBelow<Renderer>()!.Bounds is var b && b.Max.X > exit.Min.X && b.Min.X < exit.Max.X) Assert.True(b.Max.Y < exit.Min.Y, $"{letter.Name} under the button: {b}");
        }
    }

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(1024, 768)]
    public void Boxes_and_character_lie_within_the_picture(int width, int height)
    {
        Screen.Resize(width, height);
        foreach (var (language, mode, character) in ((string, ModeType, CharacterType)[])[
            ("en", Letters, CharacterType.Cat), ("en", Letters, CharacterType.Whale), ("ru", Letters, CharacterType.Crane), ("de", Syllables, CharacterType.Pig), ("de", Syllables, CharacterType.Ladybug)])
        {
            Read(language, mode);
            RoundPlayer.Begin(character);
            StepUntil(() => Running().Count > 0, 20);
            var row = Search.Named("/Row")!.Transform.Children.Select(box => GetBoundsSize.GetBounds(box)).Aggregate(GetBoundsSize.Add);
            var picture = GetBoundsSize.GetBounds(Globals.Get<SceneObject>("PEX_Pers")!);
            var half = new Vector2(768f * width / height, 768);
            Assert.InRange(row.Size.X, 1, half.X * 2 + 1);
            Assert.InRange(row.Min.Y, -half.Y - 60, -half.Y + 1);
            Assert.True(picture.Min.X >= -half.X && picture.Max.X <= half.X && picture.Max.Y <= half.Y, $"{character}: {picture}");
            Assert.True(picture.Min.Y > row.Max.Y, $"{character} stands behind its boxes");
        }
    }

    [Fact]
    public void A_second_finger_that_taps_about_keeps_no_round_from_its_end()
    {
        Read("en", Letters);
        var player = RoundPlayer.Begin(CharacterType.Cat);
        for (var frame = 0; frame < 2000 && !player.IsFinished; frame++)
        {
            if (frame % 40 == 0) Touches.Press(2, new(200 + frame * 7 % 800, 100 + frame * 13 % 400));
            if (frame % 40 == 20) Touches.Release(2);
            player.Step();
        }

        Touches.Release(2);
        player.Finish();
    }

    [Fact]
    public void A_round_can_be_left_in_its_midst()
    {
        Read("en", Letters);
        RoundPlayer.Begin(CharacterType.Cat).Play(seconds: 6);
        Touches.CancelAll();
        Frames(2);
        Tap("/Buttons/Exit");
        WaitForScene(nameof(PexilSceneName.PexilLobby));
        Assert.Equal(AppState.Lobby, State);
    }

    [Fact]
    public void A_character_that_does_not_exist_leads_back_to_the_map()
    {
        Get<GameSelectService>().SelectCharacter(CharacterType.Cat, AppState.MiniGame);
        Globals.Set("Pers_Num", 0);
        WaitForScene(nameof(PexilSceneName.PexilMiniGame));
        WaitForScene(nameof(PexilSceneName.PexilLobby));
    }

    // Where its own finger holds the letter and where that lets go: in half sizes of the letter and of the box, from their middles.
    [Theory]
    [InlineData("en", Letters, CharacterType.Cat, "C", 0, -0.9f, -0.95f, -0.95f)]
    [InlineData("en", Letters, CharacterType.Cat, "T", 0.9f, 0, 0.95f, 0.95f)]
    [InlineData("en", Letters, CharacterType.Cat, "T", -0.9f, 0, -1.1f, 0)] // its middle is over the box
    [InlineData("en", Letters, CharacterType.Cat, "T", 0.9f, 0, -1.1f, 0, false)] // beside the box, over its neighbour
    [InlineData("en", Letters, CharacterType.Cat, "A", 0, 0, 0, 1.25f)] // it stands on the roof
    [InlineData("en", Letters, CharacterType.Cat, "A", 0, 0, 0, 1.5f, false)] // above the roof
    [InlineData("en", Letters, CharacterType.Apple, "P", 0, 0.9f, 0.9f, 0.95f)]
    [InlineData("de", Letters, CharacterType.Helicopter, "S", 0, 0, 1.65f, 0, false)] // over its neighbour, also where boxes are narrow
    [InlineData("de", Syllables, CharacterType.Pig, "N", 0, 0, -0.95f, 0)] // all letters have one box
    [InlineData("uk", Syllables, CharacterType.Iguana, "A", 0, 0, -0.95f, 0)] // the neighbouring box has a nearer A
    public void A_letter_that_is_let_go_anywhere_over_its_own_box_is_home(
        string language, ModeType mode, CharacterType character, string key, float holdX, float holdY, float x, float y, bool isHome = true)
    {
        Read(language, mode);
        RoundPlayer.Begin(character);
        var letter = Machines.On(Search.Named("/Row")!.FindChild("LETTER_" + key)!)!;
        StepUntil(() => letter.State == "Walk" && Math.Abs(letter.Transform.Position.X) < 900, 60);
        // Nothing lies before it.
        Running().Where(m => m != letter).ToList().ForEach(m => m.Owner.Need<BoxCollider>().IsEnabled = false);
        var places = Search.Named("/Row")!.Walk().Where(o => o.Name == "Shadow_" + key).ToArray();
        var (shape, box) = (letter.Owner.Need<BoxCollider>().Bounds, RoundNames.BoxAreaOf(places[^1]));
        Touches.Press(1, Pixel(shape.Center + shape.Extents * new Vector3(holdX, holdY, 0)));
        Frames(2);
        Touches.Move(1, Pixel(box.Center + box.Extents * new Vector3(x, y, 0)));
        Frames();
        Touches.Release(1);
        Frames(2);
        Assert.Equal(isHome ? "Snap" : "Run", letter.State);
        Seconds(1);
        // Of equal letters' places, the nearest is taken.
        Assert.Equal(isHome, places[^1].IsDestroyed);
        Assert.All(places.SkipLast(1), p => Assert.False(p.IsDestroyed));
    }

    [Theory]
    [InlineData(0, "Run")] // a mere touch
    [InlineData(90, "Snap")]
    public void A_letter_that_passes_above_its_own_box_has_only_a_short_way_down(float down, string state)
    {
        Read("en", Letters);
        RoundPlayer.Begin(CharacterType.Cat);
        var letter = Machines.On(Search.Named("/Row")!.FindChild("LETTER_C")!)!;
        var place = Search.Named("/Row")!.Walk().First(o => o.Name == "Shadow_C").Transform;
        StepUntil(() => letter.State == "Walk" && Math.Abs(letter.Transform.Position.X - place.Position.X) < 50, 60);
        var shape = letter.Owner.Need<BoxCollider>().Bounds;
        var foot = shape.Center - new Vector3(0, 0.9f * shape.Extents.Y, 0);
        Tap(foot, slipsTo: foot - new Vector3(0, down, 0));
        Assert.Equal(state, letter.State);
    }

    [Fact]
    public void Two_equal_letters_that_go_for_one_place_both_get_home()
    {
        Read("en", Letters);
        var player = RoundPlayer.Begin(CharacterType.Apple);
        var twins = Search.Named("/Row")!.Walk().Where(o => o.Name == "LETTER_P").ToList();
        StepUntil(() => twins.All(t => Machines.On(t)!.State == "Walk" && Math.Abs(t.Transform.Position.X) < 900), 60);
        // Nothing lies before them.
        var others = Running().Where(m => !twins.Contains(m.Owner)).Select(m => m.Owner.Need<BoxCollider>()).ToList();
        others.ForEach(o => o.IsEnabled = false);
        var place = Pixel(Search.Named("/Row")!.Walk().First(o => o.Name == "Shadow_P").Transform.Position);
        foreach (var twin in twins)
        {
            Touches.Press(1, Pixel(twin.Transform.Position));
            Frames(2);
            Touches.Move(1, place);
            Frames();
            Touches.Release(1);
            Frames(2);
        }

        Assert.All(twins, t => Assert.Equal("Snap", Machines.On(t)!.State));
        others.ForEach(o => o.IsEnabled = true);
        player.Finish();
    }

    [Theory]
    [InlineData(Letters)]
    [InlineData(Syllables)]
    public void Boxes_and_letters_may_have_further_machines(ModeType mode)
    {
        Read("de", mode);
        var pack = AssetPackContainer.Instance;
        foreach (var box in pack.GamePexilBundle.Names) new SceneObject("Bow", pack.GamePexilBundle.Find(box)!.Transform).Add<StateMachine>();
        foreach (var letter in "KAT") pack.LetterBundle.Find($"{letter}")!.Transform.Children[0].Add<StateMachine>();
        RoundPlayer.Begin(CharacterType.Cat).Finish();
    }

    [Fact]
    public void A_letter_without_a_drawing_is_left_out_and_the_round_goes_on()
    {
        Read("en", Letters);
        Alphabets.CharactersContainer.GetCharacterData(CharacterType.Cat)!.ByLetters[1] = "NO_SUCH_LETTER";
        RoundPlayer.Begin(CharacterType.Cat).Finish();
    }
}
