/*
 * Sails the regatta event as a player would, and checks places, prizes, pauses and the rivals'
 * progress. Begin leads through the invitation and the explanation to the track; Finish goes on
 * from there to the chest with seven levels credited at once. Where the play itself doesn't
 * matter, tests add progress through the RegattaController and move the clock with Advance or
 * Restart. Hints serve as the measure of what a chest held: they are counted before and after.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Events;
using Zarnock.Game.Events.Leagues;
using Zarnock.Game.Events.Regatta;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Player;

namespace Zarnock.EndToEnd.Tests;

public sealed class RegattaTests : IDisposable
{
    static readonly string[] s_features = ["event_schedule_data_list_regatta", "regatta_remote_data", "regatta_bots_settings", "level_activity_segment_data"];

    EventPlayer m_player = null!;

    PlayedGame Game => m_player.Game;
    RegattaDataModel Model => m_player.Get<RegattaDataModel>();
    RegattaProvider Provider => m_player.Get<RegattaProvider>();
    RegattaController Controller => m_player.Get<RegattaController>();
    /// <summary>
    /// The list of the running race, taken from the model at each use. Tests change progress and
    /// speed in it directly.
    /// </summary>
    List<RegattaBotData> Bots => Model.Data.BotsProgressData;
    int Hints => m_player.Get<HintStorageModel>().Data.HintCount;

    public void Dispose() => m_player.Dispose();

    [Fact]
    public void In_the_shipped_game_seven_levels_win_the_race_and_its_chest_and_a_second_race_follows()
    {
        Begin(PlayedGame.AllFeatures);
        m_player.CloseAll();
        m_player.Look("regatta-menu");
        for (var level = 1; level <= 7; level++)
        {
            Game.Tap(Game.WaitFor<OpenRegattaWidget>().Node);
            m_player.See<RegattaEventPanel>($"regatta-track-{level}", seconds: 1.5);
            Game.Press(Key.Return);
            m_player.ReachBoard();
            Game.SolveLevel();
            m_player.Look($"regatta-result-{level}");
            Assert.Equal(level, Model.User!.Progress);
            // The popup after the seventh win is the chest that is met next, so popups are closed
            // only after the levels before it.
            m_player.Restart();
            if (level < 7) m_player.CloseAll();
        }

        m_player.Meet<RegattaFinishEventPanel>("regatta-chest");
        var hints = Hints;
        Assert.Equal(RewardType.AlbumPack, Provider.GetRewards(place: 1)[^1].RewardType);
        Game.Press(Key.Return);
        m_player.Meet<UnlockRegattaPanel>("regatta-wait");
        // First place is worth three hints, and the race is no longer active while its pause
        // lasts.
        Assert.Equal((hints + 3, false), (Hints, Model.IsRegattaActive));

        // Just over an hour, which is past the pause. The new race has the date of the first with
        // "-1" added, and starts at 0.
        m_player.Restart(after: TimeSpan.FromMinutes(61));
        m_player.Meet<RegattaStartNotificationPanel>();
        Assert.Equal(("Regatta_2026_04_17-1", 0), (Model.Data.CurrentRegattaId, Model.User!.Progress));
    }

    [Fact]
    public void Videos_add_to_the_chest_and_shorten_the_wait_and_there_is_no_third_race_in_a_day()
    {
        Begin(s_features);
        var hints = Hints;
        Game.Tap(Finish().m_openAdsRewardsButton.Node);
        Game.WaitUntil(() => PlayedGame.Find<UnlockRegattaPanel>() is not null, "for the pause", seconds: 60);
        // Three hints from the chest and one more for the video.
        Assert.Equal(hints + 4, Hints);
        m_player.CloseAll();
        m_player.Look("regatta-menu-wait");
        // The label on the menu has to follow a change of language while it is showing. English is
        // set again before the test goes on.
        Terms.CurrentLanguage = "French";
        Game.Wait(1.5);
        Assert.Equal(Terms.Translate("regatta.again"), Game.WaitFor<UnlockRegattaWidget>().m_progressWidget!.m_progressText.RawText.ToString());
        Terms.CurrentLanguage = "English";
        Game.Tap(Game.WaitFor<UnlockRegattaWidget>().Node);
        var pause = m_player.See<UnlockRegattaPanel>();
        Game.Tap(pause.m_rwButton.Node);
        // The video has taken off about half of the hour. The thirty minutes after it are sure to
        // cover what is left.
        Game.WaitUntil(() => Provider.GetDurationToRestart().TotalMinutes is > 25 and < 30, "for the video", seconds: 60);
        m_player.Clock.Advance(TimeSpan.FromMinutes(30));

        m_player.See<RegattaStartNotificationPanel>();
        Game.Press(Key.Return);
        Finish();
        Game.Press(Key.Escape);
        m_player.Restart(after: TimeSpan.FromHours(2));
        Game.Wait(5);
        // The second chest was taken with Escape and so without a video: three hints on top of the
        // four. Two hours later no third race has begun.
        Assert.Equal((hints + 7, "menu", false), (Hints, Game.ScreenName, Model.IsRegattaActive));

        // Who knows of it isn't invited each morning.
        m_player.Restart(after: TimeSpan.FromDays(1));
        Game.Wait(5);
        Assert.Equal(("menu", true), (Game.ScreenName, Game.WaitFor<OpenRegattaWidget>().m_notifyRoot.ActiveSelf));
        Game.Tap(Game.WaitFor<OpenRegattaWidget>().Node);
        m_player.See<RegattaStartNotificationPanel>();
        // A new day counts from the start: one race, and the win of the day before no longer
        // stands.
        Assert.Equal(("Regatta_2026_04_18", 1, false), (Model.Data.CurrentRegattaId, Model.Activity.ActivityCount, Model.Activity.IsPlayerWin));
    }

    [Fact]
    public void What_a_notice_adds_to_the_chest_can_be_read_in_every_language()
    {
        Begin(s_features);
        var button = Finish().m_openAdsRewardsButton;
        var (words, pictures, lines) = (button.Node.FindBelow<Glyphora>()!, button.Node.FindAllBelow<Image>().ToList(), new List<Rect>());
        Assert.Equal(2, pictures.Count);
        foreach (var language in Terms.Languages)
        {
            Terms.CurrentLanguage = language;
            button.SetText(Terms.Translate("regatta.open_with_more", 1));
            Game.Wait(0.1);
            words.GetRangeBounds(0, words.RawText.Length, lines);
            // The text may have several lines, so the outermost edges of all of them count. At
            // turns them into positions that can be compared with those of the pictures, which
            // have nodes of their own.
            var (left, right) = (At(words.Node, lines.Min(line => line.XMin)), At(words.Node, lines.Max(line => line.XMax)));
            // A picture must lie wholly to the left or wholly to the right of the words; touching
            // an edge is already too close.
            Assert.All(pictures, picture => Assert.True(At(picture.Node, picture.Rect.Rect.XMax) < left || At(picture.Node, picture.Rect.Rect.XMin) > right,
                $"{language}: \"{words.RawText}\""));
        }

        static float At(Node node, float x) => node.TransformPoint(new(x, 0, 0)).X;
    }

    [Fact]
    public void Rivals_sail_on_while_the_game_is_closed_up_to_their_limits_and_keep_the_place_they_finished_in()
    {
        Begin(s_features);
        var names = Bots.ConvertAll(bot => bot.PlayerName);
        Assert.Equal(4, names.Distinct().Count(name => name.Length is > 0 and <= 7));
        // Half an hour or so before the end, so the rivals have had nearly the whole race and it
        // is not decided by time.
        m_player.Restart(after: TimeSpan.FromHours(11.5));
        m_player.Meet<RegattaEventPanel>();

        Assert.Equal(names, Bots.ConvertAll(bot => bot.PlayerName));
        Assert.All(Bots, bot => Assert.InRange(bot.Progress, 3, Provider.GetBotSettings(bot.BotDifficulty)!.MaxProgress));
        // Single also fails if a second rival has finished.
        Assert.Equal((1, ETournamentBotDifficulty.Hard), Bots.Where(bot => bot.IsCompleted).Select(bot => (bot.Position, bot.BotDifficulty)).Single());
        Assert.Equal(5, Model.User!.Position);

        var hints = Hints;
        Finish();
        // The rival who was done first keeps place 1. The player passes the others, whatever
        // progress they had made, and gets the two hints of second place.
        Assert.Equal(2, Model.User.Position);
        Game.Press(Key.Return);
        Assert.Equal((hints + 2, false), (Hints, Provider.CanRestartRegatta()));
    }

    [Fact]
    public void A_level_counts_that_is_won_before_the_menu_has_come_to_its_popups()
    {
        Begin(s_features);
        WinBeforePopups();
    }

    [Fact]
    public void Rivals_sail_no_further_once_the_time_is_up()
    {
        Begin(s_features);
        // At 6.5 hours a level, the twelve hours of a race are enough for one level. The full
        // twenty hours that pass would give three, so a clock that isn't stopped at the end shows
        // up.
        var expected = Bots.ConvertAll(bot => bot.Progress + 1);
        Bots.ForEach(bot => bot.HoursToCompleteLevel = 6.5f);
        m_player.Clock.Advance(TimeSpan.FromHours(20));
        Controller.TryUpdateBots();
        Assert.Equal(expected, Bots.ConvertAll(bot => bot.Progress));
    }

    [Fact]
    public void A_won_level_pushes_on_only_those_who_are_behind_and_a_tie_goes_to_the_player()
    {
        Begin(s_features);
        Controller.AddBotProgress(Bots[0], 0.6f);
        Controller.AddUserProgress(1);
        // Progress is made of fractions, so it is rounded before the comparison.
        Assert.Equal([1, 0.7f, 0.4f, 1], Bots.Select(bot => MathF.Round(bot.Progress, 2)));
        Assert.Equal([1, 2, 3, 4, 5], Model.GetSortedParticipants().Select(boat => boat.Position));
        // The first and the last rival have reached 1 like the player, who is still placed first.
        // The third, with 0.4, is last.
        Assert.Equal((1, 5), (Model.User!.Position, Bots[2].Position));
    }

    [Fact]
    public void The_result_begins_with_the_places_before_the_level_and_leaves_out_a_race_that_was_over_by_then()
    {
        Begin(s_features);
        m_player.CloseAll();
        // The order matters: the player's levels push the rivals behind on as well, so the two
        // levels added afterwards carry the first rival past.
        Controller.AddUserProgress(2);
        Controller.AddBotProgress(Bots[0], 2);
        Assert.Equal((2, 1), (Model.User!.Position, Bots[0].Position));
        Game.StartLevel();
        Game.SolveLevel();
        Game.WaitFor<RegattaFinisherWidget>();
        // The player's boat is known by its teal sail. It begins at place 2, although the model
        // has already moved it to 1 by then.
        Assert.Equal(2, Scene.FindAll<RegattaFinisherParticipantItem>().Single(boat => boat.m_sail.Color == Kit.Teal).m_medal.Place);
        Assert.Equal(1, Model.User.Position);
        Assert.NotNull(PlayedGame.Find<RegattaResultProgressItemWidget>());
        Game.GoOn();

        // As long as nobody has told of the race, its button does.
        m_player.Get<EventsModuleDataProvider>().GetCurrentEvents().Single().IsFirstStart = true;
        Game.Wait(1.5);
        Assert.True(PlayedGame.Find<OpenRegattaWidget>()!.m_notifyRoot.ActiveSelf);

        Game.StartLevel();
        // Finishes the race while the level is still being played, so its result has no race to
        // tell of.
        Controller.AddUserProgress(7);
        Game.SolveLevel();
        Assert.Null(PlayedGame.Find<RegattaResultProgressItemWidget>());
    }

    [Theory, InlineData(true), InlineData(false)]
    public void The_race_is_lost_when_the_prizes_are_gone_or_the_time_is_up(bool isOvertaken)
    {
        Begin(s_features);
        var hints = Hints;
        Controller.AddUserProgress(1);
        // Three rivals at seven levels take all the prizes, which ends the race for the player
        // without any time passing. In the other case 12.1 hours do it.
        if (isOvertaken) Bots[..3].ForEach(bot => Controller.AddBotProgress(bot, 7));
        m_player.Restart(after: TimeSpan.FromHours(isOvertaken ? 0 : 12.1));
        Assert.True(m_player.See<RegattaFinishEventPanel>("regatta-lost").m_loseRoot.ActiveSelf);
        m_player.CloseAll();
        Assert.Equal((hints, false, false), (Hints, Model.IsRegattaActive, Provider.CanRestartRegatta()));
        Assert.Null(PlayedGame.Find<OpenRegattaWidget>());
    }

    [Fact]
    public void A_chest_that_was_won_comes_before_news_that_may_lead_into_a_level()
    {
        Begin(PlayedGame.AllFeatures);
        m_player.CloseAll();
        Controller.AddUserProgress(7);
        // Gives the leagues news to tell at the next start, so that two popups compete for the
        // first place. It is saved because the restart reads it from the disk.
        m_player.Get<WeeklyTournamentModel>().Data.UntoldResult = new();
        m_player.Get<WeeklyTournamentModel>().Save();
        m_player.Restart(after: TimeSpan.FromDays(4));
        // Waits for whichever popup is first and doesn't name one. A wait for the regatta panel
        // itself would also pass if it came second.
        Game.WaitUntil(() => Scene.FindAll<AbstractUiPanel>().Exists(static panel => panel is IStackablePanel), "for the first popup");
        Assert.NotNull(PlayedGame.Find<RegattaEventPanel>());
    }

    [Fact]
    public void Nobody_is_invited_to_a_race_whose_hours_are_over()
    {
        // Begin is left out, since it would accept the invitation that has to stay unseen here.
        m_player = new(month: 4, day: 17, solved: 39, s_features);
        WinBeforePopups();
        // Other popups had the room.
        m_player.Get<EventsModuleDataProvider>().GetCurrentEvents().Single().IsFirstStart = true;
        m_player.Get<EventsStorageModel>().Save();
        m_player.Restart(after: TimeSpan.FromHours(12.1));
        m_player.See<RegattaFinishEventPanel>();
    }

    void WinBeforePopups()
    {
        // A tutorial is marked as running while the game starts, and the level is begun from the
        // menu without a popup having been met. The win must count all the same.
        m_player.Restart(prepare: _ => m_player.Get<TutorialProgressProvider>().TutorialIsProgress.Value = true);
        Game.StartLevel();
        Game.SolveLevel();
        Assert.Equal(1, Model.User?.Progress);
    }

    void Begin(string[] features)
    {
        m_player = new(month: 4, day: 17, solved: 39, features);
        m_player.Meet<RegattaStartNotificationPanel>("regatta-start");
        Game.Press(Key.Return);
        m_player.See<RegattaInfoPanel>("regatta-info", seconds: 2);
        Game.Press(Key.Return);
        m_player.See<RegattaEventPanel>();
    }

    /// <summary>From the track to the chest.</summary>
    RegattaFinishEventPanel Finish()
    {
        // The track has to be opened from the menu again, as it is this visit that shows the
        // finish and then brings up the chest by itself. The chest is returned unopened, so the
        // caller decides between the plain prize and the video.
        m_player.CloseAll();
        Controller.AddUserProgress(7);
        Game.Tap(Game.WaitFor<OpenRegattaWidget>().Node);
        m_player.See<RegattaEventPanel>("regatta-won", seconds: 1.6);
        return m_player.See<RegattaFinishEventPanel>("regatta-prize", seconds: 2);
    }
}
