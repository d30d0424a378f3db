/*
 * Walks a started game through its whole campaign, moving the saved level pointer from zero to the
 * count that the metafile gives. At each place the loader has to supply a level that parses,
 * carries an unused id and has as many encrypted symbols as its variant states.
 */
using Zarnock.Engine.Tasks;
using Zarnock.Game.Flow;
using Zarnock.Game.Tests.App;

namespace Zarnock.Game.Tests.Flow;

public sealed class CampaignTests
{
    [Fact]
    public void Every_level_that_comes_with_the_game_can_be_fetched_and_played()
    {
        using var game = new StartedGame();
        game.Until(() => game.IsLoaded);
        var (loader, counts) = (game.Container.Resolve<EndlessRemoteLevelsLoader>(), game.Container.Resolve<EndlessLevelsCountProvider>());
        var pointer = game.Container.Resolve<EndlessStorageModel>().Data.CurrentLevelPointer;
        var ids = new HashSet<string>();
        game.Host.Run(async () =>
        {
            pointer.Value = 0;
            counts.RequestMetafile();
            // The count arrives some time after the request, and without this wait the loop would
            // end before its first level.
            await Wait.Until(() => counts.GetMaxLevelsCount() > 0);
            for (; pointer.Value < counts.GetMaxLevelsCount(); pointer.Value++)
            {
                // A bundle serves several levels, so one is fetched only where the loader has none
                // for the pointer.
                if (!loader.IsBundleLoaded()) Assert.True(await loader.TryLoadBundle("auto"));
                var level = loader.GetLevelData()!;
                level.ParseLevel();
                Assert.Equal(level.GetCurrentLevelVariant()!.GetCurrentEncryptedSymbolsCount(), level.GetSymbolsList().Count(symbol => symbol.Encrypted));
                Assert.True(ids.Add(level.GetLevelId()) && level.GetLevelId().Contains("_endless"));
            }
        });
        Assert.InRange(ids.Count, 120, 10_000);
        Assert.Empty(game.Errors);
    }
}
