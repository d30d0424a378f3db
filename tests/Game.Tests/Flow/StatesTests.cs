/*
 * Drives the game's states through StateManagerProxy and checks the order in which they are
 * entered. Two tests start a whole game and wait for it to load. One follows the game's own Custom
 * states, the other puts the graph of PlainCore in their place. A subscriber to
 * StateEnterSubscribers writes each state's type name into a list, and the waits look at the last
 * name in it. The third test needs no game and checks how BaseGameStateEvent treats a subscriber
 * that is removed during a call.
 */
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Play;
using Zarnock.Game.Tests.App;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Tests.Flow;

public sealed class StatesTests
{
    [Fact]
    public void The_game_goes_from_its_menu_through_levels_and_back()
    {
        using var game = new StartedGame();
        var proxy = game.Container.Resolve<StateManagerProxy>();
        var (visited, results, entered) = (new List<string>(), new List<bool>(), 0);
        // Subscribed before the game has loaded, so that entering the first menu is recorded too
        // and can be checked after the wait.
        proxy.StateEnterSubscribers.Subscribe(state => visited.Add(state.GetType().Name));
        game.Container.Signals.Subscribe<SessionArgs>(session => results.Add(session.IsWin));
        game.Container.Signals.Subscribe<GameEnterSignal>(() => entered++);
        var (tracker, starts) = (game.Container.Create<CustomLevelStartEventTracker>(), 0);
        tracker.EventTutorialTracked += () => starts++;
        tracker.Initialize();
        game.Until(() => game.IsLoaded);
        Assert.Equal((1, nameof(CustomMenuState)), (entered, visited[^1]));

        // Clears the names before it reports. Without that the wait after OnLevelFail would end at
        // once, since CustomSubLevelStartState is already the last name from the step before.
        void Report(Action report, string last)
        {
            visited.Clear();
            report();
            game.Until(() => visited.LastOrDefault() == last);
        }
        Report(proxy.OnStateComplete, nameof(CustomSubLevelStartState));
        Assert.Equal([nameof(CustomLevelStartState), nameof(CustomSubLevelStartState)], visited);
        // What does not concern the present state is not kept for a later one.
        proxy.OnStateComplete();
        Report(proxy.OnLevelFail, nameof(CustomSubLevelStartState));
        Assert.Equal([nameof(CustomLevelFailState), nameof(CustomLevelStartState), nameof(CustomSubLevelStartState)], visited);
        Report(proxy.OnLevelComplete, nameof(CustomMenuState));
        Assert.Equal([nameof(CustomLevelCompleteState), nameof(CustomMenuState)], visited);

        // One loss and then one win were reported, and each gave one SessionArgs in that order.
        Assert.Equal([false, true], results);
        // CustomLevelStartState was entered twice, from the menu and again after the loss, and the
        // tracker counted both.
        Assert.Equal(2, starts);
        Assert.Equal(1, game.Container.Resolve<User>().Data.AttemptsCount);
        Assert.Empty(game.Errors);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_plain_states_lead_from_a_menu_through_a_lost_and_a_won_level_and_back(bool isCovered)
    {
        using var game = new StartedGame();
        game.Until(() => game.IsLoaded);
        // The rows differ in SwitchStatesWithTransactPanel alone, and the same path is expected
        // with and without it. The result screen and the rating request are off for both.
        var config = game.Container.Resolve<GameCoreConfig>();
        (config.SwitchStatesWithTransactPanel, config.ShowResultScreen, config.ShowRateUs) = (isCovered, false, false);
        var (panels, proxy, visited) = (game.Container.Resolve<UIManager>(), game.Container.Resolve<StateManagerProxy>(), new List<string>());
        var (user, tracker, starts) = (game.Container.Resolve<User>().Data, game.Container.Create<LevelStartEventTracker>(), 0);
        // Read before anything is played, because the win moves the index on. The later checks are
        // relative to this value.
        var level = user.CurrentLevelIndex.Value;
        tracker.EventTutorialTracked += () => starts++;
        tracker.Initialize();

        var core = Scene.FindFirst<GameCoreModule>()!;
        // The plain machine is built through the container of the running core. The menu panel
        // must be up before the core's own Animator is switched off in the next step.
        core.Context.Container.Instantiate(new PlainCore());
        game.Until(panels.IsShow<MenuPanel>);
        // The game's own states are not to follow.
        core.Node.GetComponent<Animator>()!.Enabled = false;
        // Subscribed after the plain menu has come up, so the list begins with LevelStartState and
        // its only MenuState is the one at the end.
        proxy.StateEnterSubscribers.Subscribe(state => visited.Add(state.GetType().Name));

        panels.TryGetPanel<MenuPanel>()!.m_startButton.Click();
        Until(nameof(SubLevelStartState));
        // Entering the next state does not prove that the panel has gone, so its closing is
        // awaited separately.
        game.Until(() => !panels.IsShow<MenuPanel>());
        proxy.OnLevelFail();
        Until(nameof(LevelFailState));
        proxy.OnLevelRestart();
        Until(nameof(SubLevelStartState));
        // A loss followed by a restart leaves the level index alone and brings the attempts to 2.
        // The level number is the index plus one.
        Assert.Equal((level + 1, level, 2), (user.CurrentLevelNumber, user.CurrentLevelIndex.Value, user.AttemptsCount));
        proxy.OnLevelComplete();
        Until(nameof(MenuState));

        // Nothing is reported after OnLevelComplete, so the step from LevelCompleteState to
        // MenuState is taken without the test's help.
        Assert.Equal([nameof(LevelStartState), nameof(SubLevelStartState), nameof(LevelFailState), nameof(SubLevelStartState), nameof(LevelCompleteState), nameof(MenuState)],
            visited);
        // One start, although the level was played twice: the restart leads from Lost straight to
        // Play and passes by LevelStartState, unlike the way the Custom states take.
        Assert.Equal((1, level + 1), (starts, user.CurrentLevelIndex.Value));
        Assert.Empty(game.Errors);

        // Leaves the list as it is, since the whole journey is compared at the end. Each wait must
        // therefore name another state than the one entered last.
        void Until(string state) => game.Until(() => visited.LastOrDefault() == state);
    }

    [Fact]
    public void Whoever_is_taken_away_by_a_subscriber_before_it_hears_nothing_more()
    {
        var (states, heard) = (new BaseGameStateEvent(), "");
        // Kept in a variable because Unsubscribe has to be given the same delegate that was
        // subscribed.
        Action<BaseGameState> last = _ => heard += "c";
        states.Subscribe(_ => states.Unsubscribe<LevelEndState>(last));
        states.Subscribe(_ => heard += "a");
        states.Subscribe<LevelEndState>(_ => heard += "b");
        states.Subscribe<LevelEndState>(last);
        // A LevelFailState reaches those who subscribed for every state and those who asked for
        // LevelEndState, in the order of subscription. The first removes the fourth during the
        // call, so "a" and "b" are heard and "c" is not.
        states.CallEvent(new LevelFailState());
        Assert.Equal("ab", heard);
    }

    /// <summary>
    /// Builds an Animator whose graph holds the plain states. It begins in Menu and moves when a
    /// BaseGameState trigger is set. Play has no way out on OnNext, only on a win or a loss.
    /// </summary>
    sealed class PlainCore : ITemplate
    {
        public Type ComponentType => typeof(Animator);

        public Component Create()
        {
            const string Menu = "Menu", Start = "Start", Play = "Play", Won = "Won", Lost = "Lost";
            var machine = new Animator(new StateGraph()
                .Add(Menu, behaviours: () => new MenuState()).Add(Start, behaviours: () => new LevelStartState()).Add(Play, behaviours: () => new SubLevelStartState())
                .Add(Won, behaviours: () => new LevelCompleteState()).Add(Lost, behaviours: () => new LevelFailState())
                .Connect(Menu, Start, When.Trigger(BaseGameState.OnNext))
                .Connect(Start, Play, When.Trigger(BaseGameState.OnNext))
                .Connect(Play, Won, When.Trigger(BaseGameState.LevelComplete))
                .Connect(Play, Lost, When.Trigger(BaseGameState.LevelFail))
                .Connect(Lost, Play, When.Trigger(BaseGameState.LevelRestart))
                .Connect(Won, Menu, When.Trigger(BaseGameState.OnMenu)));
            // The machine is a component and needs a node to live on. The node is not kept here
            // because the caller reaches it through the returned machine.
            _ = new Node("States") { machine };
            return machine;
        }
    }
}
