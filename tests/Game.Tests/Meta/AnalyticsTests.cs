/*
 * Checks what the game reports about the player: the default parameters that describe the current
 * level, and the event for a lost level. Real games are started, and a recorder put in place of
 * the analytics service collects what the provider sends. The current level lives in the static
 * LevelDataProvider, so a test calls Begin before anything reads it and End afterwards. The lost
 * level is followed over two games on one folder, where the second sees only what the first has
 * saved.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Tests.App;
using Zarnock.Testing;

namespace Zarnock.Game.Tests.Meta;

public sealed class AnalyticsTests
{
    sealed class Reports : IAnalytics
    {
        public List<(string Name, Dictionary<string, object?> Parameters, bool WithDefaults)> Events { get; } = [];

        public void CustomEvent(string eventName, Dictionary<string, object?>? parameters = null, AnalyticsType analyticsType = AnalyticsType.Default,
            bool trackDefaultParams = true) => Events.Add((eventName, parameters ?? [], trackDefaultParams));

        /// <summary>
        /// Throws so that an event sent by this way fails the test instead of going unrecorded.
        /// </summary>
        public void CustomEvent(AnalyticsEvent analyticsEvent, AnalyticsType analyticsType = AnalyticsType.Default, bool trackDefaultParams = true) =>
            throw new NotSupportedException();

        public void OnShareAnalyticsDataValueSet(AnalyticsStatus status) { }
    }

    /// <summary>
    /// Lays a new container over the game's and binds the recorder there. The provider created from
    /// it reports to the recorder, while the game's own container keeps its binding.
    /// </summary>
    static (AnalyticsProvider, Reports) Create(StartedGame game)
    {
        var container = new Container(game.Container);
        var reports = new Reports();
        container.Bind<IAnalytics>().From(reports);
        return (container.Create<AnalyticsProvider>(), reports);
    }

    [Fact]
    public void Events_tell_where_in_the_levels_the_player_is()
    {
        using var game = new StartedGame();
        game.Until(() => game.IsLoaded);
        game.Container.Resolve<EnergyController>().RemoveLife(2, false);
        LevelDataProvider.Begin(new EndlessLevelData { LevelVariant = new() { Id = "first", LevelTextOriginal = "ab", LevelTextEncrypted = "a#" } });
        var writer = new AnalyticsParamWriter();
        game.Container.Resolve<DefaultParamsProviderRegistry>().Providers.OfType<CustomGameCoreParamsProvider>().Single().FillParameters(writer);
        // Ended only after FillParameters, which needs the current level; the writer keeps the
        // values it was given.
        LevelDataProvider.End();
        var told = writer.GetParameters();
        var lives = game.Container.Resolve<EnergyController>().MaxEnergyCount - 2;
        Assert.Equal([1, lives, 1, "Default"], ((string[])["level_number", "lives", "total_level_number", "localization"]).Select(key => told[key]));
        // Both ids must be the same non-empty text; which text it is isn't checked.
        Assert.Equal((told["level_id"], true), (told["sublevel_id"], told["level_id"] is string { Length: > 0 }));
        Assert.Empty(game.Errors);
    }

    /// <summary>A lost level is told once: when the player gives it up, or at the next start if the game was left instead.</summary>
    [Theory]
    [InlineData(false, "restart")]
    [InlineData(true, "fail")]
    public void A_lost_level_is_told_once(bool isLeft, string state)
    {
        using var folder = new TestFolder();
        using (var game = new StartedGame(folder))
        {
            game.Until(() => game.IsLoaded);
            var (provider, reports) = Create(game);
            LevelDataProvider.Begin(new EndlessLevelData { LevelVariant = new() { Id = "lost", LevelTextOriginal = "ab", LevelTextEncrypted = "a#" } });
            LevelDataProvider.CurrentData!.ParseLevel();
            game.Container.Resolve<SaveLevelsController>().SaveLevelData(new("lost") { AllMistakesCount = 3 });
            game.Container.Resolve<DefaultParamsProviderRegistry>().RegisterProvider(new LevelId());

            provider.CacheLevelFailedEvent(true);
            if (!isLeft) provider.SendFailLevelEvent(EAnalyticsFailState.Restart);
            // Caching alone sends nothing: a player who left has no event yet, while one who
            // restarted has it now.
            Check(reports, isLeft ? null : state);
            LevelDataProvider.End();
            // Quit is asked for before Run, so that Run comes to an end and the next game can open
            // the same folder.
            game.Host.Quit();
            game.Host.Run();
        }
        using (var game = new StartedGame(folder))
        {
            game.Until(() => game.Container.Resolve<AnalyticsStorageModel>().Loaded.Value);
            var (provider, reports) = Create(game);
            provider.PostLoadInit();
            Check(reports, isLeft ? state : null);
            // Telling the loss at the next start also removes the saved level, whereas after a
            // restart it is still there.
            Assert.Equal(!isLeft, game.Container.Resolve<SaveLevelsController>().IsExistSaveLevelData("lost"));
        }

        static void Check(Reports reports, string? state)
        {
            if (state is null) Assert.Empty(reports.Events);
            else
            {
                // In the second game no level is begun and LevelId isn't registered, so the id
                // "lost" has to come from what the first one cached. The moves go through Convert
                // because a boxed int never equals a boxed long.
                var (name, parameters, withDefaults) = Assert.Single(reports.Events);
                Assert.Equal(("game_fail_level", state, false, "lost", 1L),
                    (name, parameters["state"], withDefaults, parameters["level_id"], Convert.ToInt64(parameters["level_moves"])));
            }
        }
    }

    sealed class LevelId : IAnalyticsDefaultParamsProvider
    {
        public void FillParameters(IAnalyticsParamWriter writer) => writer.Add("level_id", LevelDataProvider.CurrentData?.GetLevelId());
    }
}
