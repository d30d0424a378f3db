/*
 * Tests the three ways in which state is carried over: StateCopy.Copy builds a second object
 * graph, TryReplay brings an existing copy up to date with its source, and StateObjectSnapshot
 * puts an object back to an earlier state. Much turns on ownership: an owned part goes along with
 * its owner and cannot be put under a second one, while a plain reference has to lead to the
 * counterpart within the same graph. Most helper classes stand beside the test that needs them;
 * Part and Sample are shared with other tests.
 */
using System.Collections;
using System.Text;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane.Tests.State;

public sealed partial class StateCopyTests
{
    /// <summary>Not a state class: copied field by field.</summary>
    class Note
    {
        public string Text { get; set; } = "";
        public string Author { get; init; } = "";
        public Note? Reply;
        public List<object?> Marks = [];
        public StyledList<int> Numbers = [];
        public TypedList<Note> Replies = [];
        public Tags Tags = [];
        public Node? Place;
        public UiRect? Frame;
        public ITemplate? Kind;
        public Frames Pair;
        /// <summary>
        /// The test sets this to null, so a copy that kept the value of the initialiser would be
        /// noticed.
        /// </summary>
        public Action? Callback = static () => { };
        /// <summary>
        /// A private readonly field must be copied as well, which Secret lets the test see.
        /// </summary>
        readonly int[] secret = [1];
        public int[] Secret => secret;
    }

    sealed class LoudNote : Note;

    /// <summary>
    /// Has both list items and a field of its own, and a copy must carry the two.
    /// </summary>
    sealed class Tags : List<Note>
    {
        public string Colour = "";
    }

    /// <summary>
    /// An array inside a struct inside a nullable struct: the copy has to go through both layers to
    /// reach it.
    /// </summary>
    struct Frames
    {
        public Margin? Inner;
    }

    struct Margin
    {
        public int[] Widths;
    }

    sealed class NodeTemplate(Node node) : ITemplate
    {
        public Type ComponentType => typeof(Component);
        public Component Create() => node.GetComponent<Component>()!;
    }

    /// <summary>
    /// Adds a plain property without any attribute to a state class; Label must still come along in
    /// a copy.
    /// </summary>
    sealed class BigPart : Part
    {
        public string Label = "";
    }

    [Fact]
    public void A_copy_shares_strings_and_engine_objects_and_keeps_its_shape()
    {
        var node = new Node("place", rect: new());
        var note = new LoudNote { Text = "a", Author = "b", Place = node, Frame = node.Rect, Kind = new NodeTemplate(node), Callback = null, Tags = new() { Colour = "red" } };
        note.Pair.Inner = new() { Widths = [1] };
        // The note leads to itself by four ways, and Marks also contains itself. Without a record
        // of what was already copied, the copy would never end.
        note.Reply = note;
        note.Marks.AddRange([note, note.Marks, 5, null]);
        note.Numbers.Add(3);
        note.Replies.Add(note);
        note.Tags.Add(note);

        // The type argument is the base class, yet the result must be a LoudNote like the object
        // itself.
        var copy = StateCopy.Copy<Note>(note);

        Assert.IsType<LoudNote>(copy);
        Assert.NotSame(note, copy);
        Assert.Same(copy, copy.Reply);
        // Strings, engine objects and the template are passed on by reference and not copied.
        Assert.Equal(("a", "b", node, node.Rect, note.Kind, null), (copy.Text, copy.Author, copy.Place, copy.Frame, copy.Kind, copy.Callback));
        Assert.NotSame(note.Pair.Inner.Value.Widths, copy.Pair.Inner!.Value.Widths);
        Assert.Same(copy, copy.Marks[0]);
        Assert.Same(copy.Marks, copy.Marks[1]);
        Assert.Equal([5, null], copy.Marks[2..]);
        Assert.NotSame(note.Marks, copy.Marks);
        Assert.Equal(3, copy.Numbers.Single());
        Assert.Same(copy, copy.Replies.Single());
        Assert.Equal((copy, "red"), (copy.Tags.Single(), copy.Tags.Colour));
        Assert.NotSame(note.Secret, copy.Secret);
    }

