/*
 * Checks how endless progress moves, is fetched for and is stored. The tests share one host with
 * its storage, loader and signals, plus a count provider built on them; pointer controllers are
 * created on top when a test needs them. A level count has to be published before the pointers
 * move, because the end of the chain is judged against it. The last tests need no running game:
 * they turn progress into bytes and level lists into text, and back again.
 */
using Zarnock.Engine.Tasks;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;
using Zarnock.Game.Save;
using Zarnock.Game.Tests.Levels;

namespace Zarnock.Game.Tests.Flow;

public sealed class EndlessTests : IDisposable
{
    readonly LevelsHost m_host = new();
    readonly EndlessLevelsCountProvider m_counts;

    public EndlessTests()
    {
        // The signals are declared before the count provider is built, since it receives them in
        // its constructor.
        m_host.Signals.DeclareGameplaySignals();
        m_counts = new(m_host.Loader, m_host.Storage, m_host.Signals, m_host.Persistent);
    }

    public void Dispose() => m_host.Dispose();

    /// <summary>
    /// Makes the host offer a count and returns once the provider has announced it. The handler is
    /// attached before the request so that the change cannot be missed. The request is sent twice
    /// on purpose: another test checks that the host was asked only once.
    /// </summary>
    async Task Publish(int? levels)
    {
        m_host.PublishCount(levels);
        var changed = false;
        m_counts.OnLevelCountChanged += () => changed = true;
        m_counts.RequestMetafile();
        m_counts.RequestMetafile();
        await Wait.Until(() => changed);
    }

    /// <summary>
    /// Turns on changing the level after a defeat, without which the losing cases would have
    /// nothing to move to.
    /// </summary>
    EndlessLevelPointerController CreatePointers()
    {
        var rules = new ChangeLevelOnDefeatRemoteConfig();
        rules.ChangeLevelOnDefeatData.IsEnabled = true;
        return new(m_host.Storage, rules, m_counts, new(), m_host.Persistent, m_host.Loader);
    }

    /// <summary>What is written: the pointer, its furthest place, and the levels that were put off.</summary>
    [Theory]
    [InlineData("12 12", "win", "13 13")]
    [InlineData("29 29 4,9", "win", "4 30 9")]
    [InlineData("29 29 4,9", "win win win", "30 30")]
    [InlineData("12 12", "lose", "13 13 12")]
    [InlineData("2 2", "lose", "2 2")]
    [InlineData("29 29 4", "lose", "4 30 29")]
    [InlineData("29 30", "lose", "29 30")]
    [InlineData("4 30 29", "lose win win", "30 30")]
    public void A_level_that_was_put_off_comes_again_at_the_end(string before, string steps, string after)
    {
        // With 30 levels, a win at "29 29 4,9" moves the furthest place to 30, takes 4 off the
        // front of the list and leaves "4 30 9"; two more wins pass through 9 and end at "30 30".
        // A defeat at "29 29 4" puts 29 at the back of the list and goes to 4. At "29 30" nothing
        // else is left to play, so a defeat changes nothing.
        var pointers = CreatePointers();
        var storage = m_host.Storage.Data;
        // The text holds the pointer, the furthest place and, if there are some, the levels put
        // off, separated by commas.
        var parts = before.Split(' ');
        (m_host.Pointer, storage.LastMaxLevelPointer.Value, storage.CurrentLevelIndex.Value) = (int.Parse(parts[0]), int.Parse(parts[1]), int.Parse(parts[0]));
        storage.FailedLevelIndexesList.AddRange(parts.Skip(2).SelectMany(list => list.Split(',')).Select(int.Parse));

        m_host.Game.Run(async () =>
        {
            await Publish(30);
            foreach (var step in steps.Split(' '))
            {
                if (step == "win") pointers.IncreaseLevelPointer();
                else
                {
                    // Both values are read before the step, because the step changes what they
                    // depend on: the controller's own forecast has to agree with whether the
                    // pointer then moves.
                    var (place, moves) = (m_host.Pointer, pointers is { IsChangeLevelOnDefeatEnabled: true, HasOtherLevel: true });
                    pointers.TryIncreaseLevelPointer();
                    Assert.Equal(moves, m_host.Pointer != place);
                }
            }
        });
        Assert.Equal(after, $"{m_host.Pointer} {storage.LastMaxLevelPointer.Value} {string.Join(',', storage.FailedLevelIndexesList)}".Trim());
    }

