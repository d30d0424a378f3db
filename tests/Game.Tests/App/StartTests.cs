using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Tests.App;

public sealed class StartTests
{
    [Fact]
    public void The_game_starts_without_an_error()
    {
        using var game = new StartedGame();
        game.Until(() => game.IsLoaded);
        Assert.Empty(game.Errors);
        Assert.Equal([GameScenes.Game], Scene.Loaded.Select(scene => scene.Name));
    }

    [Fact]
    public void No_step_that_fails_costs_the_start_or_the_saves()
    {
        for (var (i, count) = (0, 1); i < count; i++)
        {
            using var game = new StartedGame();
            var waiters = ((WaitersController)game.Container.Resolve<IWaitersController>()).Waiters;
            count = waiters.Count;
            var failing = waiters[i];
            waiters[i] = new FailingOnce(failing);

            if (failing.IsEssential)
            {
                var screen = Scene.FindFirst<LoadingScreenController>(inactive: true);
                game.Until(() => (screen ??= Scene.FindFirst<LoadingScreenController>(inactive: true)) is { m_failure.ActiveSelf: true });
                for (var frame = 0; frame < 10; frame++) game.Host.Step();
                Assert.False(game.IsLoaded);
                screen!.m_retryButton.Click();
            }
            game.Until(() => game.IsLoaded);
            Assert.Contains(game.Errors, error => error.Contains(FailingOnce.Reason));
            Assert.True(game.Container.Resolve<ISaveService>().IsInitialized.CurrentValue, $"{failing} failed");
            Assert.All(game.Container.ResolveAll<DataModel>().OfType<IAutoLoadDataModel>(), model => Assert.True(((DataModel)model).Loaded.Value));
        }
    }

    sealed class FailingOnce(IWaiter waiter) : IWaiter
    {
        public const string Reason = "This step fails.";

        bool m_hasFailed;

        public int Order => waiter.Order;
        public bool IsEssential => waiter.IsEssential;

        public AbstractCommand? GetWaiter()
        {
            if (m_hasFailed) return waiter.GetWaiter();
            m_hasFailed = true;
            return new TaskCommand(_ => throw new InvalidOperationException(Reason));
        }
    }
}
