using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Board;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Rewards;
using Zarnock.Game.Save;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

/// <summary>Players who know the saying, and are quick.</summary>
public sealed class TypingTests : IDisposable
{
    /// <summary>At twenty letters a second.</summary>
    const int FramesPerLetter = 3;

    readonly TestFolder m_folder = new();

    public void Dispose() => m_folder.Dispose();

    [Theory]
    [InlineData("", false, 0)]
    [InlineData("highlight", false, 0)]
    [InlineData("open_letter highlight", false, 0)]
    [InlineData("", true, 1)]
    public void Letters_count_from_the_first_frame_of_a_board_and_one_slip_costs_one_mistake(string boosters, bool leavesOneOut, int mistakes)
    {
        using var game = BoosterTests.Before(8, m_folder.Path);
        foreach (var id in boosters.Split(' ', StringSplitOptions.RemoveEmptyEntries)) game.Container.Resolve<TimedBoosterCore>().AddBooster(id, minutes: 5);
        game.Tap(PlayedGame.Find<EndlessModeStartButtonWidget>()!.Node);
        game.WaitUntil(() => PlayedGame.Find<GameplayLoadingPanel>() is { State: PanelState.Hiding }, "for the board");

        var letters = Missing(game).Where(cell => !boosters.Contains("open_letter", StringComparison.Ordinal) || cell.Data.SymbolData.ResultValue != "e").ToList();
        if (leavesOneOut) letters.RemoveAt(4);
        Type(game, letters);
        game.Wait(0.5);
        Assert.Equal(mistakes, PlayedGame.Find<MistakesFieldCounter>()?.UsedCount ?? 0);
        if (leavesOneOut) Type(game, Missing(game));
        game.WaitForScreen("won");
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void After_a_letter_too_many_the_word_goes_on()
    {
        using var game = BoosterTests.Before(8, m_folder.Path);
        game.StartLevel();
        var missing = Missing(game);
        Type(game, missing[..4]);
        game.Press(Key.Q);
        Type(game, missing[4..^1]);
        Assert.Equal((missing[^1], 1), (Assert.Single(Missing(game)), PlayedGame.Find<MistakesFieldCounter>()!.UsedCount));
    }

    [Theory, InlineData(8), InlineData(9), InlineData(10), InlineData(12), InlineData(13), InlineData(14), InlineData(17), InlineData(19), InlineData(24)]
    public void Letters_that_are_given_or_locked_may_be_typed_along(int level)
    {
        using var game = BoosterTests.Before(level, m_folder.Path);
        game.StartLevel();
        Type(game, game.Field.GetCellControllers().FindAll(cell => !cell.Data.IsPunctuation));
        Assert.Empty(Missing(game));
        Assert.Equal(0, PlayedGame.Find<MistakesFieldCounter>()?.UsedCount ?? 0);
        game.WaitForScreen("won");
        Assert.Empty(game.Errors);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void A_lock_that_opens_behind_the_typing_is_next_unless_the_player_types_on(bool typesOn)
    {
        using var game = BoosterTests.Before(BoosterTests.LockLevel, m_folder.Path);
        game.StartLevel();
        var cells = game.Field.GetCellControllers();
        var locked = cells.Find(cell => cell.HasLockerOnCell() && cells[cell.Data.Index + 1].IsSelectable())!;
        cells[locked.Data.Index + 1].OnCellClick();
        game.PressRightLetter();
        game.WaitUntil(() => !locked.HasLockerOnCell(), "for the lock to open", seconds: 1);
        Assert.Same(locked, game.Field.PrimarySelectedCell);

        var ahead = cells.Find(cell => cell.Data.Index > locked.Data.Index && cell.IsSelectable())!;
        Type(game, [typesOn ? ahead : locked]);
        Assert.Equal((typesOn, !typesOn, 0), (ahead.IsCompleted(), locked.IsCompleted(), PlayedGame.Find<MistakesFieldCounter>()!.UsedCount));
    }

    [Fact]
    public void Letters_count_from_the_first_frame_of_the_next_stage()
    {
        using var game = BoosterTests.Before(38, m_folder.Path);
        game.StartLevel();
        game.SolveBoard();
        game.WaitUntil(() => !game.Field.IsFieldCompleted() && game.Field.PrimarySelectedCell is not null, "for the next stage");
        Type(game, Missing(game));
        Assert.Equal(0, PlayedGame.Find<MistakesFieldCounter>()?.UsedCount ?? 0);
        game.WaitForScreen("won");
        Assert.Empty(game.Errors);
    }

    [Theory, InlineData(28), InlineData(31), InlineData(49)]
    public void Letters_typed_while_a_lesson_comes_count_after_it_and_no_key_of_that_moment_closes_it(int level)
    {
        using var game = PlayedGame.AtLevel(level, m_folder.Path, features: ["word_curtain_remote_data"], lessons: [LevelLessons.Stickers]);
        game.Press(Key.Return);
        game.WaitUntil(static () => PlayedGame.Find<IExplanation>() is not null, "for the lesson");

        var missing = Missing(game);
        Type(game, missing[..2]);
        game.Press(Key.Return);
        game.Wait(1);
        Assert.NotNull(PlayedGame.Find<IExplanation>());
        // Nobody who sees the lesson types on.
        Type(game, missing[2..3]);
        // The first press may only end a demonstration.
        for (var press = 0; press < 2 && PlayedGame.Find<IExplanation>() is not null; press++)
        {
            game.Press(Key.Return);
            game.Wait(1);
        }

        Assert.Equal(missing[2..], Missing(game));
        Assert.Equal(0, PlayedGame.Find<MistakesFieldCounter>()!.UsedCount);
        game.SolveLevel();
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Letters_typed_while_help_is_offered_count_after_it()
    {
        using var game = PlayedGame.AtLevel(40, m_folder.Path, features: ["session_booster_data"]);
        game.StartLevel();
        game.WaitUntil(static () => PlayedGame.Find<SessionBoosterActivationPanel>() is not null, "for help", seconds: 130);
        var missing = Missing(game);
        foreach (var cell in missing[..4])
        {
            Type(game, [cell]);
            game.Wait(0.4);
        }
        var help = PlayedGame.Find<SessionBoosterActivationPanel>()!;
        Assert.False(help.m_card.ActiveSelf);
        for (var press = 0; !help.IsDestroyed; press++)
        {
            Assert.True(press < 5);
            game.Press(Key.Escape);
            game.Wait(1.5);
        }
        game.Wait(3);
        Assert.Equal(missing[4..], Missing(game));
        Assert.Equal(0, PlayedGame.Find<MistakesFieldCounter>()!.UsedCount);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Letters_count_from_the_first_frame_in_which_a_popup_leaves()
    {
        using var game = BoosterTests.Before(8, m_folder.Path);
        game.StartLevel();
        game.Press(Key.F1);
        game.WaitFor<TutorialCardsPanel>();
        game.Wait(1);
        game.Press(Key.Escape);
        Type(game, Missing(game)[..6]);
        game.LoseLevel();
        game.Tap(PlayedGame.Find<OutOfMistakesPopupPanel>()!.m_rewardButton.Node);
        game.WaitUntil(static () => PlayedGame.Find<OutOfMistakesPopupPanel>() is not { State: PanelState.Show }, "for the popup to leave");
        Type(game, Missing(game));
        Assert.Empty(Missing(game));
        game.WaitForScreen("won");
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_letter_is_for_the_cell_that_was_clicked_before_it_also_while_touches_are_blocked()
    {
        using var game = BoosterTests.Before(8, m_folder.Path);
        game.StartLevel();
        BoosterTests.Settle(game);
        var selected = game.Field.PrimarySelectedCell!.Data.SymbolData.ResultValue;
        var (cell, work) = (Missing(game).FindLast(cell => cell.Data.SymbolData.ResultValue != selected)!, new TaskCompletionSource());
        game.Container.Resolve<IRaycastBlockerService>().BlockDuring(work.Task).Forget();
        game.Click(PlayedGame.MiddleOf(cell.Node));
        Type(game, [cell]);
        Assert.False(cell.IsCompleted());
        work.SetResult();
        game.Wait(0.5);
        Assert.Equal((true, 0), (cell.IsCompleted(), PlayedGame.Find<MistakesFieldCounter>()!.UsedCount));
    }

    [Fact]
    public void A_word_may_be_typed_whole_wherever_it_was_clicked()
    {
        using var game = BoosterTests.Before(8, m_folder.Path);
        game.StartLevel();
        BoosterTests.Settle(game);
        var word = Missing(game).ConvertAll(static cell => cell.Word).Last(static word => word.Cells.Count(static cell => cell.IsSelectable()) > 2);
        game.Tap(word.Cells.FindLast(static cell => cell.IsSelectable())!.Node);
        Type(game, word.Cells.FindAll(static cell => !cell.Data.IsPunctuation));
        Assert.Equal((true, 0), (word.IsCompleted(), PlayedGame.Find<MistakesFieldCounter>()!.UsedCount));
    }

    [Fact]
    public void A_space_repeats_neither_a_letter_nor_a_cell_that_was_clicked()
    {
        using var game = BoosterTests.Before(8, m_folder.Path);
        game.StartLevel();
        game.TapWrongLetter();
        game.Wait(1);
        game.Press(Key.Space);
        Assert.Equal(1, PlayedGame.Find<MistakesFieldCounter>()!.UsedCount);

        var choices = 0;
        using var counted = game.Field.EventCellSelected.Subscribe(_ => choices++);
        game.Tap(Missing(game)[^1].Node);
        game.Press(Key.Space);
        Assert.Equal(1, choices);
    }

    [Fact]
    public void A_wrong_letter_is_taken_back_and_made_good_at_once()
    {
        using var game = BoosterTests.Before(8, m_folder.Path);
        game.StartLevel();
        var cell = game.Field.PrimarySelectedCell!;
        game.TapWrongLetter();
        game.Press(Key.Backspace);
        game.PressRightLetter();
        Assert.Equal((true, 1), (cell.IsCompleted(), PlayedGame.Find<MistakesFieldCounter>()!.UsedCount));
    }

    [Fact]
    public void Keys_reach_every_row_a_hint_for_any_cell_and_the_rules()
    {
        using var game = BoosterTests.Before(8, m_folder.Path);
        game.StartLevel();
        BoosterTests.Settle(game);
        var (first, hints) = (game.Field.PrimarySelectedCell!, game.Container.Resolve<HintStorageModel>().Data.HintCount);
        game.Press(Key.DownArrow);
        var below = game.Field.PrimarySelectedCell!;
        Assert.True(below.Node.Position.Y < first.Node.Position.Y - 50);
        game.Press(Key.UpArrow);
        Assert.Equal(first.Node.Position.Y, game.Field.PrimarySelectedCell!.Node.Position.Y, tolerance: 1);

        game.Press(Key.F2);
        game.Wait(1);
        game.Press(Key.DownArrow);
        game.Press(Key.RightArrow);
        game.Press(Key.LeftArrow);
        game.Press(Key.Return);
        game.Wait(1);
        Assert.Equal((true, false, hints - 1), (below.IsCompleted(), first.IsCompleted(), game.Container.Resolve<HintStorageModel>().Data.HintCount));

        game.Press(Key.F1);
        var rules = game.WaitFor<TutorialCardsPanel>();
        game.Press(Key.RightArrow);
        game.Press(Key.RightArrow);
        game.Press(Key.LeftArrow);
        Assert.Equal(1, rules.scrollSnap.CurrentPage);
        game.Press(Key.Escape);
        game.WaitForScreen("level");
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Who_knows_the_two_keys_of_a_hint_need_not_wait_between_them()
    {
        using var game = BoosterTests.Before(8, m_folder.Path);
        game.StartLevel();
        BoosterTests.Settle(game);
        var missing = Missing(game);
        game.Press(Key.F2);
        game.Press(Key.Return);
        Type(game, missing[1..4]);
        game.Wait(0.5);
        Assert.Equal(missing[4..], Missing(game));
    }

    [Theory, InlineData(Key.Return), InlineData(Key.Escape)]
    public void Who_answers_a_message_while_a_hint_waits_for_its_cell_spends_none(Key answer)
    {
        using var game = BoosterTests.Before(8, m_folder.Path);
        game.StartLevel();
        BoosterTests.Settle(game);
        var (missing, hints) = (Missing(game).Count, game.Container.Resolve<HintStorageModel>().Data);
        var had = hints.HintCount;
        game.TapHint();
        game.Wait(1);
        game.Container.Resolve<SignalBus>().Fire(new SaveFailedSignal());
        game.WaitFor<ConfirmPopupPanel>();
        game.Wait(1);
        game.Press(answer);
        game.Wait(1);
        Assert.Null(PlayedGame.Find<ConfirmPopupPanel>());
        Assert.Equal((missing, had), (Missing(game).Count, hints.HintCount));
        game.Press(Key.Return);
        game.Wait(1);
        Assert.Equal((missing - 1, had - 1), (Missing(game).Count, hints.HintCount));
    }

    [Fact]
    public void Home_leads_to_the_start_of_a_long_saying_and_a_mistake_is_seen_where_it_is_made()
    {
        using var game = BoosterTests.Before(445, m_folder.Path);
        game.StartLevel();
        game.Wait(1);
        var free = game.Field.GetCellControllers().FindAll(static cell => cell.IsSelectable());
        game.Press(Key.End);
        game.Wait(1);
        Assert.Same(free[^1], game.Field.PrimarySelectedCell);
        Assert.True(IsInView(free[^1]));

        game.Press(Key.PageUp);
        game.Press(Key.PageUp);
        game.Wait(1);
        Assert.False(IsInView(free[^1]));
        game.TapWrongLetter();
        game.Wait(1);
        Assert.True(IsInView(free[^1]));

        game.Press(Key.Home);
        game.Wait(1);
        Assert.True(IsInView(free[0]));
        Type(game, free[..5]);
        Assert.All(free[..5], static cell => Assert.True(cell.IsCompleted()));
        Assert.Equal(1, PlayedGame.Find<MistakesFieldCounter>()!.UsedCount);

        // What is clicked while the board scrolls by itself stays under the pointer.
        game.Press(Key.End);
        game.Wait(1);
        game.PressRightLetter();
        game.Wait(0.1);
        var clicked = free.FindLast(static cell => IsInView(cell) && !cell.IsCompleted())!;
        game.Tap(clicked.Node, 0.2);
        Assert.Same(clicked, game.Field.PrimarySelectedCell);

        static bool IsInView(CellController cell) => cell.Node.FindAbove<ScrollRect>()!.Viewport.GetBounds().Contains(cell.Transform.GetBounds().Center);
    }

    static List<CellController> Missing(PlayedGame game) => game.Field.GetCellControllers().FindAll(cell => !cell.IsCompleted());

    static void Type(PlayedGame game, List<CellController> cells)
    {
        foreach (var letter in cells.ConvertAll(cell => cell.Data.EncryptedSymbolData!.Symbol))
        {
            game.Press(Enum.Parse<Key>(letter, ignoreCase: true));
            for (var frame = 2; frame < FramesPerLetter; frame++) game.Host.Step();
        }
    }
}