    [Fact]
    public void A_state_object_is_copied_with_what_it_owns_and_quietly()
    {
        var sample = new Sample { Text = "a", Curve = new(1, 2), Part = new BigPart { Label = "big", Size = 3 } };
        sample.Parts.ReplaceAll([new Part { Size = 1 }, new Part { Size = 2 }]);
        sample.Words.Add("w");

        var copy = StateCopy.Copy(sample);

        // Neither the copying nor the changes made to the sample beforehand show up in the copy's
        // record.
        Assert.Empty(copy.Heard);
        Assert.Equal(("a", "big", 3), (copy.Text, ((BigPart)copy.Part!).Label, copy.Part.Size));
        Assert.NotSame(sample.Curve.Keys, copy.Curve.Keys);
        Assert.NotSame(sample.Notes, copy.Notes);
        Assert.Equal([1, 2], copy.Parts.Select(part => part.Size));
        // The copied parts belong to the copy, so another sample is refused.
        Assert.Throws<InvalidOperationException>(() => new Sample().Part = copy.Parts[0]);
        copy.Parts.RemoveAt(0);
        // Only the entry of AnnounceEdit is expected. The handler that the constructor of Sample
        // adds to Changed is not on the copy, or a StateChange would be recorded too.
        Assert.Equal([StateListMutationKind.Remove], copy.Heard);
    }

    [Fact]
    public void A_replay_keeps_what_has_a_counterpart_and_announces_what_differs()
    {
        var sample = new Sample { Text = "a" };
        sample.Parts.ReplaceAll([new Part(), new Part(), new Part()]);
        var copy = StateCopy.Copy(sample);
        Part[] parts = [.. copy.Parts];

        // Nothing differs yet, so the replay succeeds without announcing anything.
        Assert.True(StateCopy.TryReplay(copy, sample));
        Assert.Empty(copy.Heard);

        Assert.NotSame(sample.Notes, copy.Notes);

        sample.Text = "b";
        // From [0, 1, 2] the move makes [2, 0, 1]. Index 1 is then part 0, which gets the size 5,
        // and removing index 2 drops part 1, leaving [2, 0].
        sample.Parts.Move(2, 0);
        sample.Parts[1].Size = 5;
        sample.Parts.RemoveAt(2);
        Assert.True(StateCopy.TryReplay(copy, sample));

        Assert.Equal("b", copy.Text);
        // The copy must reorder the parts it already had and not make new ones, so that references
        // to them held elsewhere stay good.
        Assert.Equal([parts[2], parts[0]], copy.Parts.ToArray());
        Assert.Equal(5, parts[0].Size);
        Assert.Equal(3, copy.Heard.Count);
        // A Part cannot be replayed onto a Sample; the answer is false and not an exception.
        Assert.False(StateCopy.TryReplay<object>(copy, new Part()));
    }

    partial class Labelled
    {
        [StateProperty] object? label;
    }

    [Fact]
    public void A_value_that_is_held_as_an_object_is_copied_as_one()
    {
        Assert.All((object[])[5, DayOfWeek.Friday, new DateTime(2000, 1, 1), (1, "a")], label => Assert.Equal(label, StateCopy.Copy(new Labelled { Label = label }).Label));

        // These cannot change, so the copy may hold the same objects.
        object[] shared = [typeof(int), new Version(1, 2), new Uri("http://a.b")];
        Assert.All(shared, label => Assert.Same(label, StateCopy.Copy(new Labelled { Label = label }).Label));
        Assert.Equal("a", StateCopy.Copy(new Labelled { Label = new StringBuilder("a") }).Label!.ToString());

        // A boxed struct with an array in it is not done with a copy of the box: the array must be
        // a new one.
        var margin = new Margin { Widths = [1] };
        var copy = (Margin)StateCopy.Copy(new Labelled { Label = margin }).Label!;
        Assert.Equal([1], copy.Widths);
        Assert.NotSame(margin.Widths, copy.Widths);
    }

    sealed class Palette : List<int>
    {
        /// <summary>
        /// Creating a copy by this constructor puts an item in already. Adding the source's items
        /// to it would give two, where one is expected.
        /// </summary>
        public Palette() => Add(1);
    }

    sealed class Roll : IEnumerable<int>
    {
        public List<int> Items = [1];

        public IEnumerator<int> GetEnumerator() => Items.GetEnumerator();
        IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
    }

    sealed partial class Closed
    {
        [StatePassive] Action? heard;
        [StatePassive] Dictionary<string, int>? counts;
        [StatePassive] HashSet<int>? seen;
        [StatePassive] public Roll? Roll;
        [StatePassive] public Queue<int>? Line;

