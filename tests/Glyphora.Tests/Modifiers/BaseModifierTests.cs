/*
 * Checks the life of a modifier: its owner, preparation, passes, dirty flags, identity and shared
 * buffers. Ink writes each hook it receives into Calls, and the tests compare that list with the
 * expected order. TestText stands as the owner, runs passes through Apply and hands over collected
 * dirty flags through TakeDirty. Failing and Marks add a modifier that throws and one that shares
 * a pooled array.
 */
namespace Halvane.Tests.Modifiers;

public sealed class BaseModifierTests
{
    readonly TestText text = new();
    readonly Ink ink = new();

    [Fact]
    public void A_modifier_is_prepared_once_and_destroyed_once()
    {
        // The refused Prepare must not reach OnEnable, or the list below would start with a second
        // "enable".
        Assert.Equal(
            $"{typeof(Ink).FullName} cannot be prepared without a Glyphora owner.", Assert.Throws<InvalidOperationException>(ink.Prepare).Message);
        ink.SetOwner(text, null);
        ink.Prepare();
        ink.Prepare();
        ink.Disable();
        ink.Prepare();
        ink.Destroy();
        ink.Destroy();
        ink.Prepare();
        ink.Disable();
        // Already disabled, so only "destroy" is added here; the Destroy of an enabled modifier
        // above adds "disable" first.
        ink.Destroy();
        ink.SetOwner(null, null);
        Assert.Equal("enable disable enable disable destroy enable disable destroy released", string.Join(' ', ink.Calls));
    }

    [Fact]
    public void A_pass_begins_once_whatever_the_number_of_ranges()
    {
        var inner = new Ink();
        var composite = new CompositeModifier();
        composite.Modifiers.Add(ink);
        composite.Modifiers.Add(inner);
        composite.SetOwner(text, null);
        // The number is the pass. BeforeApply runs again only when it changes, so "c" in pass 1
        // adds no second "before". The inner part has no group in "c" and gets an empty value.
        TestText.Apply(composite, "a;b", 1);
        TestText.Apply(composite, "c", 1);
        TestText.Apply(composite, "d", 2);
        Assert.Equal(["before", "apply a", "apply c", "before", "apply d"], ink.Calls);
        Assert.Equal(["before", "apply b", "apply ", "before", "apply "], inner.Calls);

        // Setting the same owner again keeps the pass at 2. A new owner resets it to 0, so a pass
        // number left from the old text cannot hide a new one's start.
        composite.SetOwner(text, null);
        Assert.Equal(2, ink.CurrentApplyCycle);
        composite.SetOwner(new TestText(), null);
        Assert.Equal(0, ink.CurrentApplyCycle);
    }

    [Fact]
    public void A_failure_while_preparing_leaves_nothing_prepared()
    {
        var failing = new Failing();
        failing.SetOwner(text, null);
        // OnDisable throws during the cleanup too, yet the first failure is the one that comes
        // out, and the cleanup still goes on to OnDestroy.
        Assert.Equal("enable", Assert.Throws<InvalidOperationException>(failing.Prepare).Message);
        Assert.False(failing.IsInitialized);
        Assert.Equal(["enable", "disable", "destroy"], failing.Calls);
    }

    [Fact]
    public void A_change_redoes_no_more_of_the_text_than_it_must()
    {
        ink.Width = UnitValue.Em(1);
        ink.SetOwner(text, null);
        // Width was set before there was an owner, so there was no text to mark. TakeDirty also
        // clears the flags, which lets every later check see only its own change.
        Assert.Equal(GlyphoraDirty.None, text.TakeDirty());
        ink.Width = UnitValue.Em(2);
        Assert.Equal(GlyphoraDirty.Mesh, text.TakeDirty());
        ink.Align = 1;
        Assert.Equal(GlyphoraDirty.Layout, text.TakeDirty());
        ink.Align = 1;
        Assert.Equal(GlyphoraDirty.None, text.TakeDirty());

        text.DestroyNow();
        ink.Align = 2;
        Assert.Equal(GlyphoraDirty.None, text.TakeDirty());
    }

    [Fact]
    public void A_copy_stands_for_the_same_modifier()
    {
        ink.Nib = Nib.Wavy;
        var copy = StateCopy.Copy(ink);
        Assert.Equal(Nib.Wavy, copy.Nib);
        Assert.True(copy.SameStateIdentity(ink));
        Assert.Equal(new ModifierKey<Ink>(ink), new ModifierKey<Ink>(copy));
        Assert.False(new Ink().SameStateIdentity(ink));
    }

    [Fact]
    public void Modifiers_with_one_key_share_an_array_and_a_channel()
    {
        // The shared array follows the codepoint count, so it has to be set before the modifiers
        // are prepared.
        text.Buffers!.codepoints.SetCount(3);
        var (first, second) = (new Marks(), new Marks());
        foreach (var marks in new[] { first, second })
        {
            marks.SetOwner(text, null);
            marks.Prepare();
        }
        Assert.Same(first.ChannelIdentity, second.ChannelIdentity);
        TestText.Apply(first);
        Assert.Equal([1, 0, 0], second.Values);

        // The array and its channel live until the last user is destroyed. Destroying the first
        // neither clears the values nor deactivates the channel, because the second is still
        // enabled.
        first.Destroy();
        Assert.Null(first.ChannelIdentity);
        Assert.Equal([1, 0, 0], second.Values);
        second.Disable();
        second.Prepare();
        second.Destroy();
        Assert.Null(text.Buffers.GetAttributeData<PooledArrayAttribute<byte>>("marks"));
        Assert.Equal(["activate", "provider", "deactivate", "activate", "deactivate", "release"], Marks.Channel.Calls);
    }

    sealed class Failing : Ink
    {
        protected override void OnEnable() => Fail(base.OnEnable);
        protected override void OnDisable() => Fail(base.OnDisable);

        /// <summary>
        /// The base hook logs first, so Calls[^1] names the step that threw.
        /// </summary>
        void Fail(Action first)
        {
            first();
            throw new InvalidOperationException(Calls[^1]);
        }
    }

    sealed class Marks : PooledAttributeModifier<byte>
    {
        public sealed class Channel : AttributeChannel
        {
            /// <summary>
            /// Static, so it gathers calls from all channels of this type; another test that
            /// prepares Marks would add to the list compared above.
            /// </summary>
            public static List<string> Calls { get; } = [];
            protected override void OnActivate() => Calls.Add("activate");
            protected override void OnDeactivate() => Calls.Add("deactivate");
            protected override void OnProviderChanged() => Calls.Add("provider");
            protected override void OnRelease() => Calls.Add("release");
        }

        protected override string AttributeKey => "marks";
        private protected override AttributeChannel CreateChannel() => new Channel();
        /// <summary>
        /// Reads just three values, because a pooled array can be longer than the count asked for.
        /// </summary>
        public byte[] Values => [.. attribute!.buffer.data.AsSpan(0, 3)];
        protected override void OnApply(in RangeApplyContext context) => attribute!.FillRange(context.Segment.Range, 1);
    }
}
