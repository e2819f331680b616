using System.Text.RegularExpressions;
using Pexil.Alphabet;
using Pexil.Core;

namespace Pexil.Game.Tests;

/// <summary>The game's services as they are put together, without a scene of the game.</summary>
public class ServiceTests : GamePlay
{
    public ServiceTests() => Prepare();

    private string ValuesFile => Path.Combine(DataFolder, "values.json");

    private static void Prepare()
    {
        Launcher.Prepare();
        AddCamera();
    }

    [Fact]
    public void A_change_within_a_change_is_told_first()
    {
        var machine = Get<AppStateMachine>();
        var heard = new List<string>();
        machine.OnStateChanging += (_, a) => heard.Add($"{a.PreviousState}-{a.CurrentState} {a.SecondsInState:0}");
        machine.OnStateChanged += (_, a) => heard.Add($"{a.PreviousState}+{a.CurrentState} {a.SecondsInState:0}");
        machine.ChangeState(AppState.Logo);
        // No remote values yet: no popups, so the state of the popups leads on at once.
        machine.ChangeState(AppState.Meeting);
        Assert.Equal(["Undefine-Logo 0", "Undefine+Logo 0", "Logo-Meeting 0", "Meeting-MetaLobby 0", "Meeting+MetaLobby 0", "Logo+Meeting 0"], heard);
        Assert.Equal(AppState.MetaLobby, machine.CurrentState);
        heard.Clear();
        machine.ChangeState(AppState.MetaIntro);
        WaitForScene("MetaIntro");
        Assert.Single(Scenes.All);
        Seconds(2);
        machine.ChangeState(AppState.MetaIntro);
        Assert.Equal(["MetaLobby-MetaIntro 0", "MetaLobby+MetaIntro 0", "MetaIntro-MetaIntro 3", "MetaIntro+MetaIntro 3"], heard);
    }

    [Fact]
    public void The_chosen_character_is_told_to_the_graphs_and_remembered()
    {
        var alphabet = Get<IAlphabetsData>();
        var letter = alphabet.LetterDataBy(3)!;
        var second = letter.AllowedCharacters[1];
        Get<GameSelectService>().SelectCharacter(second, AppState.Logo);
        Assert.Equal((2, 3, AppState.Logo), (Globals.Get<int>("Pers_Num"), Globals.Get<int>("NumPlayed"), State));
        Assert.True(Get<SessionInfoService>().IsFirstSession);
        End();
        Prepare();
        var session = Get<SessionInfoService>();
        Assert.Equal((false, second, letter.UpperLetter.Name), (session.IsFirstSession, session.LastSelectedCharacter, session.LastSelectedLetter));
        Assert.True(Get<OpenCloseContentService>().CharacterIsOpen(second));
    }