        public (Action?, Dictionary<string, int>?, HashSet<int>?) Held { get => (heard, counts, seen); set => (heard, counts, seen) = value; }
    }

    [Fact]
    public void A_list_that_begins_with_items_gets_no_others_and_a_closed_passive_member_is_shared()
    {
        Assert.Single(StateCopy.Copy(new Palette()));
        // A queue gets its copier here, so it is copied; the dictionary, the set and the delegate
        // have none and are shared.
        StateCopy.Register<Queue<int>>(static line => new(line));
        var closed = new Closed { Held = (static () => { }, [], []), Roll = new(), Line = new([1]) };
        var copy = StateCopy.Copy(closed);
        // Dictionary and HashSet compare by reference, so equality here means the very same
        // objects.
        Assert.Equal(closed.Held, copy.Held);
        Assert.False(closed.Roll.Items == copy.Roll!.Items || closed.Line == copy.Line);
    }

    partial class Ring
    {
        [StateProperty] int size;
        [StateProperty] Ring? next;
    }

    [Fact]
    public void A_replay_parts_what_is_shared_no_more_and_ends_in_a_circle()
    {
        // One part is both owned through Part and referred to by Linked, and the copy must again
        // have one object in both places.
        var shared = new Part { Size = 1 };
        var sample = new Sample { Part = shared, Linked = shared };
        var copy = StateCopy.Copy(sample);
        Assert.Same(copy.Part, copy.Linked);
        // Only Part gets a new object. Writing the size 2 into the copy's existing part would
        // change Linked as well, which must keep 1.
        sample.Part = new() { Size = 2 };
        Assert.True(StateCopy.TryReplay(copy, sample));
        Assert.Equal((2, 1), (copy.Part!.Size, copy.Linked!.Size));

        var ring = new Ring();
        // A ring of one: replaying Next leads back to the object being replayed, which must end
        // the walk.
        ring.Next = ring;
        var other = StateCopy.Copy(ring);
        ring.Size = 3;
        Assert.True(StateCopy.TryReplay(other, ring));
        Assert.Equal((3, other), (other.Size, other.Next));
    }

    [Fact]
    public void A_replay_leads_references_to_what_is_owned_elsewhere()
    {
        var sample = new Sample();
        sample.Parts.ReplaceAll([new Part(), new BigPart { Inner = new() }]);
        sample.Linked = sample.Parts[0];
        var copy = StateCopy.Copy(sample);
        Part[] parts = [.. copy.Parts];

        (sample.Linked, sample.Parts[1].Inner) = (sample.Parts[1], new BigPart());
        Assert.True(StateCopy.TryReplay(copy, sample));
        Assert.Equal(parts, copy.Parts.ToArray());
        // The reference moved from the first part to the second, so the copy must now refer to its
        // own second part and not to the sample's.
        Assert.Same(parts[1], copy.Linked);

        var other = new Sample();
        ((IStateCopyable)other).CopyStateFrom(sample, new());
        // The same holds when a fresh object is filled directly through the interface with a new
        // context.
        Assert.Same(other.Parts[1], other.Linked);
    }

    [Fact]
    public void A_replay_of_a_part_leads_to_its_own_whole_and_leaves_the_other_parts_alone()
    {
        Shelf sample = new() { Below = new() { Below = new() } }, other = new() { Below = new() { Below = new() } };
        // Only the innermost shelves are replayed, yet from.Shown refers to the outermost one. Its
        // counterpart is to be found by going up through the owners of to, and other.Below is set
        // first as a wrong value.
        var (from, to) = (sample.Below.Below, other.Below.Below);
        (from.Shown, to.Shown) = (sample, other.Below);
        sample.Parts.Add(new());
        Assert.True(StateCopy.TryReplay(to, from));
        Assert.Same(other, to.Shown);

        // A new part leads there, too; and of another whole there is only a copy.
        from.Below = new() { Shown = sample.Below };
        from.Shown = new();
        Assert.True(StateCopy.TryReplay(to, from));
        // The part added to sample was not asked for, so other.Parts is still empty.
        Assert.Equal((other.Below, 0), (to.Below!.Shown, other.Parts.Count));
        Assert.NotSame(other, to.Shown);

        // What is replayed next with it may be that whole, or belong to nothing.
        var context = new StateCopyContext();
        // One context spans both calls, so the reference from the inner shelf and the later replay
        // of the whole have to agree on their counterparts.
        Assert.True(context.TryReplay(to, from) && context.TryReplay(other, sample));
        Assert.Single(other.Parts);
        (context, var free) = (new(), new Shelf { Shown = other });
        // The shelf named free has no owner. Its Shown keeps the object it held before, although
        // the first call of this context had to do with the same object.
        Assert.True(context.TryReplay(to, from) && context.TryReplay(free, new() { Shown = new() }));
        Assert.Same(other, free.Shown);
    }

