/*
 * Checks that SourceAudienceMap keeps one subscription to a source however many members listen to
 * it. The map builds an Audience for a source through the factory given in the constructor; Attach
 * and Detach write "+name" and "-name" to the shared log, and OnChanged passes a value on to the
 * members. The tests join, leave, rewire and reconcile memberships and then read the order of
 * attaching and detaching from the log.
 */
namespace Halvane.Tests.Audiences;

public sealed class SourceAudienceTests
{
    /// <summary>All sources are equal to each other, yet not the same.</summary>
    sealed class Source(string name)
    {
        public event Action<int>? Changed;

        public string Name => name;
        public int Subscriptions => Changed?.GetInvocationList().Length ?? 0;
        public void Change(int value) => Changed?.Invoke(value);
        /// <summary>
        /// With equal sources and one hash code, a map that compared by Equals would mix up a, b
        /// and c. The tests pass only if it goes by reference.
        /// </summary>
        public override bool Equals(object? obj) => obj is Source;
        public override int GetHashCode() => 0;
    }

    sealed class Audience(Source source, List<string> log) : SourceAudience<Source, List<int>>(source)
    {
        protected override void Attach()
        {
            log.Add($"+{Source.Name}");
            Source.Changed += OnChanged;
        }

        protected override void Detach()
        {
            log.Add($"-{Source.Name}");
            Source.Changed -= OnChanged;
        }

        /// <summary>
        /// The value travels as an argument, so the static lambda captures nothing.
        /// </summary>
        void OnChanged(int value) => Dispatch(static (List<int> member, in int value) => member.Add(value), value);
    }

    readonly List<string> m_log = [];
    readonly SourceAudienceMap<Source, List<int>> m_map;
    readonly Source m_a = new("a"), m_b = new("b"), m_c = new("c");

    public SourceAudienceTests() => m_map = new(source => new Audience(source, m_log));

    [Fact]
    public void Many_members_share_one_subscription()
    {
        List<int> first = [], second = [];
        var one = m_map.Join(m_a, first);
        var two = m_map.Join(m_a, second);
        m_a.Change(5);
        Assert.Equal(1, m_a.Subscriptions);
        m_map.Leave(ref one);
        // Leaving clears the membership behind the ref, so the second call does nothing and the
        // other member still gets the 6.
        m_map.Leave(ref one);
        m_a.Change(6);
        var copy = two;
        m_map.Leave(ref two);
        Assert.Equal(0, m_a.Subscriptions);
        Assert.Equal([5], first);
        Assert.Equal([5, 6], second);

        m_map.Join(m_a, first);
        // The copy belongs to the subscription that ended with two. It must not end the one just
        // begun, which is why the log has no second "-a" and the next Join finds the source
        // attached.
        m_map.Leave(ref copy);
        m_map.Join(m_a, second);
        Assert.Equal(["+a", "-a", "+a"], m_log);
    }

    [Fact]
    public void Rewiring_leaves_the_old_source_first_and_keeps_the_same_one()
    {
        List<int> member = [];
        SourceMembership<Source, List<int>> membership = default;
        // Null at the start does nothing, a attaches, a again changes nothing, b first detaches a,
        // and null at the end detaches b.
        foreach (var target in (Source?[])[null, m_a, m_a, m_b, null]) m_map.Rewire(ref membership, target, member);
        Assert.Equal(["+a", "-a", "+b", "-b"], m_log);
    }

    [Fact]
    public void Reconciling_keeps_what_stays()
    {
        List<int> member = [];
        List<SourceMembership<Source, List<int>>> memberships = [m_map.Join(m_a, member), m_map.Join(m_b, member)];
        // The null and the second b are passed over. The membership of b is kept without a log
        // entry, and a is left before c is joined.
        m_map.Reconcile(memberships, [m_b, null, m_b, m_c], member);
        Assert.Equal([m_b.Name, m_c.Name], memberships.Select(membership => membership.Source!.Name));
        m_map.LeaveAll(memberships);
        Assert.Equal(["+a", "+b", "-a", "+c", "-b", "-c"], m_log);
        Assert.Empty(memberships);
    }
}
