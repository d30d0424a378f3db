/*
 * Checks how remote bundles of levels are fetched, kept on disk, refused and merged, and which
 * level the player's pointer finds in them. Each test gets a fresh LevelsHost, publishes bundles
 * and runs its steps inside Game.Run, so that the awaited loads go on with the game's loop. A
 * second loader from CreateLoader plays the part of a restarted game. Tests that change
 * Terms.CurrentLanguage put the old value back, because it is static and outlives them.
 */
using Newtonsoft.Json;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Save;

namespace Zarnock.Game.Tests.Levels;

public sealed class LevelsLoaderTests : IDisposable
{
    readonly LevelsHost m_host = new();

    public void Dispose() => m_host.Dispose();

    /// <summary>What another program wrote by the description of the format, with names and numbers mixed and members missing.</summary>
    [Fact]
    public void Bundles_of_other_tools_can_be_read()
    {
        const string Scrambled =
            "JnUdaS4tJWEqJDhvYVlXICVxUCwjYR8pHVZnXTk5DGFfA1QXXx1LYU05NgA7bCMgPU41JiwjZh85FQloKVsqTzIOEUcRRDZfAFFJJzpMECU4HWwdFxsKbTs7KVo4Kjh2QRIjEjYRBVoYFh1aVilkJQ"
            + "d5Ak0oATFBDx9Sbw8vCUAwFiBaGkYMPD0XVwhddwlSDgsdTDEDK3pYIhQlRmEAAwBYFjhYCmQTW3kEcw4KAUcHNSBbWRkwPwdwMT0XdQ1EGwJnWiISFnc5CCdTLFcqXBMGIhhAZiAMIRUGHyUyGyRX"
            + "MSpvAVQcQjtUCU1nEwIjFWsPWRlYAlgpKQUjXjkaEhYZDVM7AjxtYSpYTQ==";
        // The text was packed with these two values, so the key has to be built from them and not
        // taken from the defaults.
        var key = VelkLiteProcessor.GetKey(new() { AdsKey = "LhtUCh4LVR8AC0NVHwACG1USCgBPEhsKFkE=", MaxSdkKey = "outer" });
        var levels = LevelsJson.Read<List<LevelVariant>>(VelkLiteProcessor.DecryptCompress(Scrambled, key));

        Assert.Equal(("Ça va, été?", "#a va, #t#?", SystemLanguage.French, ELevelDifficulty.Hard, ""),
            (levels[0].LevelTextOriginal, levels[0].LevelTextEncrypted, levels[0].KeyboardLanguage, levels[0].Difficulty, levels[0].Author));
        Assert.Equal((20, SystemLanguage.English, LevelSegmentationCodeType.Hard), (levels[1].MovesCount, levels[1].KeyboardLanguage, levels[1].CurrentCodeType));
        Assert.Equal("#b##", string.Concat(levels[1].AlternativeLevelTextEncrypted.Values));
        // Without a key both directions use the same one, and letters beyond ASCII come back
        // unharmed.
        Assert.Equal("Ça", VelkLiteProcessor.DecryptCompress(VelkLiteProcessor.EncryptCompress("Ça")));
    }

