/*
 * Runs each member of Sample through a change that is accepted, one whose announcement fails, and
 * one whose undoing fails as well. The table pairs a way to set a member with a way to read it,
 * and the theory crosses it with the failure counts, then probes ownership with a fresh Sample.
 * The remaining tests cover values written behind a property, lists that a listener edits before
 * it throws, and refused attempts to empty a list.
 */
namespace Halvane.Tests.State;

/// <summary>Every kind of member either changes and says so, or stays as it was, and says that too.</summary>
public sealed partial class StateTransitionTests
{
    /// <summary>
    /// Set gets both a part and a number and uses the one that suits its member. Read must give a
    /// result that later edits leave alone, so number and word lists are joined into text and part
    /// lists give their single item.
    /// </summary>
    static readonly Dictionary<string, (Action<Sample, Part, int> Set, Func<Sample, object?> Read)> s_members = new()
    {
        ["text"] = ((o, _, i) => o.Text = $"{i}", o => o.Text),
        ["number"] = ((o, _, i) => o.Number = i, o => o.Number),
        ["day"] = ((o, _, i) => o.Day = (DayOfWeek)i, o => o.Day),
        ["real"] = ((o, _, i) => o.Real = i, o => o.Real),
        ["curve"] = ((o, _, i) => o.Curve = new(i), o => o.Curve.ToString()),
        ["part"] = ((o, part, _) => o.Part = part, o => o.Part),
        ["replaced"] = ((o, part, _) => o.Replaced = part, o => o.Replaced),
        ["linked"] = ((o, part, _) => o.Linked = part, o => o.Linked),
        ["numbers"] = ((o, _, i) => o.Numbers.Insert(0, i), o => string.Join(" ", o.Numbers)),
        ["words"] = ((o, _, i) => o.Words.Add($"{i}"), o => string.Join(" ", o.Words)),
        ["parts"] = ((o, part, _) => o.Parts.ReplaceAll([part]), o => o.Parts.Single()),
        ["parts, whole"] = ((o, part, _) => o.ReplaceParts([part]), o => o.Parts.Single()),
        ["spares"] = ((o, part, _) => o.Spares.ReplaceAll([part]), o => o.Spares.Single()),
        ["spares, whole"] = ((o, part, _) => o.ReplaceSpares([part]), o => o.Spares.Single()),
        ["guests"] = ((o, part, _) => o.Guests.ReplaceAll([part]), o => o.Guests.Single()),
    };

    /// <summary>
    /// The members that claim their parts. "linked" and "guests" also hold parts but do not own
    /// them, so the ownership probe is skipped for them.
    /// </summary>
    static readonly HashSet<string> s_owned = ["part", "replaced", "parts", "parts, whole", "spares", "spares, whole"];

    public static TheoryData<string, int> Cases => new(s_members.Keys.SelectMany(name => new[] { (name, 0), (name, 1), (name, 2) }));

    [Theory, MemberData(nameof(Cases))]
    public void A_change_is_announced_or_undone_as_a_whole(string name, int failures)
    {
        var (set, read) = s_members[name];
        var sample = new Sample();
        var (before, after) = (new Part(), new Part());
        set(sample, before, 1);
        var previous = read(sample);
        // Cleared, and the failures set, only after the first value is in place, so that setting
        // it neither fails nor counts.
        sample.Heard.Clear();
        sample.Failures = failures;

        var error = Record.Exception(() => set(sample, after, 2));

        Assert.Equal(failures == 0, !Equals(previous, read(sample)));
        // A failed change is heard twice, once when made and once when taken back.
        Assert.Equal(failures == 0 ? 1 : 2, sample.Heard.Count);
        if (failures == 1) Assert.Equal("failure 1", Assert.IsType<InvalidOperationException>(error).Message);
        // The messages count down: the change fails with "failure 2", its undoing with "failure
        // 1", and both are reported in that order.
        if (failures == 2)
            Assert.Equal(["failure 2", "failure 1"], Assert.IsType<AggregateException>(error).InnerExceptions.Select(inner => inner.Message));

        if (!s_owned.Contains(name)) return;
        // An accepted change holds the new part and frees the old one; a refused change leaves it
        // the other way round.
        var (held, free) = failures == 0 ? (after, before) : (before, after);
        Assert.Throws<InvalidOperationException>(() => new Sample().Part = held);
        new Sample().Part = free;
    }

    [Fact]
    public void A_value_that_is_written_past_its_property_is_announced_once()
    {
        var (values, announced) = ((float[])[1], 0);
        // The write to the array bypasses the accessor, so only check can notice it. The first
        // call finds the starting 1, the second finds 2 and announces it, and the third finds
        // nothing new.
        var check = new StateAccessor<float[], float>(default, "value", owner => owner[0], (owner, value) => owner[0] = value, _ => announced++).Watch(values);
        check();
        Assert.Equal(0, announced);
        values[0] = 2;
        check();
        check();
        Assert.Equal(1, announced);
    }

    sealed partial class Row
    {
        /// <summary>
        /// The same list view is tested over three kinds of storage: an array, a plain list and a
        /// list that publishes its own edits.
        /// </summary>
        [StateList(nameof(Hear))] int[]? array;
        [StateList(nameof(Hear))] List<int>? list;
        [StateList(nameof(Hear))] StyledList<int>? publishing;

        public Action? Heard { get; set; }

        /// <summary>
        /// Replaces the list field as a whole, so when the tested view is over one of the other
        /// two, this edits a different member of the same row.
        /// </summary>
        public void ReplaceList(List<int> other) => SetListState(other);

        void Hear() => Heard?.Invoke();
    }

    [Fact]
    public void A_list_is_put_back_whatever_a_listener_made_of_it()
    {
        foreach (var start in (int[][])[[], [1, 2]])
            foreach (var listOf in (Func<Row, StateList<int>>[])[row => row.Array, row => row.List, row => row.Publishing])
                foreach (var change in (Action<Row>[])[row => listOf(row).Clear(), row => listOf(row).RemoveAt(0), row => listOf(row).Insert(0, 4), row => row.ReplaceList([5])])
                {
                    var row = new Row();
                    var list = listOf(row);
                    // Filled before Heard is set, so the start itself does not trigger the
                    // listener.
                    list.ReplaceAll(start);
                    row.Heard = () =>
                    {
                        // What follows is announced too, and may be answered by edits of its own.
                        row.Heard = () => row.Heard = null;
                        // Heard was swapped first, or this edit would call the same listener
                        // again. For start 1 2 and Clear, the list goes from 3 1 2 to empty, and
                        // the exception must still bring back 1 2. RemoveAt(0) works even from an
                        // empty start, since the 3 is already in.
                        change(row);
                        throw new FormatException();
                    };
                    Assert.Throws<FormatException>(() => list.Insert(0, 3));
                    Assert.Equal(start, list.ToArray());
                }
    }

    [Fact]
    public void A_refused_emptying_gives_nothing_away()
    {
        var (sample, part, spare) = (new Sample(), new Part(), new Part());
        sample.Parts.Add(part);
        sample.Spares.Add(spare);
        foreach (var empty in (Action[])[sample.Parts.Clear, sample.Spares.Clear, () => sample.ReplaceParts([]), () => sample.ReplaceSpares([])])
        {
            // Set anew in each round, because the refused attempt before has used its failure up.
            sample.Failures = 1;
            Assert.Throws<InvalidOperationException>(empty);
            Assert.Throws<InvalidOperationException>(() => new Sample().Part = part);
            Assert.Throws<InvalidOperationException>(() => new Sample().Part = spare);
        }
    }
}