    sealed class Pair : IStateCopyable
    {
        public readonly Shelf First = new(), Second = new() { Below = new() };

        object IStateCopyable.CreateStateCopy(StateCopyContext context) => throw new NotSupportedException();

        void IStateCopyable.CopyStateFrom(object source, StateCopyContext context)
        {
            // First is replayed before Second, so a reference from First into Second meets an
            // object whose counterpart is not known yet.
            context.TryReplay(First, ((Pair)source).First);
            context.TryReplay(Second, ((Pair)source).Second);
        }
    }

    [Fact]
    public void References_also_wait_for_what_is_replayed_by_hand()
    {
        Pair sample = new(), other = new();
        // Kept from before the replay: the reference must end at this existing shelf and not at a
        // new copy.
        var below = other.Second.Below;
        sample.First.Shown = sample.Second.Below;
        Assert.True(StateCopy.TryReplay(other, sample));
        Assert.Equal((below, below), (other.First.Shown, other.Second.Below));
    }

    sealed partial class Trio
    {
        [StateList(Owned = true, Validator = nameof(Check))] List<Part>? parts;

        /// <summary>
        /// Refuses a fourth item, so a replay that inserted the new part before taking one out
        /// would throw.
        /// </summary>
        static void Check(in StateListMutation<Part> parts) => ArgumentOutOfRangeException.ThrowIfGreaterThan(parts.Count, 3);
    }

    [Fact]
    public void A_full_list_takes_over_what_came_in_place_of_another_item()
    {
        var sample = new Trio();
        sample.Parts.ReplaceAll([new(), new(), new()]);
        var copy = StateCopy.Copy(sample);
        var first = copy.Parts[0];
        // [a, b, c] becomes [new, a, b]. The copy has to let go of its c and shift a to index 1,
        // where the same object as before is expected.
        sample.Parts.ReplaceAll([new() { Size = 5 }, sample.Parts[0], sample.Parts[1]]);
        Assert.True(StateCopy.TryReplay(copy, sample));
        Assert.Equal((5, first), (copy.Parts[0].Size, copy.Parts[1]));
    }

    [Fact]
    public void What_another_has_taken_over_is_copied_as_its_own()
    {
        Part first = new() { Inner = new() { Size = 1 } }, group = new();
        var sample = new Sample { Part = first, Linked = first };
        // Part now holds the inner part, whose owner changes from first to sample, though
        // first.Inner still refers to it. A copy goes by the owner: Part has the size 1 and the
        // copy of first has no Inner.
        sample.Part = first.Inner;
        var copy = StateCopy.Copy(sample);
        Assert.Equal((1, null), (copy.Part!.Size, copy.Linked!.Inner));
        Assert.True(StateCopy.TryReplay(copy, sample));
        Assert.True(StateCopy.TryReplay(new Sample { Linked = new() }, sample));

        Shelf shelf = new(), old = new();
        old.Parts.Add(group);
        (shelf.Below, shelf.Shown) = (old, old);
        shelf.Below = null;
        shelf.Parts.Add(group);
        // Restoring old to the state it is in already must not take the group back from shelf,
        // which owns it by now.
        new StateObjectSnapshot(old).Restore();
        Assert.Equal((1, 0), (StateCopy.Copy(shelf).Parts.Count, StateCopy.Copy(shelf).Shown!.Parts.Count));

        // Nobody owns the group any more when both shelves are gone, but both still hold it.
        (var top, shelf, old, group) = (new Shelf(), new(), new(), new());
        foreach (var holder in (Shelf[])[old, shelf])
        {
            holder.Parts.Add(group);
            top.Below = holder;
            top.Below = null;
        }
        (top.Shown, old.Shown) = (old, shelf);
        // Without an owner to decide, the holder reached first gets the group: the copy of old has
        // one part, the copy of shelf behind it none.
        var shown = StateCopy.Copy(top).Shown!;
        Assert.Equal((1, 0), (shown.Parts.Count, shown.Shown!.Parts.Count));
    }