    [Fact]
    public void The_pointer_finds_its_level_and_the_next_bundle_comes_in_time()
    {
        m_host.Game.Run(async () =>
        {
            m_host.Publish("0", 10);
            m_host.Publish("1", 7);
            m_host.Pointer = 0;
            // Publishing alone loads nothing. Until a bundle has been asked for there is no level.
            Assert.Null(m_host.Loader.GetLevelData());
            Assert.True(await m_host.Loader.TryLoadBundle("manual"));
            Assert.Equal("0_0", m_host.Loader.GetLevelData()!.GetLevelId());

            m_host.Pointer = 4;
            // The pointer moves from 4 to 5 of ten levels, and the calls on the way lead to one
            // request for bundle 1 in all, as the list of requests shows.
            m_host.Loader.TryLoadNextBundle();
            m_host.Pointer = 5;
            m_host.Loader.TryLoadNextBundle();
            m_host.Loader.TryLoadNextBundle();
            // TryLoadNextBundle gives nothing to await, so the file on disk is the sign that the
            // bundle has come.
            await Wait.Until(() => File.Exists(LevelsHost.PathOf("1")));
            Assert.Equal(17, m_host.Loader.GetAllLoadedLevelsList().Count);
            Assert.Equal(["levels/0.1.0/Default/English/0.txt", "levels/0.1.0/Default/English/1.txt"], m_host.Asked);

            // The pointer counts across bundles: 16 less the ten levels of bundle 0 is position 6
            // of bundle 1. At 17 both are used up.
            m_host.Pointer = 16;
            Assert.Equal("1_6", m_host.Loader.GetLevelData()!.GetLevelId());
            m_host.Pointer = 17;
            Assert.Null(m_host.Loader.GetLevelData());
        });
        Assert.Empty(m_host.Problems);
    }

    [Fact]
    public void A_damaged_bundle_is_fetched_again_and_a_missing_one_is_no_level()
    {
        m_host.Game.Run(async () =>
        {
            m_host.Pointer = 0;
            // Nothing has been published yet, so the server answers 404. That gives false and one
            // logged problem, not an exception.
            Assert.False(await m_host.Loader.TryLoadBundle("auto"));
            Assert.Contains("HTTP 404", Assert.Single(m_host.Problems));

            m_host.Publish("0", 10);
            Assert.True(await m_host.Loader.TryLoadBundle("auto"));
            // Cuts the last 40 characters off the kept file, so that it can no longer be read.
            File.WriteAllText(LevelsHost.PathOf("0"), File.ReadAllText(LevelsHost.PathOf("0"))[..^40]);
            // The first loader still has the levels in memory. Only a new one has to read the
            // damaged file.
            var next = m_host.CreateLoader();
            // This question makes the loader read the file, find it broken and delete it, so the
            // check for the file has to come after it.
            Assert.False(next.IsBundleLoaded());
            Assert.False(File.Exists(LevelsHost.PathOf("0")));
            Assert.Null(next.GetLevelData());
            Assert.True(await next.TryLoadBundle("auto"));
            Assert.Equal("0_0", next.GetLevelData()!.GetLevelId());
        });
    }

    /// <summary>
    /// The rows are no list, an empty one, an empty entry, a mask shorter than its text, a missing
    /// mask, a mask that hides nothing, and two stages with one mask between them.
    /// </summary>
    [Theory]
    [InlineData("{}")]
    [InlineData("[]")]
    [InlineData("[null]")]
    [InlineData("""[{"quote_original":"a sea","quote_encrypted":"a <lock>#e</lock>"}]""")]
    [InlineData("""[{"quote_original":"a sea"}]""")]
    [InlineData("""[{"quote_original":"a sea","quote_encrypted":"a sea"}]""")]
    [InlineData("""[{"sub_levels_list":[{"sub_level_text":{"sub_quote_original":["ab","cd"],"sub_quote_encrypted":["a#"]}}]}]""")]
    public void A_bundle_that_cannot_be_played_is_not_kept_and_the_next_one_is(string json)
    {
        m_host.Game.Run(async () =>
        {
            m_host.Pointer = 0;
            m_host.Publish("0", json);
            Assert.False(await m_host.Loader.TryLoadBundle("auto"));
            Assert.False(m_host.Loader.IsBundleLoaded());
            Assert.Null(m_host.Loader.GetLevelData());

            // The refusal is not remembered: the same bundle name is asked for again and its new
            // content is taken.
            m_host.Publish("0", 10);
            Assert.True(await m_host.Loader.TryLoadBundle("auto"));
            Assert.Equal("0_0", m_host.Loader.GetLevelData()!.GetLevelId());
        });
    }

