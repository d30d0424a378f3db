/*
 * Checks the catalogs that own their entries: NamedCatalogAsset, which binds them while enabled,
 * and InlineNamedCatalog, which lives inside another object. Lookups ignore case and give the last
 * entry of a name, and those answers have to stay right through edits, renames, restored snapshots
 * and copies used on another thread. Most tests subscribe the Listener, make changes and compare
 * its lines, whose format is set in Listener.OnChanged.
 */
using System.Text;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Loop;

namespace Halvane.Tests.Catalogs;

public sealed class NamedCatalogTests : IDisposable
{
    readonly GameHost m_host = new();
    readonly Listener m_listener = new();
    readonly BadgeAsset m_asset = new();

    /// <summary>
    /// The host runs before the asset is enabled, and tests that need an unbound asset disable it
    /// themselves.
    /// </summary>
    public NamedCatalogTests()
    {
        m_host.Start(HalvaneStart.Hooks);
        m_asset.Enable();
    }

    public void Dispose() => m_host.Dispose();

    [Fact]
    public void Names_lead_to_the_last_entry_that_bears_them()
    {
        Badge first = new("Star"), second = new("star"), nameless = new(null), empty = new("");
        // The null element still takes a place in the list and in Count, but enumeration skips it.
        // A null name and an empty one are the same key, and the later entry wins it.
        m_asset.Entries.ReplaceAll([first, null!, second, nameless, empty]);

        Assert.True(m_asset.TryGet("STAR", out var found));
        Assert.Same(second, found);
        Assert.True(m_asset.TryGet(null, out found));
        Assert.Same(empty, found);
        // A name keeps the spelling of its first bearer, "Star", though the lookup leads to the
        // second entry.
        Assert.Equal(["Star", ""], m_asset.Names);
        Assert.Equal([first, second, nameless, empty], m_asset.Enumerate());
        Assert.Equal(5, m_asset.Count);
        Assert.Equal(typeof(string), PropertyPath.Resolve(m_asset, "name")?.ValueType);
    }

    [Fact]
    public void Announces_edits_of_the_list_and_changes_inside_entries()
    {
        Badge a = new("a"), b = new("b");
        m_asset.Changed += m_listener.OnChanged;
        m_asset.Entries.Add(a);
        m_asset.Entries.Insert(0, b);
        // Order decides which of two equal names wins, so a move is marked as affecting lookups
        // too.
        m_asset.Entries.Move(0, 1);
        // A new size leaves the lookups alone and gets no mark. Going from "a" to "A" gets one,
        // even though lookups ignore case.
        a.Size = 3;
        a.Name = "A";
        Assert.True(m_asset.TryGet("A", out _));
        m_asset.Entries.Replace(0, new Badge("c"));
        m_asset.Entries.RemoveAt(0);
        m_asset.Entries.Clear();
        // The badge left the list when it was replaced, so this change must not be heard.
        a.Size = 4;
        Assert.Equal(
        [
            "Add ->a 0 -1 !", "Insert ->b 0 -1 !", "Move ->b 0 1 !", "Value a>a -1 -1", "Value a>A -1 -1 !",
            "Replace A>c 0 -1 !", "Remove c>- 0 -1 !", "Clear ->- -1 -1 !",
        ], m_listener.Heard);
    }

    [Fact]
    public void Names_lead_where_they_did_when_a_snapshot_was_put_back()
    {
        InlineBadges inline = new();
        BadgesOfAsset ofAsset = new() { Asset = m_asset };
        // The same steps run over three kinds of catalog. The third is changed by swapping its
        // asset, the other two by renaming and adding entries.
        foreach (var (catalog, entries) in ((INamedCatalog<Badge>, StateList<Badge>)[])[(m_asset, m_asset.Entries), (inline, inline.Entries), (ofAsset, m_asset.Entries)])
        {
            var badge = new Badge("a");
            entries.ReplaceAll([badge]);
            catalog.Changed += m_listener.OnChanged;
            var before = new StateObjectSnapshot((IStateObject)catalog);
            if (catalog == ofAsset)
            {
                ofAsset.Asset = null;
            }
            else
            {
                badge.Name = "c";
                entries.Add(new Badge("b"));
            }
            // Asking between the change and the restore matters: a name lookup kept from this
            // moment would give wrong answers once the old state is back.
            Assert.False(catalog.TryGet("a", out _));
            m_listener.Heard.Clear();
            before.Restore();
            Assert.Equal((true, false), (catalog.TryGet("a", out _), catalog.TryGet("b", out _)));

            // Proves that the restored badge is still being listened to, with its name back at
            // "a": the rename arrives as a>c, after a single Reset for the whole restore.
            badge.Name = "c";
            Assert.True(catalog.TryGet("c", out _));
            Assert.Equal(["Reset ->- -1 -1 !", "Value a>c -1 -1 !"], m_listener.Heard);
            // The third round works on m_asset again, and a listener left there would hear each
            // change twice.
            catalog.Changed -= m_listener.OnChanged;
        }
    }

