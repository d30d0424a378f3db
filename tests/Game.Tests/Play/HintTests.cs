/*
 * Plays hints on the shared LevelHost and checks which letters open, what they cost and in which
 * order the signals come. The constructor begins "to toe a tone" anew with one hint and nothing
 * given, selects cell 0 and then listens to three signals, whose handlers write words into
 * m_trace. A test usually picks a kind with ActivateHint, starts aiming with Aim, clicks a cell
 * with Choose and lets frames pass, because a hint may open its letters over several frames.
 * Dispose ends the listening, leaves the level and demands that no error was logged. Cells are
 * numbered without spaces: t0 o1, t2 o3 e4, a5, t6 o7 n8 e9.
 */
using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Tests.Play;

/// <summary>Hints on a real board.</summary>
public sealed class HintTests : IClassFixture<LevelHost>, IDisposable
{
    readonly LevelHost m_host;
    readonly HintStorageModel m_hints;
    readonly SignalBus m_signals;
    readonly CompositeDisposable m_subscriptions = [];
    readonly List<string> m_trace = [];

    public HintTests(LevelHost host)
    {
        (m_host, m_hints, m_signals) = (host, host.Container.Resolve<HintStorageModel>(), host.Container.Signals);
        // The host outlives a single test, so errors noted earlier must not count against this one
        // in Dispose.
        host.Errors.Clear();
        m_hints.Data.HintCount = 1;
        host.Begin("to toe a tone", given: "");
        host.Select(0);
        // Listening starts after Begin and Select, so m_trace holds nothing of the set-up.
        m_signals.Listen<HintStatusChangedSignal>(m_subscriptions, OnStatusChanged);
        m_signals.Listen<BoosterUsedSignal>(m_subscriptions, OnUsed);
        m_signals.Listen<HintSpendSignal>(m_subscriptions, OnSpent);
    }

    public void Dispose()
    {
        // Cleared before the level is left, so signals sent while closing no longer reach m_trace.
        m_subscriptions.Clear();
        m_host.Leave();
        Assert.Empty(m_host.Errors);
    }

    /// <summary>
    /// With cell 3 chosen, the o of "toe", Default opens that cell alone, TripleHint opens cells 2
    /// to 4, and SameCiphersHint opens the o in 1, 3 and 7. One hint is paid whatever the number of
    /// letters.
    /// </summary>
    [Theory]
    [InlineData(EHintType.Default, "___o______")]
    [InlineData(EHintType.TripleHint, "__toe_____")]
    [InlineData(EHintType.SameCiphersHint, "_o_o___o__")]
    public void A_hint_opens_what_its_kind_says_and_is_gone(EHintType kind, string letters)
    {
        m_host.Screen.Hints.ActivateHint(kind);
        Aim();
        Choose(3);
        m_host.Wait(3);
        Assert.Equal((letters, 0), (m_host.Letters, m_hints.Data.HintCount));
        Assert.Equal(["aims", "used", "spent", "rests"], m_trace);
    }

    /// <summary>
    /// The close button ends the aiming, so the click on cell 3 afterwards opens nothing. The trace
    /// has neither "used" nor "spent", and the count stays at 1.
    /// </summary>
    [Fact]
    public void A_hint_that_is_put_back_is_kept()
    {
        Aim();
        Behaviour.m_closeButton.m_targetButton.Click();
        Choose(3);
        Assert.Equal(("__________", 1), (m_host.Letters, m_hints.Data.HintCount));
        Assert.Equal(["aims", "rests"], m_trace);
    }

    [Fact]
    public void A_wave_of_hints_ends_with_its_level_and_leaves_the_next_one_alone()
    {
        m_host.Screen.Hints.ActivateHint(EHintType.SameCiphersHint);
        Aim();
        Choose(3);
        // Two frames are enough for the chosen cell but not for the o in 1 and 7, so the level is
        // left in the middle of the wave. The same text is then begun again, where a late letter
        // would land in a cell that fits it and show up in Letters.
        m_host.Step(2);
        Assert.Equal("___o______", m_host.Letters);
        m_host.Leave();
        m_host.Begin("to toe a tone");
        m_host.Wait(3);
        Assert.Equal(("__________", true), (m_host.Letters, m_host.Field.m_checkRepeatedCharactersAnimation));
    }

    [Fact]
    public void A_letter_that_opens_while_a_cell_is_chosen_costs_no_hint()
    {
        Aim();
        m_host.Select(3);
        // The firework opens the o in cell 3 while the player is aiming. Clicking that cell then
        // costs nothing and does not end the aiming: the trace has a single "aims", and the next
        // click, on cell 4, opens the e and takes the hint.
        m_host.Field.TryToSetValueToSelectedCell("o", LetterSource.Firework, selectNextCell: true);
        Choose(3);
        Assert.Equal(("___o______", 1), (m_host.Letters, m_hints.Data.HintCount));
        Choose(4);
        Assert.Equal(("___oe_____", 0), (m_host.Letters, m_hints.Data.HintCount));
        Assert.Equal(["aims", "used", "spent", "rests"], m_trace);
    }

