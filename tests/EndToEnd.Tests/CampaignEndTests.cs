using Zarnock.Engine.Input;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Player;

namespace Zarnock.EndToEnd.Tests;

/// <summary>What is left to those who have solved the whole campaign.</summary>
public sealed class CampaignEndTests() : DatedGameTests(PlayedGame.AllFeatures)
{
    [Fact]
    public void Whoever_solves_the_last_quote_is_thanked_and_the_town_begins_anew_at_once()
    {
        SolveLastQuote(9, 20);
        Played.Press(Key.Return);
        var solved = Get<EndlessStorageModel>().Data.CurrentLevelIndex.Value;
        Played.WaitUntil(() => Get<EndlessLevelsCountProvider>() is { EndlessLevelsExists: true, IsLevelsChainEnded: false }, "for the next level");
        Played.Wait(1);
        Assert.Equal($"Level {solved + 1}", PlayedGame.Read(PlayedGame.Find<EndlessModeStartButtonWidget>()!.m_levelNumberText));
        Played.StartLevel();
        Assert.Equal(ELevelMode.Endless, Get<LevelModeProvider>().GetCurrentLevelMode());
        Played.SolveLevel();
        Restart();
        CloseAll();
        Assert.Equal((solved + 1, false), (Get<EndlessStorageModel>().Data.CurrentLevelIndex.Value, IsThere<CampaignFarewellPanel>()));
    }

    /// <summary>With a book, with a day that was missed, and with nothing but the pictures and the calendar.</summary>
    [Theory, InlineData(9, 20), InlineData(2, 2)]
    public void Where_the_campaign_does_not_come_again_Enter_leads_to_other_quotes(int month, int day)
    {
        SolveLastQuote(month, day);
        Get<FeatureClient>().Features = new Dictionary<string, Feature>();
        Played.Press(Key.Return);
        for (var quote = 0; quote < 4; quote++)
        {
            ReachBoard();
            Assert.NotEqual(ELevelMode.Endless, Get<LevelModeProvider>().GetCurrentLevelMode());
            Played.SolveLevel();
            CloseAll();
        }
        Assert.False(IsThere<CampaignFarewellPanel>());
    }

    void SolveLastQuote(int month, int day)
    {
        Start(month, day, solved: 100);
        SetSolved(Get<EndlessLevelsCountProvider>().GetMaxLevelsCount() - 1);
        Restart();
        Played.StartLevel();
        Played.SolveLevel();
        Played.TapNext();
        for (var popup = 0; !IsThere<CampaignFarewellPanel>(); popup++)
        {
            Assert.True(popup < 5, "Nobody says thank you.");
            Played.Press(Key.Escape);
            Played.Wait(5);
        }
        // Who ends the game before they are all there is thanked again.
        Restart(isKilled: true);
        Played.WaitFor<CampaignFarewellPanel>();
        Played.Wait(2);
    }

    void ReachBoard()
    {
        for (var press = 0; Played.ScreenName != "level"; press++)
        {
            Assert.True(press < 20, $"Enter leads to no board, but to {Played.ScreenName}.");
            if (!Played.FollowLesson()) Played.Press(Key.Return);
            Played.Wait(3);
        }
    }
}