    [Fact]
    public void A_bundle_that_ends_before_the_level_of_the_player_is_fetched_anew()
    {
        m_host.Game.Run(async () =>
        {
            m_host.Pointer = 5;
            m_host.Publish("0", 4);
            // Four levels end at index 3, so a bundle that is sound in itself still does not serve
            // a player at index 5.
            Assert.False(await m_host.Loader.TryLoadBundle("auto"));
            m_host.Publish("0", 10);
            Assert.True(await m_host.Loader.TryLoadBundle("auto"));
            Assert.Equal("0_5", m_host.Loader.GetLevelData()?.GetLevelId());
        });
    }

    [Fact]
    public void A_new_version_of_a_bundle_leaves_the_levels_that_were_begun_as_they_were()
    {
        m_host.Game.Run(async () =>
        {
            m_host.Pointer = 1;
            m_host.Publish("0", Bundle("a", "b", "c", "d"));
            Assert.True(await m_host.Loader.TryLoadBundle("auto"));
            // Marks two levels of this bundle as begun, and one id that it does not have, which
            // must not turn up in the result.
            foreach (var begun in (string[])["b", "c", "from another bundle"]) m_host.Begun.Data.SaveLevelsData[begun] = new(begun);

            m_host.Settings.LevelsLoaderCurrentVersion = "0.2.0";
            // The saying "b" has other words, and "c" comes later than it did.
            m_host.Publish("0", Bundle("a", "new", "d", "c"));
            Assert.True(await m_host.Loader.TryLoadBundle("auto"));
            // The new bundle is a, new, d, c. "b" was begun and is gone from it, so it keeps its
            // old place and "new" gives way. "c" is still there and stays where the new version
            // puts it.
            Assert.Equal(["a", "b", "d", "c"], m_host.Loader.GetAllLoadedLevelsList().Select(level => level.GetLevelId()));

            // As it was in the last release, and not in an older one.
            m_host.Begun.Data.SaveLevelsData["d"] = new("d");
            m_host.Settings.LevelsLoaderCurrentVersion = "0.3.0";
            m_host.Publish("0", Bundle("a", "newer", "e", "f"));
            Assert.True(await m_host.Loader.TryLoadBundle("auto"));
            // "b", "d" and "c" are all begun and all missing from the new bundle. They hold places
            // 1 to 3 in the order of version 0.2.0, so none of the new levels after "a" is left.
            Assert.Equal(["a", "b", "d", "c"], m_host.Loader.GetAllLoadedLevelsList().Select(level => level.GetLevelId()));

            m_host.Settings.LevelsLoaderCurrentVersion = "0.4.0";
            // An id that is a list cannot be read as text. With begun levels to carry over, such a
            // bundle must still end in false and not in an exception.
            m_host.Publish("0", """[{ "id": ["no text"] }]""");
            Assert.False(await m_host.Loader.TryLoadBundle("auto"));
        });

        static string Bundle(params string[] ids) =>
            LevelsJson.Write(ids.Select(id => new LevelVariant { Id = id, LevelTextOriginal = "ab", LevelTextEncrypted = "a#" }));
    }

    [Fact]
    public void The_quotes_of_a_code_outlast_a_new_version()
    {
        m_host.Pointer = 0;
        // A promo code carries its levels as compressed JSON in Base64. Nothing is published here,
        // so "gift" can only come from what was installed.
        m_host.Loader.InstallPromoLevels(LevelsJson.Write(new[] { new LevelVariant { Id = "gift", LevelTextOriginal = "ab", LevelTextEncrypted = "a#" } }).CompressToBase64());
        m_host.Settings.LevelsLoaderCurrentVersion = "0.2.0";
        Assert.Equal("gift", m_host.CreateLoader().GetLevelData()?.GetLevelId());
    }

