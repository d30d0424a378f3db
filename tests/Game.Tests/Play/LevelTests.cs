/*
 * Plays whole levels on the shared LevelHost and checks what is saved, what is taken up again and
 * how cells, selection and scrolling behave. Begin throws away the save of a text before opening
 * it, while Open goes on from a save if there is one that still fits. Many tests therefore type
 * something, leave and open again, and compare Letters, where "_" stands for an empty cell. Cells
 * are numbered from 0 without the spaces. Dispose leaves the level after each test, so the next
 * one finds the board free.
 */
using Zarnock.Engine.Loop;
using Zarnock.Engine.Motion;
using Zarnock.Game.Board;
using Zarnock.Game.Flow.Palettes;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Timer;
using Zarnock.Game.Ui.Effects;
using Zarnock.Testing;

namespace Zarnock.Game.Tests.Play;

/// <summary>Levels from their first cell to the last, left and taken up again.</summary>
public sealed class LevelTests(LevelHost host) : IClassFixture<LevelHost>, IDisposable
{
    /// <summary>
    /// Leaving comes first, so errors logged while closing count too.
    /// </summary>
    public void Dispose()
    {
        host.Leave();
        Assert.Empty(host.Errors);
    }

    [Fact]
    public void A_level_goes_on_where_it_was_left()
    {
        host.Begin("a tale of a tall mast", given: "a");
        host.Type(1, "t");
        host.Type(4, "x");
        host.Select(6);
        // Read while the level is still open: t is right and x is wrong, which makes one mistake
        // and two moves.
        var saved = (host.Save.AllMistakesCount, host.Save.FieldCounterUsedCount, host.Save.MovesCount);
        host.Leave();
        host.Open("a tale of a tall mast", given: "a");
        // The t in cell 1 is back and the wrong x in cell 4 is not. Selection returns to cell 6,
        // so the f typed next fits there and is the third move.
        Assert.Equal("ata____a_a___a__", host.Letters);
        Assert.Equal(6, host.Field.PrimarySelectedCell?.Data.Index);
        Assert.Equal((1, 1, 2), saved);
        host.Type("f");
        Assert.Equal(3, host.Save.MovesCount);
    }

    [Fact]
    public void A_begun_level_keeps_its_mask_when_new_content_has_another()
    {
        // Open alone would go on from an older save, so that is removed first.
        host.Container.Resolve<SaveLevelsController>().RemoveLevelData("a lamp");
        host.Open(Level("a lamp", "<live n=2></live>a #a##"));
        host.Type(1, "l");
        // Run twice, because the second time takes up a save that was itself written by a level
        // taken up again. The new mask would show "_l_m_"; the saved one with the found l shows
        // "ala__" and keeps its tag.
        for (var time = 0; time < 2; time++)
        {
            host.Leave();
            host.Open(Level("a lamp", "# l#m#"));
            Assert.Equal(("ala__", "2"), (host.Letters, host.Field.LevelData!.GetTagParameters("live")?["n"]));
        }

        // Another saying has nothing of what was found.
        host.Leave();
        // The id is the same but the text differs, so the save is not used and the mask of the
        // content applies: r and m are given and the tag is gone.
        host.Open(Level("a ramp", "# r#m#"));
        Assert.Equal(("_r_m_", null), (host.Letters, host.Field.LevelData!.GetTagParameters("live")));

        static EndlessLevelData Level(string text, string mask) => new() { LevelVariant = new() { Id = "a lamp", LevelTextOriginal = text, LevelTextEncrypted = mask } };
    }

    /// <summary>
    /// The id stays while the text changes. Going back into "a lamp" keeps the seconds and the one
    /// letter found; "a ramp" under the same id starts with both at 0.
    /// </summary>
    [Fact]
    public void Another_saying_in_a_begun_level_counts_its_time_and_letters_from_the_beginning()
    {
        const string Id = "changed";
        var (signals, letters) = (host.Container.Signals, host.Container.Resolve<StatisticsStorageModel>().Data.StatisticsLevelDataDictionary);
        var timer = host.Container.Resolve<LevelTimerController>();
        host.Open(Level("a lamp"));
        // The host opens only the board, so entering and leaving are told to the timer and the
        // statistics by hand.
        signals.Fire(new LevelEnterSignal(Id));
        host.Wait(3);
        host.Type(1, "l");
        var seconds = timer.GetTimer(Id);
        Assert.NotEqual(0, seconds);
        Assert.Equal((seconds, 1), Counted("a lamp"));
        Assert.Equal((0, 0), Counted("a ramp"));

        (int Seconds, int Letters) Counted(string text)
        {
            signals.Fire(new LevelExitSignal(IsLevelLose: false, Id));
            host.Leave();
            host.Open(Level(text));
            signals.Fire(new LevelEnterSignal(Id));
            // No frame passes after entering, so the timer is read before it can go on.
            return (timer.GetTimer(Id), letters[Id].OpenCharactersCount);
        }

        // Hides the three letters in the middle: "a lamp" becomes "a ###p", and cell 1 is the
        // first to solve.
        static EndlessLevelData Level(string text) => new() { LevelVariant = new() { Id = Id, LevelTextOriginal = text, LevelTextEncrypted = $"{text[..2]}###{text[5..]}" } };
    }