    [Fact]
    public void A_level_that_comes_again_is_fetched_at_once_if_it_is_not_there()
    {
        // Only this bundle is published. Winning at 29 leads back to level 4, so the loader has to
        // fetch bundle 0 without being asked by the test.
        m_host.Publish("0", levels: 10);
        m_host.Pointer = 29;
        m_host.Storage.Data.FailedLevelIndexesList.Add(4);
        m_host.Game.Run(async () =>
        {
            await Publish(30);
            CreatePointers().IncreaseLevelPointer();
            await Wait.Seconds(1);
        });
        Assert.Equal("0_4", m_host.Loader.GetLevelData()?.GetLevelId());
    }

    [Fact]
    public void The_campaign_is_not_over_because_a_request_failed()
    {
        m_host.Game.Run(async () =>
        {
            // Until a count has arrived the chain counts as ended.
            Assert.True(m_counts.IsLevelsChainEnded);
            await Publish(30);
            m_host.Pointer = 19;
            // Of 30 levels, place 19 still has a bundle after its own, while place 20 already lies
            // in the last one.
            Assert.Equal((30, false, true), (m_counts.GetMaxLevelsCount(), m_counts.IsLevelsChainEnded, m_counts.IsNextBundleExists));
            m_host.Pointer = 20;
            Assert.False(m_counts.IsNextBundleExists);
        });
        Assert.Single(m_host.Asked);
    }

    [Fact]
    public void The_progress_is_stored_so_for_ever()
    {
        // The expected bytes are spelled out in full, so a change to the order, type or number of
        // the stored members fails here before it makes existing progress unreadable.
        var storage = new EndlessStorage { LevelsData = { AttemptsCount = 3, IncreasePointerRequiredLevelId = "ab", FailedLevelIndexesList = { 4, 9 } } };
        storage.CurrentLevelIndex.Value = 57;
        // The record in its storage; its sizes; then its eleven members.
        Assert.Equal("0143" + "0B04040401010A0505050C04" + "FFFFFFFF" + "03000000" + "00000000" + "00" + "00" + "FDFFFFFF020000006162"
            + "0139000000" + "01FFFFFFFF" + "0100000000" + "020000000400000009000000" + "00000000", Convert.ToHexString(BinaryRecords.Write(storage)));

        // An older record that ends before the pointer.
        var old = BinaryRecords.Read<EndlessStorage>(Convert.FromHexString(
            "011F" + "0704040401010405" + "FFFFFFFF" + "03000000" + "00000000" + "00" + "00" + "00000000" + "0139000000"));
        // A pointer that the shorter record lacks reads as -1, not 0, which would be a real place.
        // The index 57 survives and gives level number 58.
        Assert.Equal((57, -1, 58, 3), (old.CurrentLevelIndex.Value, old.CurrentLevelPointer.Value, old.CurrentLevelNumber, old.AttemptsCount));
    }

    [Theory]
    [InlineData(EndlessLevelsRemoteConfig.SaveFormat.Json, "[")]
    [InlineData(EndlessLevelsRemoteConfig.SaveFormat.CompressJson, "H4sI")]
    public void Designers_hand_levels_on_as_a_text(EndlessLevelsRemoteConfig.SaveFormat format, string beginning)
    {
        var sent = new EndlessLevelsRemoteConfig
        {
            CurrentSaveFormat = format, Levels = [new() { LevelVariant = new() { Id = "first", LevelTextOriginal = "ab", LevelTextEncrypted = "a#" } }],
        };
        sent.ConvertConfigAssetToJson();
        Assert.StartsWith(beginning, sent.m_parseString);
        // The receiver gets the text but not the format it was written in, so both kinds of text
        // have to be read under the same default setting.
        var received = new EndlessLevelsRemoteConfig { m_parseString = sent.m_parseString, m_defaultLevels = sent.m_parseString };
        received.ConvertJsonToConfigAsset();
        Assert.Equal("first", Assert.Single(received.Levels).GetLevelId());
        Assert.Contains("\"first\"", received.LevelsList);
    }
}
