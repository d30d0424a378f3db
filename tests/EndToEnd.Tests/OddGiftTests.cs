using Zarnock.Game.Rewards;
using Zarnock.Player;

namespace Zarnock.EndToEnd.Tests;

/// <summary>The gift of a code may be anybody's.</summary>
public sealed class OddGiftTests() : DatedGameTests(PlayedGame.AllFeatures)
{
    [Theory]
    [InlineData(3, 9, 0, int.MinValue), InlineData(11, 14, int.MaxValue, int.MaxValue)]
    public void Whatever_a_gift_does_to_events_the_game_goes_on(int month, int day, int set, int add)
    {
        Start(month, day, solved: 60);
        CloseAll();
        foreach (var run in Running.ToArray())
        {
            var progress = $$"""{ "events_progress": [{ "event_type": "{{run.EventName}}", "event_set_currency": {{set}}, "event_add_currency": {{add}} }] }""";
            Get<RewardApplyBehaviourFactory>().InstantApplyReward(new() { RewardType = RewardType.LevelProgress, RewardId = progress });
            Assert.InRange(run.GetCurrentCurrencyCount(), 0, 3 * RewardData.MostAtOnce);
        }
        CloseAll();
        Restart();
        CloseAll();
        Played.StartLevel();
        Played.SolveLevel();
        Played.GoOn();
        Assert.NotEmpty(Running);
    }
}
