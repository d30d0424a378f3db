using Zarnock.Engine.Input;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Events.Leagues;
using Zarnock.Game.Events.PictureClues;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

/// <summary>The game plays itself, as a developer has it do from the debug console.</summary>
public sealed class AutoPlayTests : IDisposable
{
    readonly TestFolder m_folder = new();

    public AutoPlayTests() => DebugSettings.IsEnabled = true;

    public void Dispose()
    {
        DebugSettings.IsEnabled = false;
        m_folder.Dispose();
    }

    [Fact]
    public void A_run_wins_level_after_level_refuses_a_second_one_and_touches_nothing_once_it_is_stopped()
    {
        using var game = AtLevel(9);
        var (page, campaign) = (Page(game), game.Container.Resolve<EndlessStorageModel>());

        page.StartEndlessBundleAutoTest();
        page.StartEndlessBundleAutoTest();
        game.WaitUntil(() => campaign.CurrentLevelNumber == 11 && game.ScreenName == "level" && game.Field.GetOpenCharactersCount() > 0, "for two wins", seconds: 120);
        page.StopAutoTest();
        var board = game.BoardText;
        game.Wait(3);

        Assert.Equal(board, game.BoardText);
        Assert.Equal(["Another auto test is running right now!"], game.Errors);
    }

    // A key and its curtain, a curtain with a number, and three stages.
    [Theory]
    [InlineData(28)]
    [InlineData(47)]
    [InlineData(75)]
    public void A_run_gets_past_what_a_level_presents_and_through_its_curtains_and_stages(int level)
    {
        using var game = PlayedGame.AtLevel(level, m_folder.Path, features: ["word_curtain_remote_data"]);

        Page(game).StartEndlessBundleAutoTest();
        game.WaitUntil(() => game.ScreenName == "won", "for the result", seconds: 120);

        Assert.Null(PlayedGame.Find<BaseLevelPreviewPanel>());
        Assert.Empty(game.Errors);
    }

    [Theory]
    [InlineData("<bomb set=[12-2][20-2][4-2]></bomb>The kettle sings along", true)]
    [InlineData("<lock set=[13-2]></lock>The kettle sings <block n=4>along</block>", true)]
    [InlineData("<curtain t=index v=[0-x]></curtain>Sit at a tea, at a tea, at a tea, at a tea, at a tea, at a tea, at a tea, at a tea, at a tea tax", true)]
    [InlineData("The kettle <block n=40>sings</block>", false)]
    public void Bombs_come_first_and_locks_last_curtains_open_slowly_and_a_board_that_can_not_be_solved_ends_the_run(string text, bool isWon)
    {
        using var game = AtLevel(5);
        var module = game.Container.Resolve<AutoTestModule>();
        game.StartLevel();
        PlayedGame.Find<EndlessGamePanel>()!.Reinit(LevelScreen.Level(text, "tea"));
        game.Wait(1);

        Page(game).StartEndlessBundleAutoTest();
        game.WaitUntil(() => game.ScreenName is "won" or "lost" || !module.IsRunning, "for the end", seconds: 60);

        Assert.Equal((isWon, isWon), (game.ScreenName == "won", module.IsRunning));
        Assert.Equal(isWon ? [] : ["[AutoTest] Field has cells that stay locked or can't be solved. Result: false"], game.Errors);
    }

