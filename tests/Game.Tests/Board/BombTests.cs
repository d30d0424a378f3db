/*
 * Checks the bombs on a board: cells that must be solved before their moves run out. The level
 * text names places and counts, Play makes the moves, and Bombs writes all the bombs still there
 * as one string to compare. Most tests go through Begin, which also runs the entry preview, and
 * come back with Open to see that the state was saved. The LevelHost is shared by the tests of the
 * class, so Dispose leaves the level after each one and demands that no error is left.
 */
using Zarnock.Game.Board;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Tests.Play;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Tests.Board;

public sealed class BombTests(LevelHost host) : IClassFixture<LevelHost>, IDisposable
{
    /// <summary>Every letter is its own cell's answer, in the order of the alphabet.</summary>
    const string Letters = "abcde fghij klmno";

    public void Dispose()
    {
        host.Leave();
        Assert.Empty(host.Errors);
    }

    // A small letter is typed, a capital one comes from a hint, "!" is a mistake. The bombs lie on g, l and o.
    [Theory]
    [InlineData("", "g4 Active, l5 Hidden, o6 Hidden")]
    [InlineData("!A", "g4 Active, l5 Hidden, o6 Hidden")]
    [InlineData("ab", "g2 Active, l5 Circle, o6 Hidden")]
    [InlineData("abc", "g1 Active, l5 Inactive, o6 Hidden")]
    [InlineData("abcg", "l5 Active, o6 Hidden")]
    [InlineData("abcgd", "l4 Active, o6 Hidden")]
    [InlineData("g", "l5 Hidden, o6 Hidden")]
    [InlineData("ga", "l5 Circle, o6 Hidden")]
    [InlineData("gabc", "l5 Active, o6 Hidden")]
    [InlineData("Ga", "l5 Hidden, o6 Hidden")]
    [InlineData("Gab", "l5 Circle, o6 Hidden")]
    [InlineData("GLa", "o6 Hidden")]
    [InlineData("GLab", "o6 Circle")]
    [InlineData("abl", "g1 Active, o6 Circle")]
    [InlineData("abcglo", "")]
    public void Bombs_take_their_turns_and_are_found_again_as_they_were_left(string moves, string expected)
    {
        // Places count the characters of the text with its spaces, so g is 7, l is 13 and o is 16,
        // while in host.Cells, which has no spaces, g is 6.
        var text = $"<bomb set=[7-4][13-5][16-6]></bomb>{Letters}";
        Begin(text);
        // With "abc" g falls from 4 to 1, and the next bomb shows itself on the way: Circle at 2,
        // Inactive at 1. Solving g makes l Active with its full 5, and only the move after that
        // takes one off. If g is solved early, l still goes through its stages, one each move.
        // Mistakes and hints cost no move.
        Play(moves);
        Assert.Equal(expected, Bombs());
        // The animations run out here and must not change the state that was there at once.
        host.Wait(1.5);
        Assert.Equal(expected, Bombs());

        host.Leave();
        // Leaving has to give every bomb view back to the pool, or views would pile up from level
        // to level.
        Assert.Equal(0, host.Container.Resolve<BombsPool>().ActiveCount);
        host.Open(text);
        Start();
        Assert.Equal(expected, Bombs());
    }

    [Theory]
    [InlineData(3, "g3 Active, l5 Hidden")]
    [InlineData(2, "g2 Active, l5 Circle")]
    [InlineData(1, "g1 Active, l5 Inactive")]
    public void A_bomb_that_runs_out_ends_the_level_and_a_revive_steps_back(int extraMoves, string expected)
    {
        // The host is shared, so each case sets the value that it relies on.
        host.Container.Resolve<BombGameplayConfig>().BombsMechanicParameters.ReveiveTimerIncrese = extraMoves;
        Begin($"<bomb set=[7-3][13-5]></bomb>{Letters}");
        Play("abc");
        var ended = host.Container.Resolve<EndGameProcessorsContainer>();
        Assert.Equal("bomb", ended.GetFinishedProcessorByPriority()?.AnalyticsReason);
        // Fingers are faster than the popup that covers the keys.
        host.Type(3, "d");
        // The level has ended with the third move, so this letter must not be taken even though
        // the popup is not there yet.
        Assert.False(host.Cells[3].IsCompleted());
        host.Wait(2);

        var popup = host.Container.Resolve<UIManager>().TryGetPanel<NewOutOfMistakesPopupPanel>()!;
        Assert.Equal($"Go on with +{extraMoves} {(extraMoves == 1 ? "move" : "moves")}", popup.m_reviveWidget.m_reviveText!.CleanText.ToString());
        host.Container.Resolve<ReviveProcessorsContainer>().GetRequiredProcessors().Single().ProcessRevive(byOffer: false);
        popup.InvokeHidePanel();
        host.Wait(1);
        Assert.Null(ended.GetFinishedProcessorByPriority());
        // The revive adds its moves to the 0 of g, and the stage of l follows from the new count:
        // 3 hides it again, 2 gives Circle, 1 gives Inactive. The alert is on from 2 downwards.
        Assert.Equal(expected, Bombs());
        Assert.Equal(extraMoves <= 2, host.Cells[6].BombView!.IsAlertActiveReactiveProperty.Value);
    }

