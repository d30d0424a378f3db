using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Play;
using Zarnock.Game.Tests.App;

namespace Zarnock.Game.Tests.Flow;

public sealed class StatesTests
{
    [Fact]
    public void The_game_goes_from_its_menu_through_levels_and_back()
    {
        using var game = new StartedGame();
        var proxy = game.Container.Resolve<StateManagerProxy>();
        var (visited, wonLevels, entered) = (new List<string>(), new List<int>(), 0);
        proxy.StateEnterSubscribers.Subscribe(state => visited.Add(state.GetType().Name));
        proxy.StateEnterSubscribers.Subscribe<LevelEndState>(_ => wonLevels.Add(game.Container.Resolve<User>().Data.CurrentLevelIndex.Value));
        game.Container.Signals.Subscribe<GameEnterSignal>(() => entered++);
        game.Until(() => game.IsLoaded);
        Assert.Equal((1, nameof(MenuState)), (entered, visited[^1]));

        void Report(Action report, string last)
        {
            visited.Clear();
            report();
            game.Until(() => visited.LastOrDefault() == last);
        }
        Report(proxy.OnStateComplete, nameof(SubLevelStartState));
        Assert.Equal([nameof(LevelStartState), nameof(SubLevelStartState)], visited);
        // What does not concern the present state is not kept for a later one.
        proxy.OnStateComplete();
        Report(proxy.OnLevelFail, nameof(MenuState));
        Assert.Equal([nameof(LevelFailState), nameof(MenuState)], visited);
        Report(proxy.OnStateComplete, nameof(SubLevelStartState));
        Report(proxy.OnLevelComplete, nameof(MenuState));
        Assert.Equal([nameof(LevelCompleteState), nameof(MenuState)], visited);

        Assert.Equal([0, 1], wonLevels);
        var user = game.Container.Resolve<User>().Data;
        Assert.Equal((1, 1, 0, 2), (user.CurrentLevelIndex.Value, user.CurrentLevelNumber, user.CurrentSubLevel.Value, user.AttemptsCount));
        Assert.Empty(game.Errors);
    }
}
