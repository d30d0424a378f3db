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
        var (visited, results, entered) = (new List<string>(), new List<bool>(), 0);
        proxy.StateEnterSubscribers.Subscribe(state => visited.Add(state.GetType().Name));
        game.Container.Signals.Subscribe<SessionArgs>(session => results.Add(session.IsWin));
        game.Container.Signals.Subscribe<GameEnterSignal>(() => entered++);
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
        Assert.Equal(1, game.Container.Resolve<User>().Data.AttemptsCount);
        Assert.Empty(game.Errors);
    }
}
