using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Events.Stars;
using Zarnock.Game.Events.Tournament;
using Zarnock.Game.Flow;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Keyboard;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

/// <summary>The way from the last letter of a level to the first of the next.</summary>
public sealed class RhythmTests : IDisposable
{
    readonly TestFolder m_folder = new();

    public void Dispose() => m_folder.Dispose();

    [Fact]
    public void Enter_ends_the_celebration_and_then_leads_into_the_next_level()
    {
        using var game = PlayedGame.AtLevel(9, m_folder.Path);
        WinByKeys(game);
        game.Press(Key.Return);
        game.WaitForScreen("won");
        game.Press(Key.Return);
        game.WaitUntil(() => game.ScreenName == "level" && !game.Field.IsFieldCompleted(), "for the next level", seconds: 1);
        game.PressRightLetter();
        Assert.Equal(10, game.Container.Resolve<EndlessStorageModel>().CurrentLevelNumber);
        Assert.Empty(game.Errors);
    }

    /// <param name="between">What comes up on the way, on this day of January.</param>
    [Theory]
    [InlineData(6, 12, nameof(EndlessMenuPanel))]
    [InlineData(20, 12, nameof(StarsInvitationPanel))]
    [InlineData(20, 17, nameof(InfinityLifeBoosterActivationPanel))]
    [InlineData(59, 3, nameof(TournamentInvitationPanel))]
    [InlineData(68, 12, nameof(RateUsRatingPanel))]
    public void Whoever_clicks_again_and_again_where_Next_was_is_in_the_next_level(int level, int day, string between)
    {
        using var game = PlayedGame.AtLevel(level, m_folder.Path, features: PlayedGame.AllFeatures,
            clock: new ManualClock(new DateTimeOffset(2027, 1, day, 19, 0, 0, TimeSpan.Zero)));
        game.StartLevel();
        game.SolveLevel();
        game.Wait(2);
        game.TapNext();
        var met = new HashSet<string>();
        for (var clicks = 0; game.ScreenName != "level" || game.Field.IsFieldCompleted(); clicks++)
        {
            Assert.True(clicks < 20, $"It goes no further than to {string.Join(", ", met)}.");
            game.Click(InputState.Current.MousePosition);
            game.Wait(0.5);
            met.UnionWith(Scene.FindAll<AbstractUiPanel>().Select(static panel => panel.GetType().Name));
        }
        Assert.Equal(level + 1, game.Container.Resolve<EndlessStorageModel>().CurrentLevelNumber);
        Assert.Contains(between, met);

        // Once more than it took.
        game.Click(InputState.Current.MousePosition);
        Assert.DoesNotContain(game.Field.GetCellControllers(), static cell => cell.IsShowingMistake);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void What_begins_over_night_waits_for_the_menu_also_where_Next_has_led_past_it()
    {
        var clock = new ManualClock(new DateTimeOffset(2027, 1, 1, 23, 50, 0, TimeSpan.Zero));
        using var game = PlayedGame.AtLevel(40, m_folder.Path, clock: clock,
            features: ["event_level_to_available", "event_schedule_data_list_tournament", "tournament_reward_data", "tournament_bots_data"]);
        game.StartLevel();
        game.SolveLevel();
        game.Wait(2);
        game.TapNext();
        game.WaitForScreen("level");
        clock.Advance(TimeSpan.FromMinutes(15));
        game.Wait(2);
        game.SolveLevel();
        game.Wait(3);
        Assert.Null(PlayedGame.Find<TournamentInvitationPanel>());
        game.TapNext();
        game.WaitFor<TournamentInvitationPanel>();
        Assert.Empty(game.Errors);
    }

    [Theory]
    [InlineData(6, true)]
    [InlineData(7, false)]
    public void It_stops_in_the_menu_where_something_opens_and_where_the_arrow_leads(int level, bool goesOn)
    {
        using var game = PlayedGame.AtLevel(level, m_folder.Path, features: PlayedGame.AllFeatures);
        WinByKeys(game);
        game.WaitForScreen("won");
        if (goesOn) game.Press(Key.Return);
        else game.GoOn();
        game.Wait(2);
        Assert.Equal("menu", game.ScreenName);
        Assert.Equal(goesOn, PlayedGame.Find<FooterCalendarButtonWidget>()!.m_lockedBubbleWidget.IsShowing);
    }

    [Fact]
    public void Who_ends_the_game_at_the_result_hears_at_the_next_start_what_has_opened()
    {
        using (var ended = PlayedGame.AtLevel(6, m_folder.Path, features: PlayedGame.AllFeatures)) WinByKeys(ended);
        using var game = new PlayedGame(m_folder.Path, features: PlayedGame.AllFeatures);
        game.WaitForMenu();
        Assert.True(PlayedGame.Find<FooterCalendarButtonWidget>()!.m_lockedBubbleWidget.IsShowing);
    }

    [Fact]
    public void What_the_town_says_of_a_level_lies_on_no_key_and_the_question_about_the_game_waits_until_the_solved_quote_is_read()
    {
        using var game = PlayedGame.AtLevel(61, m_folder.Path, features: ["rate_us_level", "rate_us_remote_data"]);
        game.StartLevel();
        var note = game.WaitFor<AnnouncerPopupPanel>();
        game.WaitUntil(() => note.m_canvasGroup.Alpha == 1, "for the town's note");
        Assert.All(PlayedGame.Find<BaseKeyboardController>()!.KeyboardButtons, key => Assert.True(key.IsWithinReach()));

        game.SolveLevel();
        game.Wait(5);
        Assert.Null(PlayedGame.Find<RateUsRatingPanel>());
        game.Press(Key.Return);
        game.Tap(game.WaitFor<RateUsRatingPanel>().m_stars[1].Button.Node);
        game.WaitFor<FastFeedbackPanel>();
        game.Wait(2);
        game.Type("Too many owls");
        game.Press(Key.Return);
        game.Wait(2);
        Assert.NotNull(PlayedGame.Find<BaseWinPanel>());
        game.Press(Key.Return);
        game.WaitForScreen("level");
        Assert.Empty(game.Errors);
    }

    static void WinByKeys(PlayedGame game)
    {
        game.UsesKeys = true;
        game.StartLevel();
        while (!game.Field.IsFieldCompleted()) game.PressRightLetter();
    }
}