    [Fact]
    public void A_part_costs_the_same_in_a_long_list_and_a_deep_one()
    {
        var shelf = new Shelf();
        shelf.Parts.ReplaceAll([.. Enumerable.Range(0, 1000).Select(_ => new Part())]);
        Assert.InRange(TakenMemory.By(() => shelf.Parts.Add(new())), 0, 8000);
        var (flat, deep) = (Chain(50), Chain(200));
        // The deep chain is about four times as long as the flat one. Linear cost stays below the
        // factor 6, while quadratic cost would come to about 16.
        Assert.InRange(TakenMemory.By(() => StateCopy.Copy(deep)), 0, TakenMemory.By(() => StateCopy.Copy(flat)) * 6);

        static Part Chain(int length)
        {
            var part = new Part();
            // Built from the inside out, each new part owning the one before, so the outermost is
            // returned and holds length further parts.
            for (var i = 0; i < length; i++) part = new() { Inner = part };
            return part;
        }
    }

    [StateSource]
    sealed partial class Shelf
    {
        /// <summary>
        /// Parts and Below own what they hold; Shown only refers to it, so it may lead to any
        /// shelf, even to its owner.
        /// </summary>
        [StateList(Owned = true)] List<Part>? parts;
        [StateProperty(Owned = true)] Shelf? below;
        [StateProperty] Shelf? shown;
    }

    [Fact]
    public void A_change_of_a_reference_is_not_repeated_with_the_very_object()
    {
        var (shelf, copy) = (new Shelf { Shown = new() }, new Shelf());
        // Repeating the change would put the source's own shelf into the copy, so the replay
        // declines with false and leaves Shown alone. Null belongs to nobody and can be repeated,
        // as the second half shows.
        Assert.False(((IStateMemberReplay)copy).ReplayStateMember(shelf, Shelf.Members.Shown));
        Assert.Null(copy.Shown);
        (shelf.Shown, copy.Shown) = (null, new());
        Assert.True(((IStateMemberReplay)copy).ReplayStateMember(shelf, Shelf.Members.Shown));
        Assert.Null(copy.Shown);
    }

    [Fact]
    public void A_snapshot_puts_everything_back_without_a_word()
    {
        var sample = new Sample { Text = "a", Curve = new(1) };
        sample.Guests.ReplaceAll([new Part { Size = 1 }]);
        sample.Words.Add("w");
        var guest = sample.Guests[0];
        var before = new StateObjectSnapshot(sample);

        sample.Text = "b";
        // Writes into the array behind the property, so no setter runs. The old value returns only
        // if the snapshot has an array of its own.
        sample.Curve.Keys[0] = 9;
        guest.Size = 2;
        sample.Guests.Clear();
        sample.Words.Add("x");
        Assert.False(before.StateEquals(new(sample)));
        // Drops what the changes above recorded, so that anything heard afterwards comes from
        // Restore.
        sample.Heard.Clear();
        before.Restore();

        Assert.True(before.StateEquals(new(sample)));
        Assert.Empty(sample.Heard);
        Assert.Equal(("a", 1, "w"), (sample.Text, sample.Curve.Keys[0], sample.Words.Single()));
        // The guest itself returns to the list, not a copy, and its own size is put back although
        // the sample does not own it.
        Assert.Equal((guest, 1), (sample.Guests.Single(), guest.Size));
    }

    sealed partial class Room
    {
        [StateProperty] int visits;
        [StateList] List<Room>? doors;
    }

    [Fact]
    public void A_snapshot_keeps_what_lists_lead_to_in_a_circle_once()
    {
        Room hall = new(), kitchen = new();
        // The hall contains itself and the kitchen twice, and the kitchen leads back to the hall,
        // so the snapshot has to remember which rooms it has taken.
        hall.Doors.ReplaceAll([kitchen, hall, kitchen]);
        kitchen.Doors.Add(hall);
        var before = new StateObjectSnapshot(hall);
        kitchen.Visits++;
        // The hall's own members are unchanged; the snapshots differ because of a room reached
        // through its list.
        Assert.False(before.StateEquals(new(hall)));
        kitchen.Doors.Clear();
        before.Restore();
        Assert.Equal((0, hall), (kitchen.Visits, kitchen.Doors.Single()));
        Assert.True(before.StateEquals(new(hall)));

        var pantry = new Room();
        // The pantry can be reached from the hall and through the kitchen, and must be restored
        // whichever way it was met first.
        hall.Doors.ReplaceAll([kitchen, pantry]);
        kitchen.Doors.Add(pantry);
        before = new(hall);
        pantry.Visits++;
        before.Restore();
        Assert.Equal(0, pantry.Visits);
    }