    [Fact]
    public void Letters_are_counted_milestones_said_and_the_way_to_the_boxes_opens()
    {
        var (letters, tasks, status) = (Get<MetaLettersService>(), Get<MetaTaskService>(), Get<MetaStatusInfoService>());
        Assert.Equal(20, letters.Letters.Count);
        Assert.Equal([LetterCharacter.Alligator, LetterCharacter.Tiger, LetterCharacter.Wolf], letters.Characters.Take(3));
        Assert.Equal(MetaStatus.FirstSession, status.CurrenStatus);

        Get<AppStateMachine>().ChangeState(AppState.MetaIntro);
        Get<AppStateMachine>().ChangeState(AppState.MetaLobby);
        Complete(LetterCharacter.Tiger);
        Assert.Equal("MetaTask1", Assert.Single(tasks.CompletedButNotPhrasePlayedTasks).Phrase);
        Assert.False(letters.MayTransferFromMeta);
        // As after a crash: nothing was disposed.
        Prefs.Save();
        Statics.Reset();
        Prepare();

        (letters, tasks, status) = (Get<MetaLettersService>(), Get<MetaTaskService>(), Get<MetaStatusInfoService>());
        Assert.Equal((LetterCharacter.Tiger, LetterCharacter.Alligator), (letters.LastCompletedLetter!.Character, letters.CurrentLetter.Character));
        Assert.Equal(MetaStatus.FirstLaunch, status.CurrenStatus);
        CopyAssets();
        Asset("scenes/MetaStory.json", "[]");
        Asset("scenes/PexilLobby.json", "[]");
        Get<AppStateMachine>().ChangeState(AppState.MetaStory);
        Assert.Equal(MetaStatus.BackToLobbyAfterCompleteTask, status.CurrenStatus);
        tasks.CompletedTasks.ForEach(t => t.IsPhasePlayed = true);
        Assert.Equal(MetaStatus.BackToLobby, status.CurrenStatus);
        letters.MarkLetterAsComplete();
        Assert.Equal(MetaStatus.OpenedTransferFromMeta, status.CurrenStatus);
        // Who goes there without hearing the offer to its end does not need it.
        Get<AppStateMachine>().ChangeState(AppState.Lobby);
        Assert.Equal(MetaStatus.BackToLobby, status.CurrenStatus);
        while (letters.CompletedLetters.Count < 20) letters.MarkLetterAsComplete();
        Assert.Equal("MetaTaskAll", tasks.CompletedButNotPhrasePlayedTasks[^1].Phrase);
        Assert.Equal(MetaStatus.BackToLobbyAfterCompleteTask, status.CurrenStatus);
        tasks.CompletedTasks.ForEach(t => t.IsPhasePlayed = true);
        Assert.Equal(MetaStatus.FinishAllLetters, status.CurrenStatus);
        Assert.True(tasks.Tasks.TrueForAll(t => t.IsCompleted));
    }

    /// <summary>Earlier versions counted only different letters.</summary>
    [Fact]
    public void Whoever_has_long_played_one_letter_hears_the_last_praise_once_and_nothing_of_a_first_letter()
    {
        var tasks = Get<MetaTaskService>();
        for (var i = 0; i < 24; i++) Complete(LetterCharacter.Tiger);
        foreach (var task in tasks.Tasks) (task.IsCompleted, task.IsPhasePlayed) = (task.CountCompletedLetters == 1, false);
        Assert.Empty(tasks.CompletedButNotPhrasePlayedTasks);
        Complete(LetterCharacter.Tiger);
        Assert.Equal("MetaTaskAll", Assert.Single(tasks.CompletedButNotPhrasePlayedTasks).Phrase);
        tasks.CompletedTasks.ForEach(t => t.IsPhasePlayed = true);
        Complete(LetterCharacter.Bear);
        Assert.Empty(tasks.CompletedButNotPhrasePlayedTasks);
    }

