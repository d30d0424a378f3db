/*
 * Pins down who may hold an owned state object: one owner at a time, at one place, together with
 * all it owns in turn. Most tests end with a probe that gives a part to a fresh owner. A refusal
 * shows that the part is still held, while a bare assignment or Add that does not throw shows that
 * it is free. Refused runs the change and returns the message, which tells a second owner from a
 * second place or a cycle.
 */
using Zarnock.Engine.Scenes;

namespace Halvane.Tests.State;

public sealed partial class StateOwnershipTests
{
    sealed partial class Keeper : Component
    {
        [StateProperty(Owned = true)] Part? part;
        [StateProperty(nameof(Mend), Owned = true)] Part? mended;

        public Part? Instead { get; set; }

        /// <summary>Puts another object in place once: by setting the member again, or directly.</summary>
        void Mend(Part? previous, ref Part? current)
        {
            if (Instead is not { } other) return;
            // Cleared before Mended is set below, because that setter calls Mend again and the
            // nested call has to return at once.
            Instead = null;
            if (other.Size == 0) Mended = other;
            else current = other;
        }
    }

    readonly Sample sample = new();

    /// <summary>
    /// Assert.Throws wants exactly this type, so the ArgumentException for a duplicate within one
    /// list has to be asserted separately.
    /// </summary>
    static string Refused(Action change) => Assert.Throws<InvalidOperationException>(change).Message;

    [Fact]
    public void An_object_has_one_owner_and_one_place()
    {
        var part = new Part();
        sample.Part = part;

        // A second place under the same owner and a second owner are different refusals with
        // different messages.
        Assert.Equal($"Serialized node '{typeof(Part)}' appears more than once in the owned graph of '{typeof(Sample)}'.", Refused(() => sample.Replaced = part));
        Assert.Equal($"'{typeof(Part)}' already belongs to '{typeof(Sample)}'.", Refused(() => new Sample().Parts.Add(part)));
        Assert.Null(sample.Replaced);

        sample.Part = null;
        new Sample().Parts.Add(part);
    }

    [Fact]
    public void What_an_object_owns_comes_along()
    {
        var (outer, inner, deepest) = (new Part(), new Part(), new Part());
        outer.Inner = inner;
        inner.Inner = deepest;

        Assert.Contains("contains a cycle", Refused(() => deepest.Inner = outer));

        sample.Part = outer;
        // The sample swaps outer for a part of outer. This is accepted, and inner stays with the
        // sample, although outer still refers to it.
        sample.Part = inner;
        Assert.Contains("already belongs", Refused(() => new Part().Inner = inner));
        Assert.Contains("already belongs", Refused(() => new Sample().Part = deepest));
        // While outer refers to inner, it contains a part that the sample holds. Emptied, it can
        // go to a new owner.
        outer.Inner = null;
        new Sample().Part = outer;
    }

    [Fact]
    public void An_owned_list_moves_ownership_with_its_items()
    {
        var parts = new[] { new Part(), new Part(), new Part() };
        sample.Spares.ReplaceAll(parts);
        // The parts 0 1 2 become 2 0 1, so RemoveAt(2) drops part 1. That one is free, and part 0
        // is still held.
        sample.Spares.Move(2, 0);
        sample.Spares.RemoveAt(2);

        new Sample().Part = parts[1];
        Assert.Contains("already belongs", Refused(() => new Sample().Part = parts[0]));
        Assert.Equal(
            "Owned state collection 'spares' cannot contain the same instance more than once.",
            Assert.Throws<ArgumentException>(() => sample.Spares.Add(parts[0])).Message);
    }

    [Theory, InlineData(0), InlineData(1)]
    public void Ownership_follows_what_the_owner_puts_in_place_itself(int direct)
    {
        // Size picks the branch in Mend: 0 sets the member again, 1 writes through the ref
        // parameter. Either way kept must end up owned and given be free.
        var (given, kept) = (new Part(), new Part { Size = direct });
        var keeper = new Keeper { Instead = kept };

        keeper.Mended = given;

        Assert.Same(kept, keeper.Mended);
        new Keeper().Part = given;
        Assert.Contains("already belongs", Refused(() => new Keeper().Part = kept));
    }

    [Fact]
    public void After_a_refused_edit_everything_is_owned_as_before()
    {
        var (parent, child) = (new Part(), new Part());
        parent.Inner = child;
        sample.Spares.Add(parent);
        sample.Failures = 1;

        // The child would move from its parent into the list while the parent leaves it. Undoing
        // this has to give the child back to the parent and the parent back to the sample.
        Assert.Equal("failure 1", Refused(() => sample.ReplaceSpares([new(), child])));

        Assert.Same(parent, Assert.Single(sample.Spares));
        Assert.Contains("already belongs", Refused(() => new Sample().Part = parent));
        Assert.Contains("already belongs", Refused(() => new Sample().Part = child));
    }

    [Fact]
    public void Who_lets_go_of_a_part_of_others_leaves_them_what_they_own()
    {
        var (dropped, part, own) = (new Part(), new Part(), new Part());
        dropped.Inner = part;
        part.Inner = own;
        sample.Part = dropped;
        sample.Part = part;

        // By now part belongs to the sample, so dropped may only forget its reference. Releasing
        // what lies below part would free own, which the sample still holds through part.
        dropped.Inner = null;

        Assert.Contains("already belongs", Refused(() => new Sample().Part = own));
    }

    [Fact]
    public void Parts_of_a_destroyed_owner_are_free()
    {
        var (keeper, part) = (new Keeper(), new Part());
        keeper.Part = part;
        keeper.DestroyNow();

        new Keeper().Part = part;
    }

    [Fact]
    public void Loaded_state_is_checked_claimed_and_listened_to()
    {
        sample.Load();
        sample.Parts.Add(new Part());

        // The single entry shows both that the loaded list is listened to and that loading itself
        // is not announced.
        Assert.Equal([StateListMutationKind.Add], sample.Heard);
    }

    [Fact]
    public void Whole_and_parts_can_be_loaded_in_any_order()
    {
        foreach (var isPartFirst in (bool[])[true, false])
        {
            var (whole, part) = (new Bag(), new Bag());
            (whole.Bags, whole.First) = ([part], new());
            // In the second order the whole is captured again after its part. Repeating it must
            // not look like a second owner claiming the same objects.
            IStateObject[] loaded = isPartFirst ? [part, whole] : [whole, part, whole];
            foreach (var each in loaded) each.StateTable.CaptureAfterDeserialize(each);
            Assert.Contains("already belongs", Refused(() => new Bag().Inside.Add(part)));
        }
        Bag twice = new(), one = new();
        twice.Bags = [one, one];
        // A duplicate inside one list is an ArgumentException; one object in both the list and
        // First, as below, is an InvalidOperationException.
        Assert.Equal("Owned state collection 'Bags' cannot contain the same instance more than once.", Assert.Throws<ArgumentException>(twice.Load).Message);
        (twice.Bags, twice.First) = ([one], one);
        Assert.Contains("more than once", Refused(twice.Load));
    }

    /// <summary>A loader fills its fields.</summary>
    sealed partial class Bag
    {
        /// <summary>
        /// Written directly, these fields bypass the setters, so nothing is claimed until Load
        /// captures them. Name sets the property, Inside, while messages still use the field's
        /// name.
        /// </summary>
        [StateList(Owned = true, Name = "Inside")] public List<Bag>? Bags;
        [StateField(Owned = true)] public Bag? First;

        public void Load() => CaptureStateAfterDeserialize();
    }
}
