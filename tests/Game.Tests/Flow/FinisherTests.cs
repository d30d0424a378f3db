/*
 * Checks which milestone cards the finisher provider offers for given statistics, and in which
 * order. Each step changes the shared statistics and then draws cards until none is left, so later
 * expectations depend on what was named earlier.
 */
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Tests.Play;

namespace Zarnock.Game.Tests.Flow;

public sealed class FinisherTests(LevelHost host) : IClassFixture<LevelHost>
{
    [Fact]
    public void Each_milestone_is_named_once_the_rarest_first_and_nothing_twice_in_a_row()
    {
        var statistics = host.Container.Resolve<StatisticsStorageModel>().Data.Statistics;
        (statistics.LevelsCompleted, statistics.WordsCompleted, statistics.WinStreak, statistics.MaxWinStreak) = (60, 260, 10, 12);
        // 60 levels reach the milestone of 50 and 260 words that of 250. The run of 10 is below
        // the record of 12, so it is not called the longest.
        Assert.Equal(["50 quotes solved", "10 quotes in a row without a\u00a0loss", "250 words found", null], [Next(), Next(), Next(), Next()]);

        (statistics.LevelsCompleted, statistics.WinStreak) = (75, 12);
        Assert.Equal(["75 quotes solved", null], [Next(), Next()]);

        (statistics.WinStreak, statistics.MaxWinStreak) = (20, 20);
        Assert.Equal(["Your longest run without a loss: 20", null], [Next(), Next()]);
        Assert.Empty(host.Errors);
    }

    /// <summary>
    /// Draws the next card, shows and hides it, and returns its text, or null when nothing is due.
    /// </summary>
    string? Next()
    {
        if (!host.Container.Resolve<FinisherDataProvider>().TryGetAvailableFinisherConfig(out var config)) return null;
        var finisher = config.CreateFinisher(host.Screen.Node)!;
        var shown = finisher.ShowWidget();
        host.Step(2);

        // Nobody waits for a card that was hidden on its way.
        finisher.HideWidget();
        host.Step();
        Assert.True(shown.IsCompleted);
        return finisher.Node.FindBelow<FinisherItemWidget>()!.DescriptionText.CleanText.ToString();
    }
}