    [Fact]
    public void A_later_stage_keeps_its_mask_too()
    {
        var variant = new LevelVariant
        {
            Id = "stages", SublevelList = [new() { SublevelText = new() { LevelTextOriginal = ["a lamp", "on it"], LevelTextEncrypted = ["a #a##", "#n #t"] } }],
        };
        // A save in the second stage, "on it", with o given and n found, while the content's mask
        // gives n and t instead.
        var save = new SaveLevelData("stages")
        {
            CurrentSublevelIndex = 1, LevelTextEncrypted = "o# ##", TagsText = """{ "0": [], "1": [] }""",
            OriginalText = [.. "on__".Select((letter, index) => new CellUserData { Index = index, Value = letter == '_' ? "" : $"{letter}" })],
        };
        var level = new EndlessLevelData { LevelVariant = variant };
        Assert.True(host.Container.Resolve<LevelCorrectChecker>().CanGoOn(save, level));
        level.ParseLevel();
        // The saved mask replaces that of stage 1 only; the first stage keeps the one from the
        // content.
        Assert.Equal("o# ##", variant.CurrentTextEncrypted);
        Assert.Equal(["a #a##", "o# ##"], variant.GetEncryptedQuoteTextList());
        // With tags that break off after a brace and another mask, the check answers false and
        // does not throw.
        save.TagsText = "{";
        save.LevelTextEncrypted = "## i#";
        Assert.False(host.Container.Resolve<LevelCorrectChecker>().CanGoOn(save, level));
    }

    [Fact]
    public void A_level_that_has_lost_the_stage_of_its_save_begins_anew()
    {
        // The save stands at index 2, but the level has only stages 0 and 1. Opening it shows the
        // first stage with its own mask, "#n it".
        var save = new SaveLevelData("fewer") { CurrentSublevelIndex = 2, LevelTextEncrypted = "#", OriginalText = [new() { Index = 0 }] };
        host.Container.Resolve<SaveLevelsController>().SaveLevelData(save);
        host.Open(new EndlessLevelData
        {
            LevelVariant = new() { Id = "fewer", SublevelList = [new() { SublevelText = new() { LevelTextOriginal = ["on it", "a"], LevelTextEncrypted = ["#n it", "#"] } }] },
        });
        Assert.Equal("_nit", host.Letters);
    }

    [Fact]
    public void Given_letters_that_were_hidden_again_count_when_the_level_is_taken_up()
    {
        host.Begin("a lamp", given: "am");
        // Takes back the given a and m, so that they have to be found like the others. Three of
        // five cells are then filled, which gives 0.6, and the cells 2 and 3 must stay empty after
        // reopening although the level gives their letters.
        host.Field.EncryptCharacters();
        foreach (var (cell, letter) in new[] { (1, "l"), (4, "p"), (0, "a") }) host.Type(cell, letter);
        for (var time = 0; time < 2; time++)
        {
            host.Leave();
            host.Open("a lamp", given: "am");
            Assert.Equal(("al__p", 0.6f), (host.Letters, host.Save.Progress));
        }
    }

    /// <summary>
    /// The l in cell 1 was the last one missing. A full board leaves nothing to go on with, so
    /// opening it again shows only what is given.
    /// </summary>
    [Fact]
    public void A_finished_board_begins_anew()
    {
        host.Begin("a lamp", given: "amp");
        host.Type(1, "l");
        host.Leave();
        host.Open("a lamp", given: "amp");
        Assert.Equal("a_amp", host.Letters);
    }