    [Fact]
    public void What_a_snapshot_puts_back_is_owned_again_and_what_it_takes_out_is_free()
    {
        // Runs the same story for an owned property, an owned list and an owned array.
        foreach (var set in (Action<Sample, Part>[])[(o, part) => o.Part = part, (o, part) => o.Parts.ReplaceAll([part]), (o, part) => o.Spares.ReplaceAll([part])])
        {
            var (sample, first, second) = (new Sample(), new Part { Inner = new() }, new Part());
            set(sample, first);
            var before = new StateObjectSnapshot(sample);
            set(sample, second);
            (sample.Replaced, first.Inner) = (first.Inner, null);
            // Between snapshot and restore the part was replaced, and its inner part went to
            // another member of the sample, so Restore has to win back both.
            before.Restore();

            // Refused, because first is owned again. Setting second then succeeds only if Restore
            // had freed it, and that in turn frees first for another sample.
            Assert.Throws<InvalidOperationException>(() => new Sample().Part = first);
            set(sample, second);
            new Sample().Part = first;
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_went_from_one_object_to_another_comes_back_with_their_snapshots_in_any_order(bool isGiverFirst)
    {
        var (giver, taker, part) = (new Sample(), new Sample(), new Part());
        giver.Parts.Add(part);
        StateObjectSnapshot[] before = [new(giver), new(taker)];
        // The second pass shows that a snapshot can be restored more than once.
        for (var i = 0; i < 2; i++)
        {
            giver.Parts.Clear();
            taker.Parts.Add(part);
            foreach (var snapshot in isGiverFirst ? before : before.Reverse()) snapshot.Restore();
            Assert.Equal((part, 0), (giver.Parts.Single(), taker.Parts.Count));
            // Ownership must be back with the giver, not just the list entry, so the taker is
            // refused.
            Assert.Throws<InvalidOperationException>(() => taker.Parts.Add(part));
        }
    }

    [Fact]
    public void What_went_from_part_to_part_comes_back_with_the_snapshots_of_all_in_any_order()
    {
        // All six orders of the three snapshots. In some of them the taker still holds the inner
        // part when the giver gets it back.
        foreach (var order in (int[][])[[0, 1, 2], [0, 2, 1], [1, 0, 2], [1, 2, 0], [2, 0, 1], [2, 1, 0]])
        {
            var (sample, inner) = (new Sample(), new Part { Inner = new() });
            Part giver = new() { Inner = inner }, taker = new();
            sample.Parts.ReplaceAll([giver, taker]);
            StateObjectSnapshot[] before = [new(sample), new(giver), new(taker)];
            (giver.Inner, taker.Inner) = (null, inner);
            foreach (var i in order) before[i].Restore();

            Assert.Equal((inner, null), (giver.Inner, taker.Inner));
            // Each of the four parts must have an owner at the end, whichever snapshot came last.
            Assert.All((Part[])[giver, taker, inner, inner.Inner!], part => Assert.Throws<InvalidOperationException>(() => new Sample().Part = part));
            sample.Parts.Clear();
            // Must not throw: once the giver has been let go by the sample, the part inside it can
            // be taken over.
            new Sample().Part = inner;
        }
    }

    [Fact]
    public void A_type_with_a_native_handle_needs_a_copier()
    {
        // Has to come before the registration below, after which the same type can be copied.
        var error = Assert.Throws<NotSupportedException>(() => StateCopy.Copy(new Handle()));
        Assert.Equal($"'{typeof(Handle)}' keeps its state behind a native handle; register a copier through StateCopy.Register.", error.Message);

        Assert.Contains("HashSet", Assert.Throws<NotSupportedException>(() => StateCopy.Copy(new HashSet<int> { 1 })).Message);

        // The copier adds 1 on purpose: 5 becoming 6 proves that it ran and that the field was not
        // simply copied.
        StateCopy.Register<Handle>(handle => new() { Value = handle.Value + 1 });
        Assert.Equal(6, StateCopy.Copy(new Handle { Value = 5 }).Value);
    }

    sealed class Handle
    {
        public nint Value;
    }
}
