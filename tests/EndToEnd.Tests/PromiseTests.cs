/*
 * Compares numbers and sentences that the game shows with what the game then does. A test sets its
 * Features, starts a game at a chosen date and count of solved levels with the helpers of the base
 * class, reads the promise with NumbersIn, and plays up to the limit and past it. Many theories
 * carry an offset of 0 or 1 for this: 0 must still succeed, 1 must fail. Restart is called where
 * the outcome is shown only at the next start.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Halvane;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Events.Albums;
using Zarnock.Game.Events.Leagues;
using Zarnock.Game.Events.Regatta;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Player;

namespace Zarnock.EndToEnd.Tests;

/// <summary>What a player decides by is read from the screen, and then tried: up to the number that stands there, and one further.</summary>
public sealed class PromiseTests() : DatedGameTests
{
    /// <param name="help">That runs for a while.</param>
    [Theory, InlineData(60, false, ""), InlineData(60, false, "extra_mistakes")]
    [InlineData(61, true, ""), InlineData(61, true, "extra_mistakes"), InlineData(76, true, ""), InlineData(123, true, "")]
    public void A_level_forgives_as_many_mistakes_as_its_card_and_the_rules_say(int level, bool hasCard, string help)
    {
        // The level under test is the next one to play, so one fewer is solved.
        Start(month: 2, day: 3, solved: level - 1);
        Played.WaitForMenu();
        if (help != "") Get<TimedBoosterCore>().AddBooster(help, minutes: 5);
        Played.Tap(PlayedGame.Find<EndlessModeStartButtonWidget>()!.Node);
        var said = new List<int>();
        // The preview card comes up only on some levels. Where it does, its number joins that of
        // the rules, and both must agree with the play below.
        if (hasCard) said.Add(Forgiven(Played.WaitFor<MasterMindPreviewPanel>().m_explanation));
        BoosterTests.Settle(Played);
        Played.Press(Key.F1);
        said.Add(Forgiven(Played.WaitFor<TutorialCardsPanel>().m_mistakesText));
        Played.Wait(1);
        Played.Press(Key.Escape);

        var made = 0;
        // The screen is looked at before each mistake, so made includes the one that lost the
        // level. If the third mistake loses, made is 3 and 2 were forgiven.
        for (; Played.WaitForAnyScreen() != "lost"; made++)
        {
            Played.TapWrongLetter();
            Played.Wait(1);
        }
        Assert.All(said, count => Assert.Equal(made - 1, count));

        // "2 mistakes end this level" forgives one, "Mistakes allowed: 2" would forgive two.
        static int Forgiven(Glyphora sentence) => NumbersIn(sentence)[0] - (PlayedGame.Read(sentence).Contains("allowed") ? 0 : 1);
    }

    [Theory, InlineData(0), InlineData(1)]
    public void The_regatta_has_a_chest_for_as_many_boats_as_it_says(int tooLate)
    {
        // The features have to be set before Start, which builds the game with them.
        Features = ["event_schedule_data_list_regatta", "regatta_remote_data", "regatta_bots_settings", "level_activity_segment_data"];
        Start(month: 4, day: 17, solved: 39);
        var said = NumbersIn(Played.WaitFor<RegattaStartNotificationPanel>().m_noteText!);
        // Relies on the order of the sentence: the levels of the race come first, the chests
        // second.
        var (levels, chests) = (said[0], said[1]);
        CloseAll();
        // With three chests, two rivals finish first if tooLate is 0 and the player takes the last
        // chest. If it is 1, three are ahead and no chest is left.
        foreach (var boat in Get<RegattaDataModel>().Data.BotsProgressData[..(chests - 1 + tooLate)]) Get<RegattaController>().AddBotProgress(boat, levels);
        Get<RegattaController>().AddUserProgress(levels - 1);
        // One level short of the number must not end the race yet; the single level after it must.
        Assert.NotEqual(levels, Get<RegattaDataModel>().User!.Progress);
        Get<RegattaController>().AddUserProgress(1);
        Restart();
        Assert.Equal(tooLate == 1, Played.WaitFor<RegattaFinishEventPanel>().m_loseRoot.ActiveSelf);
    }

    [Theory, InlineData(0), InlineData(1)]
    public void As_many_go_up_to_the_next_league_as_it_says(int tooLow)
    {
        Features = ["bots_remote_data", "weekly_tournament_remote_data", "wt_encrypted_rezezad_ref_value"];
        Start(month: 3, day: 3, solved: 49);
        CloseAll();
        Played.Tap(PlayedGame.Find<WeeklyTournamentOpenWidget>()!.m_button.Node);
        // The last place that goes up, or with tooLow the first one that doesn't.
        var place = NumbersIn(Played.WaitFor<WeeklyTournamentPanel>().m_descriptionText)[0] + tooLow;

        // Sunday, shortly before midnight.
        Clock.UtcNow = new(2026, 3, 8, 23, 50, 0, TimeSpan.Zero);
        // The week is still running at this start, with ten minutes left. The scores below
        // therefore count for it, and the twenty minutes after them lead into the next week.
        Restart();
        // Points are added singly, so that the player stops at exactly the wanted place and
        // doesn't jump over it.
        var week = Get<WeeklyTournamentModel>().Data;
        while (week.UserProgressData.Place > place) Get<WeeklyTournamentModule>().AddUserScore(1);
        Clock.Advance(TimeSpan.FromMinutes(20));
        Restart();
        // The index is 1 after a rise and 0 if the player stayed, which is 1 - tooLow.
        Assert.Equal((place, 1 - tooLow),
            (NumbersIn(Played.WaitFor<WeeklyTournamentChangeLeaguePanel>().m_titleText)[0], Get<WeeklyTournamentModel>().Data.CurrentLeagueIndex));
    }

    [Theory]
    [InlineData(true, 30, "event_level_to_available", "event_schedule_data_list_album", "album_remote_data", "addressables_catalog_data")]
    [InlineData(false, 40, "bots_remote_data", "weekly_tournament_remote_data", "wt_encrypted_rezezad_ref_value")]
    public void What_is_locked_opens_after_as_many_levels_as_it_says(bool isAlbum, int solved, params string[] features)
    {
        Features = features;
        Start(month: 2, day: 3, solved);
        var left = FindLock(isAlbum)!.Value;
        // If the lock says 5 at 30 solved levels, the game is tried at 34, where it must say 1,
        // and at 35, where it must be open.
        foreach (var (more, expected) in ((int, int?)[])[(left - 1, 1), (left, null)])
        {
            SetSolved(solved + more);
            Restart();
            Assert.Equal(expected, FindLock(isAlbum));
        }
    }

    /// <param name="hasOffers">The popups of the shipped game, in place of a single one.</param>
    [Theory, InlineData(false, false), InlineData(false, true), InlineData(true, false), InlineData(true, true)]
    public void To_leave_a_lost_level_costs_a_life_if_the_popups_say_so(bool hasOffers, bool isEndless)
    {
        Features = ["new_revive_remote_data"];
        Start(month: 2, day: 3, solved: 59);
        Played.WaitForMenu();
        // Replaces what the loaded settings say, before the level is lost and its popups are
        // chosen.
        Get<ReviveRemoteConfig>().ReviveRemoteData.NewReviveEnabled = hasOffers;
        if (isEndless)
        {
            Get<GameBoosterCore>().AddBooster("infinite_lives", BoosterGivers.Session);
            Get<GameBoosterCore>().ActivateBoosters(EBoosterCategory.Global);
        }
        // Taken after the booster is active and before the level, so the comparison at the end
        // covers only what the loss costs.
        var lives = Get<EnergyController>().CurrentEnergyCount;
        Played.StartLevel();
        while (PlayedGame.Find<FieldCounterController>()!.CurrentCount > 0) Played.TapWrongLetter();
        var isSaid = false;
        for (; Played.ScreenName != "menu"; Played.Wait(1))
        {
            // Once a popup has named the price, this stays true while Escape leads through the
            // later ones. The labels are read before Escape closes them.
            isSaid |= Scene.FindAll<Glyphora>().Exists(static label => label.Node.ActiveInHierarchy && PlayedGame.Read(label).Contains("costs a life"));
            Played.Press(Key.Escape);
        }
        // Two promises in one: the price is named exactly when lives are limited, and a life is
        // gone exactly when it was named.
        Assert.Equal((!isEndless, lives - (isSaid ? 1 : 0)), (isSaid, Get<EnergyController>().CurrentEnergyCount));
    }

    [Fact]
    public void Who_is_rid_of_notices_is_helped_as_often_a_day_as_was_said()
    {
        Features = ["town_notices"];
        Start(month: 2, day: 3, solved: 45);
        Played.WaitForMenu();
        Get<UIManager>().ShowPanel<NoAdsPopupPanel>(new NoAdsPopupPanelData(""));
        var said = NumbersIn(Played.WaitFor<NoAdsPopupPanel>().m_aboutText)[0];
        Played.Wait(1);
        Played.Press(Key.Escape);
        Played.WaitForMenu();
        Get<NoAdsProcessor>().Grant();
        var had = 0;
        // Runs one time more than was promised. With 3 promised, the passes 0 to 2 must each help
        // at once and leave the menu in place, and pass 3 makes the request that is one too many.
        for (var help = 0; help <= said; help++)
        {
            Assert.Equal((help, "menu"), (had, Played.ScreenName));
            Get<IAdsModule>().RewardedAdsModule.Watch("sooner", () => had++).Forget();
            Played.Wait(1);
        }
        // The request beyond the promise was not granted at once: the count stands still, and the
        // menu is no longer the screen on top.
        Assert.Equal((said, null), (had, Played.ScreenName));
    }

    /// <summary>How many levels are missing until the album or the leagues open; null if nothing is.</summary>
    int? FindLock(bool isAlbum)
    {
        CloseAll();
        var (album, leagues) = (PlayedGame.Find<AlbumMenuButtonWidget>(), PlayedGame.Find<WeeklyTournamentOpenWidget>());
        Played.Tap(isAlbum ? album!.Node : leagues!.m_button.Node);
        Played.Wait(1);
        var bubble = isAlbum ? album!.m_lockedBubbleWidget : leagues!.m_lockedBubble;
        return bubble.IsShowing ? NumbersIn(bubble.m_messageText)[0] : null;
    }

    /// <summary>
    /// Gives the numbers in the order of the sentence, with "one more" read as 1. A sentence
    /// without any gives an empty array, on which callers that take the first element fail. Signs
    /// are dropped, and a separator splits a number: "1,000" would give 1 and 0.
    /// </summary>
    static int[] NumbersIn(GlyphoraBase sentence) =>
        [.. Regex.Matches(PlayedGame.Read($"{sentence.CleanText}").Replace("one more", "1 more"), @"\d+")
            .Select(static number => int.Parse(number.Value, CultureInfo.InvariantCulture))];
}