    [Fact]
    public void A_word_whose_curtain_goes_up_while_a_cell_is_chosen_can_be_chosen_as_well()
    {
        m_host.Container.Resolve<WordCurtainConfig>().RemoteData.IsEnabled = true;
        // The level of the constructor is left first, and the curtain is switched on before the
        // new one is begun. Its cells are a0 b1, c2 d3 e4, f5 g6. Solving "ab" raises the curtain
        // only after a while, so Aim still finds cell 2 locked, and the selector has to become
        // usable during the aiming.
        m_host.Leave();
        m_host.Begin("<curtain v=[1-[0-1]]></curtain>ab cde fg");
        m_host.Type(0, "a");
        m_host.Type(1, "b");
        Assert.True(m_host.Cells[2].HasLockerOnCell());
        Aim();
        m_host.Wait(2.5);
        Assert.False(m_host.Cells[2].HasLockerOnCell());
        Choose(2);
        Assert.Equal(("abc____", 0), (m_host.Letters, m_hints.Data.HintCount));
    }

    [Fact]
    public void The_ring_of_a_new_kind_of_hint_goes_also_when_it_is_used_at_once()
    {
        m_host.Screen.Hints.ActivateHint(EHintType.TripleHint);
        // Read after ActivateHint, because Behaviour finds whichever hint button is active at that
        // moment.
        var hint = (BoosterHintBehaviour)Behaviour;
        m_host.Step(5);
        Aim();
        Choose(3);
        m_host.Wait(1);
        Assert.Equal((false, 1), (hint.m_waveImage.Node.ActiveSelf, hint.m_scaleRoot.LocalScale.X));
    }

    [Fact]
    public void Who_aims_again_at_once_finds_all_that_the_last_hint_opens()
    {
        m_host.Screen.Hints.SetHintsCount(2);
        m_host.Screen.Hints.ActivateHint(EHintType.SameCiphersHint);
        Aim();
        Choose(3);
        m_host.Step(2);
        // Aiming again finishes the running wave at once: the o in 1 and 7 are there without
        // another frame. The second hint then opens the t in 0, 2 and 6, which makes "toto__to__"
        // and uses up both hints.
        Aim();
        Assert.Equal("_o_o___o__", m_host.Letters);
        Choose(0);
        m_host.Wait(3);
        Assert.Equal(("toto__to__", 0), (m_host.Letters, m_hints.Data.HintCount));
    }

    [Fact]
    public void A_hint_opens_all_its_letters_though_a_booster_brings_another_kind()
    {
        m_host.Screen.Hints.ActivateHint(EHintType.SameCiphersHint);
        Aim();
        Choose(3);
        m_host.Step(2);
        // No frame passes between the change of kind and the check, so the change itself must open
        // what the wave still owes.
        m_host.Screen.Hints.ActivateHint(EHintType.TripleHint);
        Assert.Equal("_o_o___o__", m_host.Letters);
    }

    [Fact]
    public void Who_goes_on_while_a_hint_still_opens_letters_is_not_led_away()
    {
        m_host.Screen.Hints.ActivateHint(EHintType.SameCiphersHint);
        Aim();
        Choose(3);
        m_host.Step(2);
        // The chosen cell is open and the selection has moved on to cell 4, while the o in 1 and 7
        // are still to come. They must arrive without taking the selection from cell 5, where the
        // player goes next, and the numbers of both e, solved by typing meanwhile, must stay
        // hidden.
        Assert.Equal(("___o______", 4), (m_host.Letters, m_host.Field.PrimarySelectedCell?.Data.Index));
        m_host.Type("e");
        m_host.Type(9, "e");
        m_host.Select(5);
        m_host.Wait(3);
        Assert.Equal(("_o_oe__o_e", 5), (m_host.Letters, m_host.Field.PrimarySelectedCell?.Data.Index));
        Assert.All(m_host.Cells.FindAll(cell => cell.Data.Value == "e"), cell => Assert.Equal(0, cell.CipherController.CanvasGroup.Alpha));
    }

    /// <summary>
    /// Two wrong letters are made beforehand, and the third falls into the running wave. The end of
    /// the level waits for the wave: in the first text cells are still empty, so it is lost; in "to
    /// o" the hint fills the o in 1 and 2, the board is full and it is won in spite of the mistake.
    /// </summary>
    [Theory]
    [InlineData("to toe a tone", "", "_o_o___o__", "lost")]
    [InlineData("to o", "t", "too", "won")]
    public void A_last_mistake_comes_after_all_that_a_hint_opens(string text, string given, string letters, string end)
    {
        m_host.Leave();
        m_host.Begin(text, given);
        m_host.Screen.Hints.ActivateHint(EHintType.SameCiphersHint);
        m_host.Type(2, "z");
        m_host.Type(2, "z");
        m_trace.Clear();
        using var lost = m_signals.Listen<LevelFailedSignal>(_ => m_trace.Add("lost"));
        using var over = m_signals.Listen<LevelEndSignal>(_ => m_trace.Add("won"));
        Aim();
        Choose(1);
        m_host.Step(2);
        m_host.Type("z");
        m_host.Wait(3);
        Assert.Equal(letters, m_host.Letters);
        Assert.Equal(["aims", "used", "spent", "rests", end], m_trace);
        // The panels belong to the shared host, so this one must not stay open for the next test.
        m_host.Container.Resolve<UIManager>().HidePanel<OutOfMistakesPopupPanelV2>(hideInstant: true);
    }

