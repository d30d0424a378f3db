using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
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
        proxy.StateEnterSubscribers.Subscribe(state => visited.Add(state.GetType().Name));
        game.Container.Signals.Subscribe<SessionArgs>(session => results.Add(session.IsWin));
        game.Container.Signals.Subscribe<GameEnterSignal>(() => entered++);
        var (tracker, starts) = (game.Container.Create<CustomLevelStartEventTracker>(), 0);
        tracker.EventTutorialTracked += () => starts++;
        tracker.Initialize();
        game.Until(() => game.IsLoaded);
        Assert.Equal((1, nameof(CustomMenuState)), (entered, visited[^1]));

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

        Assert.Equal([false, true], results);
        Assert.Equal(2, starts);
        Assert.Equal(1, game.Container.Resolve<User>().Data.AttemptsCount);
        Assert.Empty(game.Errors);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_plain_menu_stays_until_its_button_is_pressed_and_the_screen_is_covered(bool isCovered)
    {
        using var game = new StartedGame();
        game.Until(() => game.IsLoaded);
        game.Container.Resolve<GameCoreConfig>().SwitchStatesWithTransactPanel = isCovered;
        var panels = game.Container.Resolve<UIManager>();
        Scene.FindFirst<GameCoreModule>()!.Context.Container.Instantiate(new PlainMenu());
        game.Until(panels.IsShow<MenuPanel>);
        // The game's own menu is not to follow.
        Scene.FindFirst<GameCoreModule>()!.Node.GetComponent<Animator>()!.Enabled = false;
        panels.TryGetPanel<MenuPanel>()!.m_startButton.Click();
        game.Until(() => !panels.IsShow<MenuPanel>());
        Assert.Equal(isCovered, panels.IsShow<TransactPanel>());
        Assert.Empty(game.Errors);
    }

    sealed class PlainMenu : ITemplate
    {
        public Type ComponentType => typeof(Animator);

        public Component Create()
        {
            var machine = new Animator(new StateGraph().Add("Menu", behaviours: () => new MenuState()).Add("Level")
                .Connect("Menu", "Level", When.Trigger(BaseGameState.OnNext)));
            _ = new Node("States") { machine };
            return machine;
        }
    }
}