    [Fact]
    public void Listens_to_each_entry_once_while_it_is_enabled()
    {
        var badge = new Badge("a");
        m_asset.Entries.Add(badge);
        // Two places in the list, one subscription: a second one would announce each change of the
        // badge twice.
        m_asset.Entries.Add(badge);
        Assert.Equal(1, badge.Observers);
        m_asset.Disable();
        Assert.Equal(0, badge.Observers);
        m_asset.Enable();
        m_asset.Entries.Clear();
        Assert.Equal(0, badge.Observers);
    }

    [Fact]
    public void A_refused_or_failed_edit_leaves_the_list_as_it_was()
    {
        m_asset.Entries.Add(new("a"));
        m_asset.Changed += m_listener.OnChanged;
        // The entry is already in the list when the listener throws, so the edit is undone, which
        // is announced as a Remove, and the exception reaches the caller.
        m_listener.ThrowsOn = text => text.StartsWith("Insert");
        Assert.Throws<FormatException>(() => m_asset.Entries.Insert(0, new("b")));
        Assert.Equal(["Insert ->b 0 -1 !", "Remove b>- 0 -1 !"], m_listener.Heard);

        // Here the refusal comes from ValidateEntriesMutation, before anything changes. Disabling
        // and enabling still work while locked, since they do not edit the list.
        m_asset.IsLocked = true;
        Assert.Throws<InvalidOperationException>(() => m_asset.Entries.Clear());
        m_asset.Disable();
        m_asset.Enable();
        Assert.Equal(["a"], m_asset.Names);
    }

    [Fact]
    public void Is_read_from_a_settings_file()
    {
        var asset = SettingsReader.Read<BadgeAsset>(Encoding.UTF8.GetBytes("""{ "entries": [{ "name": "a", "size": 3 }] }"""), "badges.json");
        // The reader fills the list of an asset that is not enabled yet; Enable then has to bind
        // the entries it finds, hence 1 observer.
        asset.Enable();
        Assert.True(asset.TryGet("a", out var badge));
        Assert.Equal((3, 1), (badge.Size, badge.Observers));
    }

    [Fact]
    public void An_inline_catalog_tells_its_owner_too()
    {
        var catalog = new InlineBadges();
        catalog.Changed += m_listener.OnChanged;
        ((IStateChangeSource)catalog).Changed += m_listener.OnStateChanged;
        var badge = new Badge("x");
        catalog.Entries.Add(badge);
        // The owner's event passes on the entry's own change with the badge as its source, not the
        // catalog.
        badge.Size = 5;
        Assert.Equal(["Add ->x 0 -1 !", "InlineBadges Add 0", "Value x>x -1 -1", "Badge Value -1"], m_listener.Heard);

        catalog.Entries.Add(new("X", 1));
        // Remove takes the first entry of that name, the one of size 5, while a lookup prefers the
        // last. The name therefore still resolves afterwards, to the entry of size 1.
        Assert.True(catalog.Remove("x"));
        Assert.True(catalog.TryGet("x", out var left));
        Assert.Equal(1, left.Size);
        Assert.False(catalog.Remove(""));
    }

    [Fact]
    public void An_inline_catalog_answers_any_thread_and_binds_on_the_main_one()
    {
        var catalog = new InlineBadges();
        var badge = new Badge("x");
        catalog.Entries.Add(badge);
        // The copy has entries of its own: its badge goes to size 2 below and the source's stays
        // at 0.
        var copy = (InlineBadges)((IStateCopyable)catalog).CreateStateCopy(new());
        var thread = new Thread(() => m_listener.Heard.Add($"{copy.TryGet("x", out _)}"));
        thread.Start();
        // Join makes the thread's line in Heard visible here before the main thread adds its own.
        thread.Join();
        m_host.Step();
        copy.Changed += m_listener.OnChanged;
        copy.Entries[0].Size = 2;
        Assert.Equal(["True", "Value x>x -1 -1"], m_listener.Heard);
        Assert.Equal(0, badge.Size);
    }

    [Fact]
    public void A_thread_that_asks_during_a_change_leaves_no_old_names_behind()
    {
        var source = new InlineBadges();
        // Twenty entries give the asking thread names to go through while the main thread
        // subscribes and renames.
        for (var i = 0; i < 20; i++) source.Entries.Add(new($"{i}"));
        using var both = new Barrier(2);
        for (var round = 0; round < 200; round++)
        {
            // A fresh copy for each round, so that the first lookup and the first subscription
            // meet anew each time.
            var catalog = StateCopy.Copy(source);
            // The answer is ignored, because "0" may or may not be found depending on who is
            // first. What counts is that no lookup built from the old names survives the rename.
            var asking = new Thread(() => Together(() => catalog.TryGet("0", out _)));
            asking.Start();
            Together(() =>
            {
                catalog.Changed += m_listener.OnChanged;
                catalog.Entries[0].Name = "a";
            });
            asking.Join();
            Assert.True(catalog.TryGet("a", out var badge));
            // A second rename, now without a rival, shows that the entry was bound in spite of the
            // race.
            badge.Name = "b";
            Assert.True(catalog.TryGet("b", out _));
        }

        // The barrier holds both threads until the other arrives, so their work starts as close
        // together as possible.
        void Together(Action ask)
        {
            both.SignalAndWait();
            ask();
        }
    }
}