    [Fact]
    public void A_used_cell_shows_nothing_of_its_last_board()
    {
        host.Begin("on no", given: "");
        var cell = host.Cells[1];
        // These settings are made from outside and have to be undone before the cell serves
        // another board.
        cell.SetColor(Engine.Color.Black);
        cell.SetActiveHintRoot(true);
        cell.SetHighlighting(true);
        cell.SetViewCipherIndex(false);
        // Ends in a wrong letter that still shakes its head, and in a wave that is still to come.
        host.Type(0, "x");
        host.Type(0, "o");
        host.Type(3, "o");
        host.Leave();
        host.Begin("on no", given: "");
        // Gives animations left over from the last board time to spoil the new one before the
        // cells are looked at.
        host.Wait(2);
        foreach (var used in host.Cells)
        {
            Assert.Equal("", used.m_value.CleanText.ToString());
            Assert.Equal((1, false), (used.CipherController.CanvasGroup.Alpha, used.IsHideCellIndex));
            Assert.Equal((0, 0, 0), (used.m_selectedCellImage.Alpha, used.m_wrongCellImage.Alpha, used.m_hintSelectorController.CanvasGroup.Alpha));
            Assert.True(used.CipherController.Node.ActiveInHierarchy && used.m_button.Node.ActiveInHierarchy);
        }
    }

    [Fact]
    public void Numbers_leave_a_letter_that_is_solved_everywhere()
    {
        host.Begin("noon on", given: "");
        foreach (var cell in (int[])[1, 2, 4]) host.Type(cell, "o");
        host.Wait(2);
        // The o stands in 1, 2 and 4 and is found everywhere, so those numbers fade out; both n
        // still need theirs. Hiding the letter of one cell again brings its number back.
        Assert.Equal([1, 0, 0, 1, 0, 1], host.Cells.Select(cell => cell.CipherController.CanvasGroup.Alpha));
        host.Cells[1].EncryptLetter();
        Assert.Equal((1, "_"), (host.Cells[1].CipherController.CanvasGroup.Alpha, host.Letters[1..2]));
    }

    /// <summary>
    /// Only "harbour" consists wholly of given letters; "the" and "old" have just one each. Its
    /// cells, such as cell 4, are switched off and cannot be selected.
    /// </summary>
    [Fact]
    public void Words_that_are_given_whole_are_shown_as_texts()
    {
        host.Begin("the harbour is old", given: "harbou");
        host.Step(3);
        Assert.Equal([false, true, false, false], host.Field.GetWordsControllers().Select(word => word.IsLongWordByFieldSize));
        Assert.False(host.Cells[4].Node.ActiveInHierarchy);
        Assert.False(host.Cells[4].IsSelectable());
    }

    /// <summary>
    /// The cells are s0 o1 i2 t3 i4 s5 with both s given. Going on from 4 skips 5 and 0 and reaches
    /// 1, and going back from 1 reaches 4. A click on the solved cell 0 changes nothing.
    /// </summary>
    [Fact]
    public void Selecting_runs_round_the_board_and_past_what_is_solved()
    {
        host.Begin("so it is", given: "s");
        Assert.Equal(1, Selected());
        host.Select(4);
        host.Screen.Keyboard.InvokeEventNextCellButtonClicked();
        Assert.Equal(1, Selected());
        host.Screen.Keyboard.InvokeEventPreviousCellButtonClicked();
        Assert.Equal(4, Selected());
        host.Cells[0].OnCellClick();
        Assert.Equal(4, Selected());
        host.Cells[2].OnCellClick();
        Assert.Equal(2, Selected());

        int? Selected() => host.Field.PrimarySelectedCell?.Data.Index;
    }

    [Fact]
    public void The_board_keeps_its_room_from_level_to_level_and_gets_back_what_was_taken_above_it()
    {
        host.Begin("a lamp");
        var (field, bar, sheet) = (host.Field, new object(), new object());
        var height = field.ScrollRoot.Height;
        field.ShowWhole();
        host.Leave();
        host.Begin("a lamp");
        field.UpdateRootOffsets();
        // Each owner has one padding of its own. The bar's 200 set twice counts once, the sheet's
        // 109 adds up to 309, and a 0 takes back only what that owner had taken.
        foreach (var (owner, padding, taken) in ((object, int, int)[])[(bar, 200, 200), (bar, 200, 200), (sheet, 109, 309), (bar, 0, 109), (sheet, 0, 0)])
        {
            field.SetTopPadding(owner, padding);
            Assert.Equal(height - taken, field.ScrollRoot.Height);
        }
    }

