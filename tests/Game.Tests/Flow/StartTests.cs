/*
 * Checks what happens between asking for a level and playing it, including steps that refuse,
 * throw or lose the connection. Steps and answers write into one trace, so a test can compare
 * their order and number in one go. The game state and the current level are static and outlive a
 * single game, which is why some tests check that they are cleared.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Tests.App;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Tests.Flow;

/// <summary>The steps on the way into a level, and into one that begins anew.</summary>
public sealed class StartTests : IDisposable
{
    readonly StartedGame m_game = new();
    readonly List<string> m_trace = [];

    /// <summary>
    /// The start needs a known level count as well as a loaded game.
    /// </summary>
    public StartTests() => m_game.Until(() => m_game.IsLoaded && m_game.Container.Resolve<EndlessLevelsCountProvider>().EndlessLevelsExists);

    public void Dispose() => m_game.Dispose();

    [Theory]
    [InlineData(true, "10 20 30 True", 0)]
    [InlineData(false, "10 20 False", 0)]
    [InlineData(null, "10 20 False", 1)]
    public void Whoever_starts_a_level_is_answered_once_whatever_the_steps_do(bool? second, string trace, int errors)
    {
        // The steps are handed over as 30, 10, 20 and have to run by their Order. If the second
        // refuses, 30 is not reached and the answer is False; if it throws, the outcome is the
        // same with one error logged.
        var controller = m_game.Container.Create<EndlessModeLevelStartController>(Steps(second).ToList<ILevelStartProcessor>());
        controller.TryStartLevel(EInterstitialShowPlacement.StartLevel, isStarted => m_trace.Add($"{isStarted}"), skipInterstitial: false);
        m_game.Host.Step();
        Assert.Equal((trace, errors), (string.Join(' ', m_trace), m_game.Errors.Count));
        // Only a start that all steps allowed may leave the menu.
        Assert.Equal(second == true, m_game.Container.Resolve<IGameState>().CurrentState.CurrentValue is not CustomMenuState);
    }

    [Fact]
    public void No_step_keeps_a_level_from_beginning_anew()
    {
        // Step 20 refuses here too, but on a restart its answer does not stop step 30.
        m_game.Host.Run(() => new RestartLevelController([.. Steps(second: false)]).TryRestartLevel(new EndlessLevelData(), ELevelMode.Endless));
        Assert.Equal(["10", "20", "30"], m_trace);
    }

    [Fact]
    public void A_new_beginning_that_fails_gives_its_life_back()
    {
        var lives = m_game.Container.Resolve<EnergyController>();
        // The life is taken before the level fails, so a full count at the end means that it was
        // given back, and the caller still gets one answer, False.
        m_game.Container.Create<BrokenRestart>().Restart(isRestarted => m_trace.Add($"{isRestarted}"));
        Assert.Equal(["False"], m_trace);
        Assert.Equal((lives.MaxEnergyCount, 1), (lives.CurrentEnergyCount, m_game.Errors.Count));
    }

    [Fact]
    public void A_level_whose_screen_cannot_be_shown_was_never_played()
    {
        LevelDataProvider.Begin(new EndlessLevelData());
        LevelDataProvider.BeginAnew();
        // Without a level mode there is no screen to show. The failure is logged and the level
        // that had begun is withdrawn, along with its restart mark.
        m_game.Container.Resolve<LevelModeProvider>().SetCurrentLevelMode(ELevelMode.None);
        m_game.Container.Resolve<IGamePanelShowProcessor>().ShowGamePanel();
        Assert.Equal((null, false, 1), (LevelDataProvider.CurrentData, LevelDataProvider.IsRestartLevel, m_game.Errors.Count));
    }

    [Fact]
    public void The_next_game_knows_nothing_of_the_level_at_which_this_one_ended()
    {
        LevelDataProvider.Begin(new EndlessLevelData());
        LevelDataProvider.BeginAnew();
        // Leaving and entering a level sets the static state away from its defaults, so the check
        // after disposing has something to prove.
        GameStateProvider.LeaveLevel();
        GameStateProvider.EnterLevel();
        m_game.Host.Dispose();
        Assert.Equal((null, false), (LevelDataProvider.CurrentData, LevelDataProvider.IsRestartLevel));
        Assert.Equal((EGameState.MenuPanel, false), (GameStateProvider.CurrentState, GameStateProvider.EnterHudFromLevel));
    }

    [Fact]
    public void Levels_that_cannot_be_fetched_bring_one_popup()
    {
        var (popup, panels) = (m_game.Container.Resolve<ConnectionPopupController>(), m_game.Container.Resolve<UIManager>());
        var events = new Screens.SentEvents(m_game.Container);
        popup.ShowErrorConnectionPopup("3");
        m_game.Until(panels.IsShow<ErrorConnectionPopupPanel>);
        // The second call comes while the popup is open and must be dropped: five steps leave time
        // for another panel, yet only one closing is reported, with bundle 3.
        popup.ShowErrorConnectionPopup("4");
        for (var i = 0; i < 5; i++) m_game.Host.Step();
        panels.TryGetPanel<ErrorConnectionPopupPanel>()!.m_closeButton.m_targetButton.Click();
        m_game.Until(() => panels.TryGetPanel<ErrorConnectionPopupPanel>() is null);
        Assert.Equal(["3"], events.Get("bad_connection_pop_up_close", "server_bundle"));
    }

    /// <summary>
    /// Deliberately out of order, so that a controller that ignored Order would fail.
    /// </summary>
    Step[] Steps(bool? second) => [new(30, true, m_trace), new(10, true, m_trace), new(20, second, m_trace)];

    /// <param name="Answer">Without one it throws.</param>
    sealed record Step(int Order, bool? Answer, List<string> Trace) : ILevelStartProcessor, ILevelRestartProcessor
    {
        public Task<bool> TryStartLevel(BaseLevelData levelData, ELevelMode levelMode, CancellationToken token)
        {
            // The trace is written before the answer, so a step that throws still shows that it
            // ran.
            Trace.Add($"{Order}");
            return Task.FromResult(Answer ?? throw new InvalidOperationException("The step is broken."));
        }

        public Task<bool> TryRestartLevel(BaseLevelData levelData, ELevelMode levelMode, CancellationToken token) => TryStartLevel(levelData, levelMode, token);
    }

    /// <summary>A level that fails when it is asked for its name once the life is taken.</summary>
    sealed class BrokenRestart(Container container, EnergyController lives) : BaseLevelData
    {
        public void Restart(Action<bool> answer) => container.Create<OutOfMistakesDefeatLevelController>()
            .RestartLevel(this, EInterstitialShowPlacement.FailRestartLevel, answer, leaveToMenuCallback: null);

        /// <summary>
        /// Full lives mean that nothing has been paid yet, so the name is still given then; the
        /// exception is thus bound to the moment after payment.
        /// </summary>
        public override string GetLevelId() => lives.IsEnergyFull ? "level" : throw new InvalidOperationException("The level is broken.");
        public override string GetAnalyticsLevelId() => "level";
        public override LevelVariant? GetCurrentLevelVariant() => null;
    }
}
