using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Board;
using Zarnock.Game.Events;
using Zarnock.Game.Events.Duels;
using Zarnock.Game.Events.Leagues;
using Zarnock.Game.Events.Regatta;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Motion;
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
        "AnnouncerPopupPanel", "SolitaireEndlessGamePanel",
    ];

    /// <summary>What the player has won, and where a popup leads.</summary>
    static readonly HashSet<string> s_consequences =
    [
        "EventCurrencyResultPanel", "EventCounterPanel", "ChestEventPanel", "RegularPictureEventPanel", "FerrowispGiftRewardPanel", "RewardHintPanel",
        "AlbumPackApplyRewardPanel", "WordsExcavationRewardPanel", "WeeklyTournamentPanel", "WeeklyTournamentInfoPanel", "WeeklyTournamentTutorialPanel", "TokenLessonPanel",
    ];

    static HashSet<string> FindWindows() =>
        [.. Scene.FindAll<AbstractUiPanel>().Where(static panel => panel is not IFlourish).Select(static panel => panel.GetType().Name).Except(s_screens)];

    /// <summary>Goes on to the next board, and tells which windows were in the way.</summary>
    /// <param name="answer">What the player presses when something has come up.</param>
    List<string> ReachBoard(Key answer = Key.Return)
    {
        var (met, shown) = (new List<string>(), new HashSet<string>());
        for (var frame = 1; Played.ScreenName != "level"; frame++)
        {
            Assert.True(frame < 120 * 60, $"No board behind {string.Join(", ", met)}.");
            if (frame % 15 == 0)
            {
                var panels = FindWindows();
                met.AddRange(panels.Except(shown));
                shown = panels;
            }
            if (frame % 120 != 0) Played.Host.Step();
            else if (!Played.FollowLesson()) Played.Press(Played.ScreenName is "menu" or "won" ? Key.Return : frame > 60 * 60 ? Key.Escape : answer);
        }
        return met;
    }

    [Theory, InlineData(3, 9, 12), InlineData(1, 9, 34), InlineData(5, 16, 59), InlineData(4, 2, 120)]
    public void Nobody_meets_more_than_one_popup_between_two_levels_or_two_after_weeks_away(int month, int day, int solved)
    {
        const int Levels = 6, LevelsBeforeAbsence = 4;
        if (solved < 20) Lessons = null;
        Start(month, day, solved);
        Played.BecomeSeasoned();
        Restart();
        for (var level = 0; level < Levels; level++)
        {
            var met = ReachBoard(Key.Escape).Except(s_consequences).ToList();
            Assert.True(met.Count <= (level == LevelsBeforeAbsence ? 2 : 1), $"Before level {solved + level + 1}, on {Clock.UtcNow:d MMMM}: {string.Join(", ", met)}");
            Played.SolveLevel();
            if (level % 2 == 0) continue;
            Clock.Advance(level + 1 == LevelsBeforeAbsence ? TimeSpan.FromDays(21) : TimeSpan.FromHours(20));
            Restart();
        }
    }

    /// <param name="knowsKeys">The player has met curtains with keys, and level 47 has the first without.</param>
    [Theory, InlineData(59), InlineData(26), InlineData(44, true)]
    public void A_notice_that_comes_by_itself_is_all_that_comes_between_two_levels(int solved, bool knowsKeys = false)
    {
        Start(month: 5, day: 16, solved);
        Played.BecomeSeasoned();
        if (knowsKeys)
        {
            Get<WordCurtainStorageModel>().Data.KnownTypes.Add(EWordCurtainType.Crystal);
            Get<WordCurtainStorageModel>().MarkShown("");
        }
        Restart();
        // As after twenty minutes of play.
        var notices = Get<AdsConfig>().RemoteAdsData!;
        notices.InterstitialStartTime = 0;
        notices.InterstitialLimitDay = notices.InterstitialLimitSession = -1;
        notices.GlobalInterstitialAdCooldownData!.Cooldown = 0;
        Get<IAds>().StopCooldowns(AdType.Inter);
        var all = new List<string>();
        for (var level = 0; level < 6; level++)
        {
            var met = ReachBoard(Key.Escape).Except(s_consequences).ToList();
            all.Add(string.Join(" and ", met));
            Played.SolveLevel();
        }
        Assert.Contains("Notice", all);
        Assert.DoesNotContain(" and ", string.Join(", ", all));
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

    [Theory, InlineData(false), InlineData(true)]
    public void What_has_ended_meanwhile_says_one_goodbye_after_all_that_is_new_and_none_once_it_was_finished(bool isFinished)
    {
        Start(month: 2, day: 3, solved: 59);
        Played.BecomeSeasoned();
        Restart();
        for (var level = 0; level < 3; level++)
        {
            ReachBoard(Key.Escape);
            Played.SolveLevel();
        }
        foreach (var run in Running) run.IsCompleted = isFinished;
        Get<EventsStorageModel>().Save();
        Clock.UtcNow = new(2026, 3, 22, 12, 0, 0, TimeSpan.Zero);
        Restart();
        List<string> met = [];
        for (var level = 0; level < 8; level++)
        {
            met.AddRange(ReachBoard(Key.Escape));
            Played.SolveLevel();
        }
        var order = string.Join(", ", met);
        Assert.True(met.Count(static panel => panel == nameof(EventFarewellPanel)) == (isFinished ? 0 : 1), order);
        Assert.DoesNotContain("FinishPanel", order);
        if (isFinished) return;
        foreach (var news in (string[])[nameof(BookInvitationPanel), nameof(DuelTowersStartNotificationPanel)])
            Assert.True(met.Contains(news) && met.IndexOf(news) < met.IndexOf(nameof(EventFarewellPanel)), order);
    }

    /// <summary>On the first of these days, an event that has read what it brings asks for its invitation right behind the menu.</summary>
    [Theory, InlineData(3, 21), InlineData(5, 16)]
    public void A_gift_is_opened_before_anything_else_comes_up(int month, int day)
    {
        Start(month, day, solved: 59);
        Played.BecomeSeasoned();
        Get<RewardModuleController>().Keep([new() { RewardType = RewardType.Hint, Value = 1 }]);
        Restart();
        var gift = Played.WaitFor<RewardPanel>();
        Played.Wait(4);
        Assert.Equal([nameof(RewardPanel)], FindWindows());
        Played.Tap(gift.m_rewardGiftWidget.m_openButton.Node);
        Played.WaitUntil(() => gift.IsDestroyed, "for the end of the gift");
        Assert.NotEmpty(ReachBoard());
    }

    [Fact]
    public void What_has_been_won_comes_before_any_offer()
    {
        Start(month: 4, day: 17, solved: 59);
        Played.BecomeSeasoned();
        Restart();
        ReachBoard();
        Get<RegattaController>().AddUserProgress(6);
        Played.SolveLevel();
        var met = ReachBoard().Except(s_consequences).ToList();
        Assert.Contains(nameof(RegattaFinishEventPanel), met);
        Assert.All(met.TakeWhile(static panel => panel != nameof(RegattaFinishEventPanel)),
            static panel => Assert.Contains(panel, (string[])[nameof(RegattaEventPanel), nameof(RegattaInfoPanel)]));
    }
}
