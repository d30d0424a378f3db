/*
 * Checks that a modifier graph kept in a preset is copied for the text that refers to it, and that
 * the copy keeps up with edits. The constructor builds one graph, root with ink inside, enables
 * the preset and points reference at it. Tests then edit the authored parts and look at the copied
 * ones through Copy and CopiedInk, or listen to the preset's own change event.
 */
namespace Halvane.Tests.Modifiers;

/// <summary>An authored graph in a preset, and the copies that texts work with.</summary>
public sealed class ModifierGraphTests
{
    readonly TestText text = new();
    readonly Ink ink = new();
    readonly CompositeModifier root = new();
    readonly ModifierGraphPreset preset = new() { Name = "glow" };
    readonly ModifierGraphModifier reference = new();

    public ModifierGraphTests()
    {
        // A context must be current on this thread before Capture runs, and xUnit builds the class
        // anew for each test, so this is repeated every time.
        SynchronizationContext.SetSynchronizationContext(new());
        MainThread.Capture();
        root.Modifiers.Add(ink);
        preset.Root = root;
        preset.Enable();
        reference.Preset = preset;
    }

    /// <summary>
    /// Looked up on each use, since a new root in the preset replaces the copy; a test that needs
    /// the old one keeps it in a local.
    /// </summary>
    BaseModifier Copy => reference.Children![0]!;
    Ink CopiedInk => (Ink)CompositeModifier.FindLeaf(Copy, typeof(Ink))!;

    [Fact]
    public void The_copy_follows_the_preset()
    {
        reference.SetOwner(text, null);
        reference.Prepare();
        var copy = CopiedInk;
        Assert.NotSame(ink, copy);
        Assert.Equal(ink.NodeId, copy.NodeId);

        // Drops the flags left by attaching and preparing, so that the next check sees the edit
        // alone.
        text.TakeDirty();
        ink.Align = 5;
        Assert.Equal(5, copy.Align);
        Assert.Equal(GlyphoraDirty.Layout, text.TakeDirty());

        root.Modifiers.Add(new Stroke());
        // A structural edit keeps the copies of parts that stay and only adds the new one, already
        // prepared. Replacing the root, further down, does end the old copy.
        Assert.Same(copy, CopiedInk);
        Assert.True(CompositeModifier.FindLeaf(Copy, typeof(Stroke))!.IsInitialized);
        Assert.Equal(GlyphoraDirty.Text, text.TakeDirty());

        preset.Root = new Stroke { Align = 2 };
        Assert.Equal(2, ((Stroke)Copy).Align);
        Assert.True(Copy.IsInitialized);
        Assert.Equal(["enable", "disable", "destroy", "released"], copy.Calls);
        Assert.Equal(GlyphoraDirty.Text, text.TakeDirty());
    }

    [Fact]
    public void A_copy_left_behind_catches_up_when_its_text_returns()
    {
        reference.SetOwner(text, null);
        var copy = CopiedInk;
        // Without a text the copy stops following, so Align stays 0. On return the same instance
        // is brought up to date rather than made again.
        reference.SetOwner(null, null);
        ink.Align = 5;
        Assert.Equal(0, copy.Align);
        reference.SetOwner(text, null);
        Assert.Same(copy, CopiedInk);
        Assert.Equal(5, copy.Align);
    }

    [Fact]
    public void A_copy_left_behind_finds_a_part_that_went_into_a_group()
    {
        var group = new CompositeModifier();
        root.Modifiers.ReplaceAll([group, ink, new Stroke()]);
        reference.SetOwner(text, null);
        reference.SetOwner(null, null);
        // The part changes its depth while nobody follows, so the returning copy has to match it
        // across levels, not just within one list. Equal signatures show the same nesting.
        root.Modifiers.Remove(ink);
        group.Modifiers.Add(ink);
        reference.SetOwner(text, null);
        Assert.Equal(root.Signature, Copy.Signature);
    }

    [Fact]
    public void The_copy_lives_and_applies_with_the_modifier()
    {
        reference.SetOwner(text, null);
        reference.Prepare();
        // The reference passes the string to the copied root unchanged; that root has a single
        // part, which takes "a" and leaves "b" unused.
        TestText.Apply(reference, "a;b", 7);
        Assert.Equal(["enable", "before", "apply a"], CopiedInk.Calls);
        Assert.Equal(7, Copy.CurrentApplyCycle);
        Assert.Equal($"preset({root.Signature})", reference.Signature);
        Assert.True(reference.SignatureMatches(new ModifierGraphModifier { Preset = preset }));

        var copy = CopiedInk;
        reference.Destroy();
        reference.SetOwner(null, null);
        Assert.Equal(["disable", "destroy", "released"], copy.Calls[^3..]);
    }

    [Fact]
    public void A_reference_without_a_usable_preset_takes_no_text()
    {
        var empty = new ModifierGraphModifier();
        Assert.Equal("preset(missing)", empty.Signature);
        Assert.Equal("ModifierGraphModifier requires a preset.", Assert.Throws<InvalidOperationException>(() => empty.SetOwner(text, null)).Message);
        // The owner must stay null after a refusal, or the modifier would count as attached with
        // no graph to apply.
        Assert.Null(empty.Owner);

        preset.Root = null;
        Assert.Equal(
            "root: Modifier graph preset 'glow' requires a root modifier.",
            Assert.Throws<InvalidOperationException>(() => reference.SetOwner(text, null)).Message);
        Assert.Null(reference.Owner);
    }

    [Fact]
    public void A_preset_tells_of_each_change_once()
    {
        var heard = new List<string>();
        preset.NodeChanged += (ModifierGraphPreset _, in ModifierGraphPresetChange change) => heard.Add($"{change.Modifier?.GetType().Name} {change.Flags}");
        var version = preset.Version;
        ink.Nib = Nib.Dashed;
        preset.Root = root;
        preset.Root = null;
        ink.Nib = Nib.Solid;
        // Setting the same root again is no change, and ink is no longer listened to once the root
        // is gone. The second entry starts with a space because a root change names no modifier.
        // Two events, so two versions.
        Assert.Equal(["Ink Mesh", " Text"], heard);
        Assert.Equal(version + 2, preset.Version);

        var second = new ModifierGraphPreset { Root = root };
        preset.Disable();
        Assert.Null(root.ChangeSink);
        // The root was free when the second preset took it, so the first can no longer claim it,
        // and the failed attempt leaves it where it is.
        Assert.Throws<InvalidOperationException>(() => preset.Root = root);
        Assert.Same(root, second.Root);
    }
}
