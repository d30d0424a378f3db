/*
 * Checks Roster, a list of members that may be changed while it is being dispatched. Add returns a
 * handle that Remove takes by reference and deactivates. Outside a dispatch a gap is filled by the
 * last member; during one, holes stay open and newcomers wait, so running loops keep their place.
 * Each test adds members that record their names and compares the resulting order.
 */
namespace Halvane.Tests.Containers;

public sealed class RosterTests
{
    readonly Roster<Action> m_roster = new();
    readonly List<string> m_calls = [];

    /// <summary>
    /// Records the name before running the extra action, so a member that throws or dispatches
    /// again is already in the list.
    /// </summary>
    RosterHandle Add(string name, Action? also = null) => m_roster.Add(() =>
    {
        m_calls.Add(name);
        also?.Invoke();
    });

    string Dispatch()
    {
        // Clearing first limits the result to one pass. Nested dispatches therefore call the
        // roster directly, as this helper would wipe the outer pass's names.
        m_calls.Clear();
        m_roster.Dispatch(member => member());
        return string.Join(" ", m_calls);
    }

    [Fact]
    public void Removing_between_dispatches_moves_the_last_member_into_the_gap()
    {
        Add("a");
        var b = Add("b");
        Add("c");
        Add("d");
        // Of a, b, c, d the last one, d, takes b's place, which gives a d c.
        m_roster.Remove(ref b);
        Assert.Equal("a d c", Dispatch());
        Assert.False(b.IsActive);
    }

    [Fact]
    public void Members_come_and_go_while_they_are_called()
    {
        // Declared beforehand because the members refer to their own handles and to later ones.
        RosterHandle a = default, c = default, late = default;
        a = Add("a", () =>
        {
            m_roster.Remove(ref a);
            m_roster.Remove(ref c);
            late = Add("late");
            // Four members less a and c plus the newcomer make 3: the count follows at once,
            // though "late" is first called in the next pass.
            Assert.Equal(3, m_roster.Count);
        });
        Add("b");
        c = Add("c");
        Add("d");
        Assert.Equal("a b d", Dispatch());
        Assert.Equal("b d late", Dispatch());
    }

    [Fact]
    public void A_dispatch_inside_a_dispatch_calls_the_newcomers_and_leaves_the_holes_open()
    {
        RosterHandle b = default;
        var nested = false;
        Add("a", () =>
        {
            if (nested) return;
            nested = true;
            Add("new");
            m_roster.Remove(ref b);
            // The inner pass starts after "new" was added and calls a, c and new; the outer one
            // goes on with c and stops at the end it began with. Closing b's hole inside the inner
            // pass would shift members under the outer one.
            m_roster.Dispatch(member => member());
        });
        b = Add("b");
        Add("c");
        Assert.Equal("a a c new c", Dispatch());
        Assert.Equal("a c new", Dispatch());
    }

    [Fact]
    public void Who_throws_is_logged_and_stops_nobody()
    {
        using var log = new LogCatcher();
        // The exception is caught per member and logged, so b is still called.
        Add("a", () => throw new FormatException());
        Add("b");
        Assert.Equal("a b", Dispatch());
        Assert.IsType<FormatException>(Assert.Single(log.Entries).Exception);
    }

    [Fact]
    public void A_handle_works_once_and_only_here()
    {
        var a = Add("a");
        // Removing through `a` resets that variable alone. The copy still looks valid but must not
        // remove b, which was added after a's place became free.
        var copy = a;
        m_roster.Remove(ref a);
        Add("b");
        m_roster.Remove(ref copy);
        m_roster.Remove(ref copy);
        Assert.Equal("b", Dispatch());

        var foreign = new Roster<Action>().Add(() => { });
        Assert.Throws<ArgumentException>("handle", () => m_roster.Remove(ref foreign));
        // The refused handle ends up inactive in spite of the exception.
        Assert.False(foreign.IsActive);
    }

    [Fact]
    public void Passes_an_argument_along_without_allocating()
    {
        var roster = new Roster<List<int>>();
        // Room for 8 items, so the lists themselves need not grow while allocation is measured.
        List<int> first = new(8), second = new(8);
        roster.Add(first);
        roster.Add(second);
        RosterAction<List<int>, int> add = static (List<int> list, in int value) => list.Add(value);
        // A first pass before measuring keeps one-time costs out of the count.
        roster.Dispatch(add, 1);
        var before = GC.GetAllocatedBytesForCurrentThread();
        roster.Dispatch(add, 2);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
        Assert.Equal([1, 2], first);
        Assert.Equal([1, 2], second);
    }
}