    [Fact]
    public void A_run_in_the_calendar_solves_today_and_all_missed_days_and_needs_the_calendar_open()
    {
        using var game = PlayedGame.AtLevel(10, m_folder.Path, features: ["monthly_event_meta_data", "monthly_levels_loader_url"]);
        var (page, module, won) = (Page(game), game.Container.Resolve<AutoTestModule>(), new List<string>());
        game.Container.Signals.Subscribe<LevelCompletedSignal>(level => won.Add($"{level.LevelMode} {level.LevelId}"));
        page.StartMonthlyEventAutoTest();
        Assert.False(module.IsRunning);

        game.Wait(3);
        game.Tap(PlayedGame.Find<MonthlyEventPopupWidget>()!.Node);
        game.Wait(2);
        page.StartMonthlyEventAutoTest();
        game.WaitForScreen("level");
        page.StopAutoTest();
        page.StartMonthlyEventAutoTest();
        Assert.False(module.IsRunning);

        game.Press(Key.Escape);
        game.WaitFor<MonthlyEventPanel>();
        game.Wait(2);
        page.StartMonthlyEventAutoTest();
        game.WaitUntil(() => !module.IsRunning, "for the end", seconds: 400);
        Assert.Equal(["MonthlyEvent 2024_06_03", "MonthlyEvent 2024_06_01", "MonthlyEvent 2024_06_02"], won);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_run_of_secret_levels_leaves_the_screen_of_a_contest_plays_its_days_and_ends()
    {
        using var game = PlayedGame.AtLevel(64, m_folder.Path, features: PlayedGame.AllFeatures);
        var (page, won) = (Page(game), new List<string>());
        game.Container.Signals.Subscribe<LevelCompletedSignal>(level => won.Add(level.LevelId));
        (page.DailyLevelStartDate, page.DailyLevelEndDate) = ("2026_02_28", "2026_03_01");
        // A new league shows itself after a level.
        game.Container.Resolve<UIManager>().ShowPanel<WeeklyTournamentPanel>();
        game.Wait(2);

        page.StartDailyTaskBundleTest();
        game.WaitUntil(() => !game.Container.Resolve<AutoTestModule>().IsRunning, "for the end", seconds: 300);

        Assert.Equal(["dt_2026_02_28", "dt_2026_03_01"], won);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_run_of_levels_with_pictures_gets_past_their_announcement()
    {
        using var game = PlayedGame.AtLevel(14, m_folder.Path, features: ["picture_clues_remote_data", "picture_clues_bundle_loader_data"]);

        Page(game).StartPictureCluesAutoTest();
        game.WaitUntil(() => game.Container.Resolve<PictureCluesDataProvider>().GetCurrentLevelIndex() == 2, "for two wins", seconds: 120);

        Assert.Null(PlayedGame.Find<PictureCluesAnnouncerPanel>());
        Assert.Empty(game.Errors);
    }

    [Theory]
    [InlineData(27)]
    [InlineData(60)]
    public void A_run_gets_past_all_that_the_shipped_game_puts_between_its_levels_and_waits_while_the_console_covers_it(int level)
    {
        using (var before = new PlayedGame(m_folder.Path))
        {
            before.WaitForMenu();
            before.SkipToLevel(level);
            before.Quit();
        }
        using var game = new PlayedGame(m_folder.Path, features: PlayedGame.AllFeatures);
        game.WaitForMenu();
        var (campaign, won) = (game.Container.Resolve<EndlessStorageModel>(), new List<string>());
        game.Container.Signals.Subscribe<LevelCompletedSignal>(solved => won.Add(solved.LevelId));

        game.Press(Key.F12);
        Page(game).StartEndlessBundleAutoTest();
        game.WaitUntil(() => campaign.CurrentLevelNumber == level + 1, "for a win", seconds: 200);
        game.Press(Key.F12);
        game.Wait(70);
        game.Press(Key.F12);
        game.WaitUntil(() => campaign.CurrentLevelNumber == level + 3, "for three wins", seconds: 600);
        Assert.Equal((3, 3), (won.Count, won.Distinct().Count()));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_lesson_ends_a_run_and_keeps_another_from_starting()
    {
        using var game = AtLevel(1, LevelLessons.FirstLevel);
        var module = game.Container.Resolve<AutoTestModule>();

        module.StartAutoTest(ELevelMode.None, new());
        module.StartAutoTest(ELevelMode.Endless, new());
        game.WaitUntil(() => !module.IsRunning, "for the end");
        module.StartAutoTest(ELevelMode.Endless, new());

        Assert.False(module.IsRunning);
        Assert.Equal(["Auto test for mode None does not exists!", "Any tutorial in progress. Cant start auto test"], game.Errors);
    }

    static AutoTestDebugGame Page(PlayedGame game) => game.Container.Resolve<OptionsService>().Containers.OfType<AutoTestDebugGame>().Single();

    PlayedGame AtLevel(int number, params string[] lessons)
    {
        var game = new PlayedGame(m_folder.Path, features: ["word_curtain_remote_data"], lessons: lessons);
        game.WaitForMenu();
        var campaign = game.Container.Resolve<EndlessStorageModel>().Data;
        campaign.CurrentLevelIndex.Value = campaign.CurrentLevelPointer.Value = number - 1;
        return game;
    }
}