    [Fact]
    public void A_letter_that_a_hint_finds_everywhere_loses_its_number_also_below_a_plate()
    {
        Open("to <block n=9>toe</block>", "## <block n=9>#o#</block>");
        m_host.Screen.Hints.ActivateHint(EHintType.SameCiphersHint);
        Aim();
        Choose(1);
        m_host.Wait(3);
        // A number can be invisible through its canvas group or through its own colour, so the
        // product of both is looked at.
        Assert.All([m_host.Cells[1], m_host.Cells[3]], cell => Assert.False(cell.CipherController.CanvasGroup.Alpha * cell.CipherController.Source.Color.A > 0));
    }

    [Theory]
    [InlineData(EHintType.Default)]
    [InlineData(EHintType.TripleHint)]
    [InlineData(EHintType.SameCiphersHint)]
    public void Who_types_on_behind_a_hint_may_repeat_what_stands_there(EHintType kind)
    {
        Open("a tone by me", "# #one ## ##");
        m_host.Screen.Hints.ActivateHint(kind);
        m_host.Cells[1].OnCellClick();
        Aim();
        Choose(1);
        m_host.Step(2);
        // Goes straight to the keyboard, because the host's Type makes the field forget the typing
        // first. The letters "one" repeat what stands in cells 2 to 4 and count as no mistake, and
        // "by" then lands in cells 5 and 6.
        foreach (var letter in "oneby") m_host.Screen.Keyboard.InvokeEventClickedKeyboard($"{letter}");
        Assert.Equal(("_toneby__", 0), (m_host.Letters, m_host.Screen.Counter.UsedCount));
    }

    [Fact]
    public void What_a_video_brings_by_a_booster_is_still_told_when_another_changes_the_hint()
    {
        m_host.Boosters.Active[EGameBoosterType.ExtraRwHint] = 3;
        try
        {
            m_host.Screen.Hints.SetHintsCount(0);
            m_host.Screen.Hints.ActivateHint(EHintType.TripleHint);
            Assert.True(Behaviour.m_hintCounterWidget.m_extraRWBoosterRoot.ActiveSelf);
            Aim();
            m_host.Step(2);
            Assert.Equal((3, false), (m_hints.Data.HintCount, Behaviour.m_hintCounterWidget.m_extraRWBoosterRoot.ActiveSelf));
        }
        finally
        {
            // The boosters are shared with the other tests, so they are cleared even when an
            // assertion fails.
            m_host.Boosters.Active.Clear();
        }
    }

    [Fact]
    public void Who_has_no_hint_gets_one_for_a_video()
    {
        m_host.Screen.Hints.SetHintsCount(0);
        Aim();
        m_host.Step(2);
        Assert.Equal(1, m_hints.Data.HintCount);
        // The click brought a hint but began no aiming.
        Assert.Empty(m_trace);
    }

    /// <summary>
    /// Looked up anew at each use, since ActivateHint can change which button is active. Single
    /// throws if none or more than one is.
    /// </summary>
    BaseHintBehaviour Behaviour => m_host.Screen.Hints.Node.FindAllBelow<BaseHintBehaviour>().Single(behaviour => behaviour.Node.ActiveSelf);

    /// <summary>
    /// Takes the text and the mask with their tags. The tags are removed from the text only, so the
    /// level gets them from the mask.
    /// </summary>
    void Open(string text, string mask)
    {
        m_host.Leave();
        m_host.Open(new EndlessLevelData { LevelVariant = new() { Id = mask, LevelTextOriginal = LevelVariant.RemoveTags(text), LevelTextEncrypted = mask } });
    }

    void Aim() => Behaviour.m_openButton.m_targetButton.Click();

    /// <summary>
    /// Finds the selector even while it is inactive, so a test can click where no choosing is going
    /// on and see that nothing happens.
    /// </summary>
    void Choose(int cell) => m_host.Cells[cell].Node.FindBelow<CellHintSelectorController>(inactive: true)!.m_hintButton.Click();

    void OnStatusChanged(HintStatusChangedSignal signal) => m_trace.Add(signal.IsActive ? "aims" : "rests");
    void OnUsed(BoosterUsedSignal signal) => m_trace.Add("used");
    void OnSpent(HintSpendSignal signal) => m_trace.Add("spent");
}