    [Fact]
    public void A_bomb_that_went_off_is_still_there_for_who_closed_the_game_without_an_answer()
    {
        const string Text = $"<bomb set=[7-3][13-5]></bomb>{Letters}";
        Begin(Text);
        Play("abc");
        host.Wait(2);
        // The popup is closed without a revive, so the lost state is what gets saved.
        host.Container.Resolve<UIManager>().TryGetPanel<NewOutOfMistakesPopupPanel>()!.InvokeHidePanel();
        host.Wait(1);
        host.Leave();

        host.Open(Text);
        Start();
        Assert.Equal("bomb", host.Container.Resolve<EndGameProcessorsContainer>().GetFinishedProcessorByPriority()?.AnalyticsReason);
        Assert.Equal("g0 Active, l5 Inactive", Bombs());
        // The revive test has a case with this very text, and saved data is found by the text, so
        // it must not stay behind in the shared host.
        host.Container.Resolve<SaveLevelsController>().RemoveLevelData(Text);
    }

    [Fact]
    public void Each_new_attempt_gets_the_next_set()
    {
        // Sets take turns by attempt and start over after the last. The empty set2 is skipped, and
        // the letters around the brackets of set3 are ignored, so the order is a, f, a.
        const string Text = $"<bomb set1=[0-3] set2= set3=x[6-9]y></bomb>{Letters}";
        Assert.Equal(["a3 Active", "f9 Active", "a3 Active"], [Attempt(), Attempt(), Attempt()]);

        string Attempt()
        {
            host.Leave();
            host.Begin(Text);
            return Bombs();
        }
    }

    [Theory]
    [InlineData("set=[0-3][1-4]", "b4 Hidden", "cell is COMPLETED")]
    [InlineData("set=[1-4][99-3]", "b4 Active", "no such cell")]
    [InlineData("set=[1-4][1-3]", "b4 Active", "other mechanic")]
    [InlineData("set=[1-99999999999][2-3]", "c3 Active", "integer type")]
    [InlineData("all=[1-4]", "", "naming")]
    public void What_a_level_asks_in_vain_is_told_and_left_out(string parameters, string expected, string error)
    {
        // One bad entry costs only itself: a solved cell, a place beyond the text, a cell that has
        // a bomb already, or a number too large for an integer. The good entry beside it still
        // gets its bomb. A wrong parameter name leaves no bombs.
        host.Begin($"<bomb {parameters}></bomb>{Letters}", given: "a");
        Assert.Equal(expected, Bombs());
        Assert.Contains(error, host.Errors[0]);
        // Dispose fails on any error that is left, so the expected one is taken away.
        host.Errors.Clear();
    }

    [Fact]
    public void The_board_goes_to_the_active_bomb_and_a_marker_stands_for_it_when_it_is_scrolled_away()
    {
        // 24 words of 13 letters are too long for the view. The bomb lies on the last letter, so
        // typing at the first one scrolls it out below, which is why the marker has a negative Y.
        var text = string.Join(' ', Enumerable.Repeat("abcdefghijklm", 24));
        Begin($"<bomb set=[{text.Length - 1}-9]></bomb>{text}");
        var marker = host.Field.Node.FindBelow<BombMarkerOnScrollView>()!;
        Assert.True(host.Cells[^1].IsCellFullyVisibleOnCell());
        Assert.False(marker.IsShowed);

        host.Type(0, "a");
        host.Wait(1);
        Assert.True(marker.IsShowed);
        // The one letter that was typed took the counter from 9 to 8.
        Assert.Equal("8", marker.m_context.CounterSource.CleanText.ToString());
        Assert.True(marker.Root.AnchoredPosition.Y < 0);

        host.Select(host.Cells.Count - 1);
        host.Wait(1);
        Assert.False(marker.IsShowed);
    }

    void Begin(string text)
    {
        host.Begin(text);
        Start();
    }

    void Start() => host.Present(ELevelPreviewTrigger.EnterLevel);

    void Play(string moves)
    {
        foreach (var move in moves)
        {
            // The letters stand in alphabetical order, so the distance from "a" is the index of
            // the cell. A mistake is a "z" on the g, as no cell has that answer.
            host.Select(move == '!' ? 6 : char.ToLowerInvariant(move) - 'a');
            if (char.IsUpper(move)) host.Field.TryToSetValueToSelectedCell(move.ToString().ToLowerInvariant(), LetterSource.Hint, selectNextCell: true);
            else host.Type(move == '!' ? "z" : move.ToString());
        }
    }

    /// <summary>
    /// Cells without a bomb are left out, so a solved bomb vanishes from the string. The order is
    /// that of the board, not of the set.
    /// </summary>
    string Bombs() => string.Join(", ",
        from cell in host.Cells
        let data = cell.BombView?.BombData
        where data is not null
        select $"{cell.Data.SymbolData.ResultValue}{data.CurrentMovesCount} {data.BombState}");
}
