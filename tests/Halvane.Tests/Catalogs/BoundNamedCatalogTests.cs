/*
 * Checks AssetNamedCatalog, which answers from whichever asset it is given and relays that asset's
 * announcements, and CatalogSnapshot, which keeps a copy of a catalog's entries by name. The
 * catalog tests subscribe the shared Listener and compare the lines it wrote. Letting go of an
 * asset is deferred to the next frame, so the host is started for each test and m_host.Step moves
 * time on.
 */
using Zarnock.Engine;
using Zarnock.Engine.Loop;

namespace Halvane.Tests.Catalogs;

public sealed class BoundNamedCatalogTests : IDisposable
{
    readonly GameHost m_host = new();
    readonly Listener m_listener = new();
    readonly BadgeAsset m_a = new(), m_b = new();
    readonly BadgesOfAsset m_catalog = new();

    public BoundNamedCatalogTests() => m_host.Start(HalvaneStart.Hooks);

    public void Dispose() => m_host.Dispose();

    [Fact]
    public void Serves_whatever_asset_it_has()
    {
        Assert.False(m_catalog.TryGet("a", out _));
        Assert.Empty(m_catalog.Enumerate());
        m_a.Enable();
        m_a.Entries.Add(new("a"));
        m_catalog.Asset = m_a;
        Assert.True(m_catalog.TryGet("A", out var badge));
        // A destroyed asset counts as no asset, although the property was not reset. The
        // subscription made afterwards must not bind its entries again, so the badge ends with 0
        // observers.
        m_a.DestroyNow();
        Assert.False(m_catalog.TryGet("a", out _));
        m_catalog.Changed += m_listener.OnChanged;
        Assert.Equal(0, badge.Observers);
    }

    [Fact]
    public void Passes_on_what_its_asset_announces_from_one_subscription()
    {
        // Two catalogs share m_a, so its single edit is heard twice, once through each.
        var other = new BadgesOfAsset { Asset = m_a };
        m_catalog.Asset = m_a;
        m_catalog.Changed += m_listener.OnChanged;
        other.Changed += m_listener.OnChanged;
        m_a.Entries.Add(new("a"));
        Assert.Equal(["Add ->a 0 -1 !", "Add ->a 0 -1 !"], m_listener.Heard);

        m_listener.Heard.Clear();
        ((IStateChangeSource)m_catalog).Changed += m_listener.OnStateChanged;
        // The switch is announced as Reset and as a state change; assigning the same asset again
        // is silent. The later Clear of m_a is heard once, through `other`, which shows that
        // m_catalog has let go of m_a.
        m_catalog.Asset = m_b;
        m_catalog.Asset = m_b;
        m_a.Entries.Clear();
        m_b.Entries.Add(new("b"));
        Assert.Equal(["Reset ->- -1 -1 !", "BadgesOfAsset Value -1", "Clear ->- -1 -1 !", "Add ->b 0 -1 !"], m_listener.Heard);
    }

    [Fact]
    public void Lets_go_of_the_asset_a_frame_after_the_last_listener_left()
    {
        m_catalog.Asset = m_a;
        m_catalog.Changed += m_listener.OnChanged;
        // Leaving and coming back within one frame must not look like a departure, so after the
        // step the catalog has noted just "first".
        m_catalog.Changed -= m_listener.OnChanged;
        m_catalog.Changed += m_listener.OnChanged;
        m_host.Step();
        Assert.Equal(["first"], m_catalog.Calls);

        m_catalog.Changed -= m_listener.OnChanged;
        Assert.Equal(["first"], m_catalog.Calls);
        m_host.Step();
        Assert.Equal(["first", "last"], m_catalog.Calls);
    }

    [Fact]
    public void A_listener_that_fails_keeps_the_old_asset()
    {
        m_catalog.Asset = m_a;
        m_catalog.Changed += m_listener.OnChanged;
        // The listener writes a line before it asks this, so it fails on the first announcement
        // and accepts the second, the one made when the old asset is put back.
        m_listener.ThrowsOn = _ => m_listener.Heard.Count == 1;
        Assert.Throws<FormatException>(() => m_catalog.Asset = m_b);
        Assert.Same(m_a, m_catalog.Asset);
        Assert.Equal(2, m_listener.Heard.Count);
    }

    [Fact]
    public void A_snapshot_copies_again_only_after_a_change()
    {
        var snapshot = new CatalogSnapshot<Badge>();
        Func<Badge, string?> nameOf = badge => badge.Name;
        // Prepare returns true when it had to take the contents anew, and the first call does so
        // even without a catalog.
        Assert.True(snapshot.Prepare(null, nameOf));
        m_a.Entries.ReplaceAll([new("Red"), new("red", 2), new(null)]);
        Assert.True(snapshot.Prepare(m_a, nameOf));
        Assert.False(snapshot.Prepare(m_a, nameOf));
        // Names ignore case and the later entry wins, so "red" of size 2 stands in for "Red". The
        // nameless entry is kept and found under the empty name.
        Assert.Equal(["red", null], snapshot.Values.Select(nameOf));
        Assert.True(snapshot.TryGet("RED", out var red) && snapshot.ContainsKey(""));
        Assert.Equal(2, red!.Size);

        // A change inside an entry makes the copy stale just as an edit of the list does.
        red.Size = 3;
        Assert.True(snapshot.Prepare(m_a, nameOf));
        Assert.True(snapshot.Prepare(m_b, nameOf));
        // The snapshot now follows m_b, so an edit of m_a no longer matters. Release makes it
        // forget, and the same catalog is copied again.
        m_a.Entries.Clear();
        Assert.False(snapshot.Prepare(m_b, nameOf));
        snapshot.Release();
        Assert.True(snapshot.Prepare(m_b, nameOf));
    }

    [Fact]
    public void A_snapshot_of_a_catalog_that_failed_to_answer_is_taken_again()
    {
        var snapshot = new CatalogSnapshot<Badge>();
        m_a.Entries.ReplaceAll([new("Red")]);
        var errors = new List<LogEntry>();
        Log.Written += errors.Add;
        // A failing name function does not escape from Prepare. Both calls return true, as no
        // valid copy was kept, but the error is logged once.
        for (var i = 0; i < 2; i++) Assert.True(snapshot.Prepare(m_a, _ => throw new FormatException()));
        Log.Written -= errors.Add;
        Assert.IsType<FormatException>(Assert.Single(errors).Exception);
        Assert.True(snapshot.Prepare(m_a, badge => badge.Name));
        Assert.True(snapshot.ContainsKey("Red"));
    }
}