    [Fact]
    public void Shipped_levels_hide_neither_fetched_ones_nor_the_end_of_a_short_bundle()
    {
        // Turns on the levels that ship with the game. They must not stand in for a fetched bundle
        // or make one seem longer than it is.
        m_host.PersistentSettings.SetJson("persistent_levels_remote", """{"use_local_levels":true}""");
        m_host.Game.Run(async () =>
        {
            m_host.Pointer = 0;
            m_host.Publish("0", 4);
            Assert.True(await m_host.Loader.TryLoadBundle("auto"));
            var next = m_host.CreateLoader();
            Assert.Equal("0_0", next.GetLevelData()?.GetLevelId());
            Assert.True(next.IsBundleLoaded());
            // The fetched bundle has indexes 0 to 3. At 4 it has to count as not loaded, or the
            // next levels would not be asked for.
            m_host.Pointer = 4;
            Assert.False(next.IsBundleLoaded());
        });
    }

    [Fact]
    public void Another_language_has_other_levels()
    {
        var spoken = Terms.CurrentLanguage;
        m_host.Publish("0", 10);
        m_host.Publish("0", 1, "German");
        // English has ten levels and German one, so index 3 exists in English alone.
        m_host.Pointer = 3;
        m_host.Game.Run(async () =>
        {
            Assert.True(await m_host.Loader.TryLoadBundle("auto"));
            Assert.NotNull(m_host.Loader.GetLevelData());
            Terms.CurrentLanguage = "German";
            Assert.Null(m_host.Loader.GetLevelData());
            // The result is not checked, because the German bundle ends before the pointer. What
            // matters is that no English level fills the gap afterwards.
            await m_host.Loader.TryLoadBundle("auto");
            Assert.Null(m_host.Loader.GetLevelData());
            // The English levels are there again without another load.
            Terms.CurrentLanguage = spoken;
            Assert.NotNull(m_host.Loader.GetLevelData());
        });
    }

    [Fact]
    public void A_language_chosen_while_levels_are_on_their_way_gets_its_own()
    {
        var spoken = Terms.CurrentLanguage;
        m_host.Publish("0", 10);
        m_host.Publish("0", 1, "German");
        m_host.Pointer = 0;
        m_host.Game.Run(async () =>
        {
            var request = m_host.Loader.TryLoadBundle("auto");
            // The language changes while the English request is still on its way, before anything
            // is awaited.
            Terms.CurrentLanguage = "German";
            Assert.True(await request);
            // The sizes tell the languages apart: one level is the German bundle, ten are the
            // English one.
            Assert.Single(m_host.Loader.GetAllLoadedLevelsList());
            Terms.CurrentLanguage = spoken;
            Assert.Equal(10, m_host.Loader.GetAllLoadedLevelsList().Count);
        });
    }

    [Fact]
    public void A_saying_longer_than_any_board_is_none()
    {
        // Text and mask have the same length and every letter is hidden, so the length of 3000 is
        // what gets the level refused.
        var level = new LevelVariant { LevelTextOriginal = new('a', 3000), LevelTextEncrypted = new('#', 3000) };
        Assert.Throws<JsonSerializationException>(() => LevelsJson.Read<LevelVariant>(LevelsJson.Write(level)));
    }

    [Fact]
    public void Whoever_asks_for_a_bundle_on_its_way_waits_for_it()
    {
        m_host.Game.Run(async () =>
        {
            m_host.Publish("0", 10);
            m_host.Pointer = 0;
            using var cancelled = new CancellationTokenSource();
            // The first caller can be cancelled, the second cannot. Both ask before the bundle has
            // arrived.
            var first = m_host.Loader.TryLoadBundle("auto", cancelled.Token);
            var second = m_host.Loader.TryLoadBundle("auto");
            Assert.False(m_host.Loader.IsBundleLoaded());
            // Cancelling ends the wait of the first caller only. The download they share goes on,
            // and the second still gets its levels.
            cancelled.Cancel();
            await Assert.ThrowsAnyAsync<OperationCanceledException>(() => first);
            Assert.True(await second);
            var (third, fourth) = (m_host.Loader.TryLoadBundle("auto"), m_host.Loader.TryLoadBundle("auto"));
            Assert.True(await third && await fourth);
            // Four calls were made. Those that overlap share a request, so there are at most two:
            // one for the first pair and perhaps one for the second.
            Assert.InRange(m_host.Asked.Count, 1, 2);
        });
    }
}