    [Fact]
    public void Whoever_waits_for_a_cell_to_be_in_view_is_answered_even_while_scrolling_is_locked()
    {
        // Twenty long words make a board higher than its view, so the last cell starts outside.
        host.Begin(string.Join(' ', Enumerable.Repeat("lighthouse", 20)));
        var (last, answers) = (host.Cells[^1], 0);
        host.Field.SetScrollLock(true);
        host.Field.FocusOnCell(last, () => answers++);
        // With scrolling locked the callback comes at once though the cell stays out of view;
        // otherwise whoever waits for it would be stuck.
        Assert.Equal((1, false), (answers, last.IsCellVisibleOnField()));
        host.Field.SetScrollLock(false);
        host.Field.FocusOnCell(last, () => answers++);
        host.Wait(1);
        Assert.Equal((2, true), (answers, last.IsCellVisibleOnField()));
    }

    [Fact]
    public void A_solved_cell_leads_to_the_next_free_one_and_a_wrong_letter_brings_its_cell_back_into_view()
    {
        host.Begin(string.Join(' ', Enumerable.Repeat("lighthouse", 20)));
        host.Type(0, "l");
        host.Select(5);
        // Cell 0 is solved, so selecting it leads to the next free cell, 1.
        host.Select(0);
        Assert.Equal(1, host.Field.PrimarySelectedCell?.Data.Index);
        host.Wait(1);
        // Scrolls cell 1 out of view without changing the selection, so the wrong letter typed
        // next goes into a cell the player cannot see.
        host.Field.ScrollRect.VerticalPosition = 0;
        host.Step();
        Assert.False(host.Cells[1].IsCellVisibleOnField());
        host.Type("x");
        host.Wait(1);
        Assert.True(host.Cells[1].IsCellVisibleOnField());
    }

    [Fact]
    public void A_board_that_cannot_be_built_whole_is_not_played_and_gives_its_cells_back()
    {
        var cells = host.Container.Resolve<CellsPool>();
        var waiting = cells.Inactive.Count();
        // The mask has two letters more than the text, so building fails partway, after the pool
        // may already have handed out cells.
        var level = new EndlessLevelData { LevelVariant = new() { Id = "broken", LevelTextOriginal = "a lamp", LevelTextEncrypted = "a l#mp on" } };
        Assert.Throws<ArgumentOutOfRangeException>(() => host.Open(level));
        host.Leave();
        // Leaving must return them even though the level never opened; otherwise the pool would
        // lose cells with each such failure.
        Assert.Equal(waiting, cells.Inactive.Count());
    }

    [Fact]
    public void Locks_that_came_back_are_listed_with_the_last_first()
    {
        var factory = host.Container.Resolve<DefaultGameplayFactory>();
        Blocker[] locks = [factory.SpawnBlocker(), factory.SpawnBlocker()];
        Array.ForEach(locks, factory.DespawnBlocker);
        // The second lock was returned last and is listed first, as on a stack.
        Assert.Equal([locks[1], locks[0]], factory.GetInactiveBlockers().Take(2));
    }

    [Fact]
    public void A_found_letter_sparkles_in_the_colour_of_its_level()
    {
        host.Begin("noon");
        var accent = Engine.Color.Hex("A3541F");
        // The colour is given to this one cell before its letter is found, so sparks and letter
        // must both take it from there.
        host.Cells[0].m_animationController.Initialize(new CellPaletteVisualData { EnteredCellColor = accent });
        host.Wait(1);
        host.Type(0, "n");
        host.Step();
        var sparks = Assert.Single(host.Container.Resolve<IEffectsModule>().EffectsRoot.FindAllBelow<ParticleSystem>());
        Assert.Equal((accent, accent), (sparks.StartColor.Color, host.Cells[0].m_value.Color));
    }

    [Fact]
    public void A_board_at_rest_takes_no_memory()
    {
        host.Begin("each bank calls the other one the far side", given: "es");
        // Lets the animations of the opening end, since only a board at rest is measured.
        host.Wait(2);
        // Here drawing takes memory, for the tests that look at what was drawn.
        var stages = host.Game.Loop.Stages;
        // The stage is taken out of the loop, so that the measurement covers the rest of the frame
        // alone.
        stages.Children = Array.FindAll(stages.Children, stage => stage.Type != typeof(Stage.Rendering));
        host.Game.Loop.Stages = stages;
        // Runs the changed loop a little first, so that what is set up once does not count.
        host.Step(10);
        // Long enough for all that is looked after now and then.
        Assert.Equal(0, TakenMemory.By(() => host.Step(400)));
    }
}