    [Fact]
    public void In_every_language_all_stories_stand_on_the_map_and_their_games_have_their_letter()
    {
        var (letters, characters, alphabets) = (Get<MetaLettersService>(), Get<ICharactersData>(), Get<IAlphabetsData>());
        foreach (var language in DefaultsContainer.AlphabetLanguages)
        {
            Get<Config.AppState>().CurrentLang = language;
            Assert.Equal(20, letters.Letters.Count);
            foreach (var story in letters.Letters)
            {
                var presents = letters.GetPresentsFor(story.Character).ConvertAll(characters.GetTranslatedName);
                Assert.Equal(story.MaxPresentsCount, presents.Distinct().Count(word => word != ""));
                Assert.Empty(RoadPlayer.WordsWithoutLetter(story.Character));
                // Others only hold it where the language has no more.
                var letter = LetterAnimal.LetterOf(story.Character, alphabets);
                var most = Math.Min(story.MaxPresentsCount, characters.AllCharacters.Count(c => Begins(c.TranslatedName)));
                Assert.True(presents.Count(Begins) == most, $"{language} {story.Character}: {string.Join(' ', presents)}");

                var card = Context.Project!.Instantiate(Assets.Need<SceneObject>($"letters/cards/{story.Character}"));
                Assert.True(card.Need<LetterAnimal>().Voice is not null, $"{language}: nobody says {letter}");
                card.Destroy();

                bool Begins(string word) => LetterAnimal.AsTaught(word[..1], alphabets) == letter;
            }
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Letters_that_cannot_be_read_at_the_start_are_joined_by_those_that_follow_and_none_counts_twice(bool hasCopy)
    {
        PlayLetters(5);
        if (!hasCopy) File.Delete(ValuesFile + ".before");
        using (new FileStream(ValuesFile, FileMode.Open, FileAccess.Read, FileShare.None))
        {
            Prepare();
            Get<MetaLettersService>().MarkLetterAsComplete();
            Frames(61);
            Assert.Equal(hasCopy ? 6 : 1, Get<MetaLettersService>().CompletedLetters.Count);
        }

        WaitFor(() => !Saving.IsFailing);
        Assert.Equal(6, Get<MetaLettersService>().CompletedLetters.Count);
        Get<MetaLettersService>().MarkLetterAsComplete();
        Assert.Equal(7, Get<MetaLettersService>().CompletedLetters.Count);
    }

    /// <summary>Both have begun with five letters, where nothing else is said. This one has finished two more and saved them, and then a third.</summary>
    [Theory]
    [InlineData("has finished others", "0 1 2 3 4 7 8", "0 1 2 3 4 7 8 5 6 9")]
    [InlineData("has finished the same, and one of them once more", "0 1 2 3 4 5 6 5", "0 1 2 3 4 5 6 5 9")]
    [InlineData("has finished nothing", "", "0 1 2 3 4 5 6 9")]
    [InlineData("has finished many before, and this one began anew", "0 1 2 3 4 5 6 7 8", "0 1 2 3 4 5 6 7 8 9")]
    public void Letters_that_another_computer_saved_in_a_shared_folder_count_too(string other, string theirs, string expected)
    {
        PlayLetters([.. theirs.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse)]);
        var their = File.ReadAllText(ValuesFile);
        Directory.Delete(DataFolder, recursive: true);
        Prepare();
        PlayLetters(other.Contains("anew") ? [5, 6] : [0, 1, 2, 3, 4, 5, 6]);
        Prepare();
        File.WriteAllText(ValuesFile, their);
        PlayLetters([9]);
        Assert.Equal(expected, string.Join(' ', new MetaLettersServiceStoredData(new()).CompletedLetters.Select(l => (int)l.Character)));
    }

    [Theory]
    [InlineData("LettersMainScene", """{ "GamesCountForOpenOldLobby": 5, "FreeContent": 1, "OrderAvailablePresents": { "Zebra": 1, "Bear": 2 } }""", 2, 1)]
    [InlineData("LettersMainScene", """{ "GamesCountForOpenOldLobby": 5, "FreeContent": -1, "OrderAvailablePresents": { "Zebra": 1 } }""", 1, 5)]
    [InlineData("LettersMainScene", """{ "GamesCountForOpenOldLobby": 5, "FreeContent": 7, "OrderAvailablePresents": { "Panda": 3, "zebra": "1", "999": 3, "Bear": 2 }, "About": null }""", 2, 5)]
    [InlineData("LettersMainScene", "null", 20, 2)]
    [InlineData("LettersMainScene", "{}", 20, 2)]
    [InlineData("LettersMainScene", "{ broken", 20, 2)]
    public void A_remote_document_changes_the_map_unless_it_would_empty_it(string name, string text, int letters, int threshold)
    {
        if (letters == 20) ExpectReport("Invalid remote config value of Pexil.Game.MetaLettersRemoteSetter");
        new SceneObject("setter").Add<MetaLettersRemoteSetter>();
        CloudPlatform.Current = new GivenRemoteValues(new() { [$"app_gp_{name}"] = text });
        StepUntil(() => RemoteConfig.IsInitialized);
        Frames(3);
        Assert.Equal((letters, threshold), (Get<MetaLettersService>().Letters.Count, Get<MetaLettersServiceData>().CountCompletedForTransferFromMeta));
    }

    /// <summary>How many of fourteen letters are left, alone and with the file's copy.</summary>
    [Theory]
    [InlineData("it is no record", 0, 14)]
    [InlineData("it has another form", 0, 14)]
    [InlineData("its entries have another form", 0, 14)]
    [InlineData("it is no text", 14, 14)]
    [InlineData("it is cut in two", 6, 14)]
    [InlineData("its text ends too early", 6, 14)]
    [InlineData("its file is cut in two", 6, 14)]
    public void Of_a_damaged_record_of_letters_each_whole_entry_counts_and_the_copy_fills_the_gaps(string damage, int alone, int filled)
    {
        if (damage is not ("it is no text" or "its text ends too early" or "its file is cut in two")) ExpectReport("The stored 'Meta_MetaLettersServiceData' cannot be read");
        PlayLetters(14);
        var whole = File.ReadAllText(ValuesFile).Split("\n//")[0];
        var record = Regex.Match(whole, """Meta_MetaLettersServiceData": (".*")""").Groups[1].Value;
        var half = record[..(record.LastIndexOf("],") / 2)];
        foreach (var (hasCopy, expected) in new[] { (true, filled), (false, alone) })
        {
            File.WriteAllText(ValuesFile, damage == "its file is cut in two" ? whole[..whole.IndexOf(record)] + half : whole.Replace(record, damage switch
            {
                "it is no record" => "\"?\"",
                "it has another form" => """ "{\"letters\":\"ABC\"}" """,
                "its entries have another form" => record.Replace("Character", "Animal"),
                "it is no text" => Regex.Unescape(record)[1..^1],
                "its text ends too early" => half + '"' + record[(half.Length + 1)..],
                _ => half + '"',
            }));
            if (!hasCopy) File.Delete(ValuesFile + ".before");
            Assert.Equal(expected, CountLetters());
            Statics.Reset();
        }
    }

    [Fact]
    public void No_single_damaged_byte_costs_a_letter()
    {
        PlayLetters(14);
        var (whole, random) = (File.ReadAllBytes(ValuesFile), new Random(49));
        for (var i = 0; i < 50; i++)
        {
            var damaged = whole.ToArray();
            damaged[random.Next(whole.Length)] ^= (byte)random.Next(1, 256);
            File.WriteAllBytes(ValuesFile, damaged);
            Assert.Equal(14, CountLetters());
            Statics.Reset();
        }
    }

    /// <summary>Finishes so many letters, and ends the game.</summary>
    private void PlayLetters(int count) => PlayLetters([.. Enumerable.Range(0, count)]);

    private static void PlayLetters(int[] letters)
    {
        foreach (var letter in letters) Complete((LetterCharacter)letter);
        End();
    }

    private static int CountLetters()
    {
        var letters = new MetaLettersServiceStoredData(new());
        // Others save before anybody asks for the letters, and write the file's copy anew.
        Prefs.Set("other", 1);
        Stage.Pause(true);
        return letters.CompletedLetters.Select(l => l.Character).Distinct().Count();
    }

    [Fact]
    public void Damaged_records_are_put_aside_and_the_game_starts_with_its_defaults()
    {
        string[] keys = ["SessionData", "Meta_MetaLettersServiceData", "Meta_MetaTasksData", "Meta_MetaSessionNumber", "Meta_TransferFromMetaPresented", "Gameplay_ReadingMode", "Settings_Audio",
            "UI_WelcomeParentsPassed", "Meeting_PrivacyView"];
        foreach (var key in keys) ExpectReport($"The stored '{key}' cannot be read");
        foreach (var text in (string[])["{ broken", "null", "[1]", "\"?\""])
        {
            Stage.Quit();
            foreach (var key in keys) Prefs.Set(key, text);
            Prefs.Save();
            Statics.Reset();
            File.Delete(ValuesFile + ".before");
            Prepare();
            Assert.True(Get<SessionInfoService>().IsFirstSession);
            Assert.Equal((0, 6, ModeType.Letters), (Get<MetaLettersService>().CompletedLetters.Count, Get<MetaTaskService>().Tasks.Count, Get<ReadingModeService>().CurrentMode));
            Assert.Equal((MetaStatus.FirstSession, 1f), (Get<MetaStatusInfoService>().CurrenStatus, Get<AudioSettingsService>().MusicVolume));
            Assert.False(new SceneObject("agree").Add<PrivacyPolicyPassButton>().PrivacyPolicyPassed);
            Assert.False(Context.Project!.Make<WelcomeParentsMeetingUnit>().IsWelcomeParentsPassed);
            Assert.Equal(text, Prefs.Get("SessionData_unreadable", ""));
        }
    }

    [Fact]
    public void Each_state_has_its_music_and_parents_may_turn_it_off()
    {
        var (machine, settings) = (Get<AppStateMachine>(), Get<AudioSettingsService>());
        Assert.Null(Playing());
        machine.ChangeState(AppState.MetaIntro);
        var first = Playing()!;
        Assert.Equal("Meadow", first.Clip!.Name);
        machine.ChangeState(AppState.MetaLobby);
        // It plays for longer than its tune lasts.
        first.Time = first.Clip.Length - 0.1f;
        Seconds(1);
        Assert.Same(first, Playing());
        settings.MusicEnable = false;
        settings.MusicVolume = 0.5f;
        Assert.Equal(0, first.Volume);
        Get<BackgroundMusicService>().ChangeToMiniGameMusic();
        Assert.Equal(("Blocks", 0f), (Playing()!.Clip!.Name, Playing()!.Volume));
        settings.MusicEnable = true;
        Assert.Equal(0.5f, Playing()!.Volume);
        Get<BackgroundMusicService>().Stop();
        Get<BackgroundMusicService>().Play();
        Assert.Equal("Meadow", Playing()!.Clip!.Name);

        static AudioSource? Playing() => Search.Named("AudioParent/BackgroundParent")?.GetAllBelow<AudioSource>().SingleOrDefault(s => s.IsLive() && s.IsPlaying);
    }

    [Fact]
    public void The_idle_timer_waits_for_a_still_screen()
    {
        var (one, other) = (Get<UserAfkTimerService>(), Get<UserAfkTimerService>());
        Assert.NotSame(one, other);
        var target = Get<UserAfkServiceSettingsData>().TargetAFKSeconds;
        var calls = 0;
        one.StartWithCallback(() => calls++, loop: true);
        Seconds(target - 1);
        Touches.Press(1, new(5, 5));
        Seconds(target * 2);
        Touches.Release(1);
        Seconds(target - 0.1);
        Assert.Equal(0, calls);
        Seconds(target + 0.3);
        Assert.Equal(2, calls);
        one.Stop();
        Seconds(target + 1);
        Assert.Equal(2, calls);
    }

    [Theory]
    [InlineData(AppState.MetaLobby, AppState.MetaStory, "openContributor Story Bear")]
    [InlineData(AppState.MetaStory, AppState.MetaLobby, "closeContributor Story Bear home 2|menu headMenu LettersMain")]
    [InlineData(AppState.MetaLobby, AppState.MetaLobby, "menu headMenu LettersMain")]
    [InlineData(AppState.Lobby, AppState.MetaLobby, "closeContributor Pexil null home 2|menu headMenu LettersMain")]
    [InlineData(AppState.MetaMiniGame, AppState.MetaLobby, "closeContributor Pexil Bear home 2|menu headMenu LettersMain")]
    [InlineData(AppState.MiniGame, AppState.Lobby, "openContributor Pexil null|closeContributor Pexil null home 2")]
    [InlineData(AppState.MiniGame, AppState.MiniGame, "")]
    public void Ways_between_the_games_areas_are_told(AppState from, AppState to, string events)
    {
        var states = Enum.GetValues<AppState>().ToDictionary(s => s, _ => (AppStateObject)new NullStateObject());
        var machine = new AppStateMachine(states, Get<ITimerService>());
        machine.Initialize();
        machine.ChangeState(from);
        Seconds(2.9);
        Get<MetaLettersService>().SetPlayedLetter(LetterCharacter.Bear);
        new AppStateMachineSubscriber(Get<AppStateMachineSegment>(), machine, Get<MetaLettersService>()).Initialize();
        NoteEvents();
        machine.ChangeState(to);
        Assert.Equal(events, NotedEvents);
    }
}
