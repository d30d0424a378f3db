using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Events.Leagues;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Player;

namespace Zarnock.EndToEnd.Tests;

/// <summary>What comes between two levels of somebody who plays the whole shipped game, day by day or after weeks away.</summary>
public sealed class AwayTests() : DatedGameTests(PlayedGame.AllFeatures)
{
    /// <summary>These are there all the time, or come and go by themselves.</summary>
    static readonly HashSet<string> s_screens =
    [
        "EffectsPanelRoot", "MenuCountersPanel", "EndlessMenuPanel", "EndlessGamePanel", "EndlessWinPanel", "GameplayLoadingPanel", "ComboFeedbackPanel",
        "HighlightBoosterActivationPanel", "AnnouncerPopupPanel", "SolitaireEndlessGamePanel",
    ];

    /// <summary>Goes on to the next board by Enter, and tells which windows were in the way.</summary>
    List<string> ReachBoard()
    {
        var (met, shown) = (new List<string>(), new HashSet<string>());
        for (var frame = 1; Played.ScreenName != "level"; frame++)
        {
            Assert.True(frame < 120 * 60, $"No board behind {string.Join(", ", met)}.");
            var panels = Scene.FindAll<AbstractUiPanel>().Select(panel => panel.GetType().Name).Where(name => !s_screens.Contains(name)).ToHashSet();
            met.AddRange(panels.Except(shown));
            shown = panels;
            if (frame % 120 != 0) Played.Host.Step();
            else if (!Played.FollowLesson()) Played.Press(frame > 60 * 60 ? Key.Escape : Key.Return);
        }
        return met;
    }

    [Fact]
    public void After_a_month_the_week_is_closed_first_and_nobody_is_asked_for_stars_and_for_money_at_once()
    {
        Start(month: 9, day: 11, solved: 59);
        Played.BecomeSeasoned();
        Restart();
        for (var level = 0; level < 7; level++)
        {
            ReachBoard();
            Played.SolveLevel();
            Clock.Advance(TimeSpan.FromHours(2));
            Restart();
        }
        Clock.Advance(TimeSpan.FromDays(30));
        Restart();
        Assert.Equal([nameof(WeeklyTournamentChangeLeaguePanel), nameof(WeeklyTournamentPanel), nameof(WeeklyTournamentInfoPanel)], ReachBoard());
        Played.SolveLevel();
        var met = ReachBoard();
        Assert.Contains(nameof(RateUsRatingPanel), met);
        Assert.DoesNotContain(nameof(VipSubscriptionOfferPanel), met);
    }
}
