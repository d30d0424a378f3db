/*
 * Types single letters on a five-cell board and compares what each sets off, in order, with a
 * written list. The constructor begins a level, selects a cell and adds listeners, each of which
 * writes a line to m_trace with the state of that moment. A test then acts, clearing the trace
 * where earlier moves do not matter, and AssertTrace compares all of it. The host outlives the
 * single test, so Dispose undoes what the test left on it.
 */
using R3;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Tests.Play;

/// <summary>What one letter brings about, in its order: saves, counters and all that lies on a board rely on it.</summary>
public sealed class MoveTests : IClassFixture<LevelHost>, IDisposable
{
    readonly LevelHost m_host;
    readonly FieldCounterController m_counter;
    readonly List<string> m_trace = [];
    readonly CompositeDisposable m_subscriptions = [];

    public MoveTests(LevelHost host)
    {
        m_host = host;
        host.Errors.Clear();
        // Gives the cells t, o, t, o, e with the indexes 0 to 4; the space gets none. With e
        // given, the board starts as ____e.
        host.Begin("to toe", given: "e");
        host.Select(0);
        // Sent before the letter is on the board: the first t is told on ____e, and only the board
        // line after it reads t___e.
        On<LetterDecryptSignal>(s => $"right {s.Letter}{(s.IsUniqueLetter ? " first" : "")}{(s.ByFirework ? " by firework" : s.IsHint ? " by hint" : "")} on {host.Letters}");
        On<LetterRepeatCompletedSignal>(s => $"solved in {s.CompletedCharactersCount}");
        On<LevelMistakeMadeSignal>(s => $"mistake {s.CurrentMistakesCount} of {s.MaxMistakesCount} in {s.CellIndex}");
        On<BeforeLevelEndMoveSignal>(s => $"board {host.Letters}{(s.EndMoveData.IsAutoCorrection ? $" in place of {s.EndMoveData.UncorrectedLetter}" : "")}");
        On<LevelEndMoveSignal>(_ => $"saved {host.Save.MovesCount}");
        On<LevelEndMoveCompletedSignal>(_ => "ended");
        On<AfterLevelEndMoveSignal>(_ => "after");
        On<WordOpenSignal>(s => $"word of {s.Word.Length}");
        On<ActiveCellChangedSignal>(_ => $"cell {host.Field.PrimarySelectedCell?.Data.Index}");
        On<LevelFailedSignal>(s => $"failed by {s.EndGameProcessor.AnalyticsReason}");
        On<LevelEndSignal>(s => s.IsWin ? "won" : "lost");
        m_counter = host.Screen.Node.FindBelow<FieldCounterController>()!;
        // An event of the counter and not a signal, so m_subscriptions does not hold it and
        // Dispose must take it off by hand.
        m_counter.OnCounterChanged += OnCounted;
    }

    public void Dispose()
    {
        m_counter.OnCounterChanged -= OnCounted;
        m_host.Boosters.Active.Clear();
        m_subscriptions.Clear();
        m_host.Leave();
        Assert.Empty(m_host.Errors);
    }

    [Fact]
    public void A_right_letter_leads_to_the_next_cell()
    {
        m_host.Type("t");
        AssertTrace("right t first on ____e", "board t___e", "saved 1", "cell 1", "ended", "after");
    }

    [Fact]
    public void A_wrong_letter_is_saved_before_it_is_counted_and_stays_on_its_cell()
    {
        m_host.Type("x");
        AssertTrace("mistake 1 of 3 in 0", "board ____e", "saved 1", "counted 1", "ended", "after");
        Assert.Equal("X", m_host.Cells[0].m_value.CleanText.ToString());
        m_host.Wait(1);
        Assert.Equal("", m_host.Cells[0].m_value.CleanText.ToString());
    }

    [Fact]
    public void A_hint_costs_nothing_and_solves_the_word()
    {
        m_host.Type("t");
        m_trace.Clear();
        // Without selectNextCell there is no cell line. The o fills cell 1 and with it the word of
        // cells 0 and 1, which is told after the move.
        m_host.Field.TryToSetValueToSelectedCell("o", LetterSource.Hint, selectNextCell: false);
        AssertTrace("right o first by hint on t___e", "board to__e", "saved 2", "ended", "after", "word of 2");
    }

    [Fact]
    public void A_firework_is_a_hint_that_tells_where_it_came_from()
    {
        m_host.Field.TryToSetValueToSelectedCell("t", LetterSource.Firework, selectNextCell: true);
        AssertTrace("right t first by firework on ____e", "board t___e", "saved 1", "cell 1", "ended", "after");
    }

    [Fact]
    public void A_letter_that_is_solved_everywhere_is_told_before_the_board_reacts()
    {
        // Puts a t in cell 2 first, so that the one in cell 0 is no longer the first and completes
        // both places.
        m_host.Type(2, "t");
        m_host.Select(0);
        m_trace.Clear();
        m_host.Type("t");
        AssertTrace("right t on __t_e", "solved in 2", "board t_t_e", "saved 2", "cell 1", "ended", "after");
    }

    [Fact]
    public void A_corrected_letter_is_two_moves_unless_its_mistake_was_the_last()
    {
        m_host.Boosters.Active[EGameBoosterType.ErrorRevealsLetter] = 1;
        m_host.Type("x");
        AssertTrace("mistake 1 of 3 in 0", "board ____e", "saved 1", "counted 1", "ended", "after",
            "right t first on ____e", "board t___e in place of x", "saved 2", "cell 1", "ended", "after");
        m_host.Type("x");
        m_trace.Clear();
        // Each of the first two mistakes was saved as two moves, the x and its correction, which
        // makes 4 and leads to cell 2. The third is saved as move 5 and stays uncorrected.
        m_host.Type("x");
        AssertTrace("mistake 3 of 3 in 2", "board to__e", "saved 5", "counted 3", "failed by no_lives", "ended", "after");
    }

    [Fact]
    public void The_last_letter_wins_before_the_move_has_ended()
    {
        foreach (var letter in "tot") m_host.Type(letter.ToString());
        m_trace.Clear();
        m_host.Type("o");
        AssertTrace("right o on tot_e", "solved in 2", "board totoe", "saved 4", "won", "ended", "after", "word of 3");
        Assert.Null(m_host.Field.PrimarySelectedCell);
    }

    [Fact]
    public void The_last_mistake_loses_and_what_is_typed_after_it_comes_too_late()
    {
        m_host.Type("x");
        m_host.Type("x");
        m_trace.Clear();
        // Only the first x leaves lines: it is mistake 3, again in cell 0, as a wrong letter does
        // not move the cursor. The second x and the right t find the level over.
        foreach (var letter in "xxt") m_host.Type(letter.ToString());
        AssertTrace("mistake 3 of 3 in 0", "board ____e", "saved 3", "counted 3", "failed by no_lives", "ended", "after");
    }

    void AssertTrace(params string[] expected) => Assert.Equal(expected, m_trace);

    void OnCounted() => m_trace.Add($"counted {m_counter.UsedCount}");

    void On<T>(Func<T, string> tell) => m_host.Container.Signals.Listen<T>(m_subscriptions, signal => m_trace.Add(tell(signal)));
}
