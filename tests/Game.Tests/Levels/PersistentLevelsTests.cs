/*
 * Starts a game on a temporary folder, lets it write its copy of the first levels, and then
 * changes that copy to see what the controller serves. The test is a chain: a step works on the
 * file, loader version and settings left by the step before, so the order matters. The result of
 * the first call is the measure for the later ones.
 */
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Save;
using Zarnock.Game.Tests.App;
using Zarnock.Testing;

namespace Zarnock.Game.Tests.Levels;

public sealed class PersistentLevelsTests
{
    [Fact]
    public void A_damaged_copy_of_the_first_levels_is_made_anew_and_serves_no_other_chain_or_version()
    {
        using var folder = new TestFolder();
        using var game = new StartedGame(folder);
        game.UntilMenu();
        var (config, levels) = (game.Container.Resolve<PersistentLevelsRemoteConfig>(), game.Container.Resolve<PersistentLevelsController>());
        config.SetJson("persistent_levels_remote", """{"use_local_levels":true}""");
        var first = levels.TryGetPersistentLevels("0");
        Assert.NotEqual(new(ELevelLoaderResult.Failure), first);

        var copy = Directory.GetFiles(folder["remoteLevels/persistentLevels"], "0.txt", SearchOption.AllDirectories).Single();
        File.WriteAllText(copy, "damaged");
        Assert.Equal(first, levels.TryGetPersistentLevels("0"));
        Assert.NotEmpty(levels.LoadBundle("0"));

        // What an earlier version of the program has left.
        File.WriteAllText(copy, VelkLiteProcessor.EncryptCompress(LevelsJson.Write((LevelVariant[])[new() { Id = "old", LevelTextOriginal = "ab", LevelTextEncrypted = "a#" }])));
        // This copy can be read, so it is served although its levels differ from the first ones;
        // the new loader version set next makes it stale.
        Assert.NotEqual(first, levels.TryGetPersistentLevels("0"));
        game.Container.Resolve<LevelsLoaderRemoteConfig>().LevelsLoaderCurrentVersion = "newer";
        Assert.Equal(first, levels.TryGetPersistentLevels("0"));

        config.SetJson("persistent_levels_remote", """{"use_local_levels":true,"levels_chain_id":"other"}""");
        // A chain of another id fails instead of falling back on the copy.
        Assert.Equal(new(ELevelLoaderResult.Failure), levels.TryGetPersistentLevels("0"));
    }
}
