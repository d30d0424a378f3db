using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// A share in a parameter on all ranges that a query finds, now and after every change of the text. A range that stays keeps its share as it is, also
/// while a long text is scrolled away from it; a new one begins with the last value given to all. The set ends when it is released, or the text is
/// hidden or emptied: ask <see cref="IsAlive"/>.
/// </summary>
public sealed class OwnedParameterSet<TModifier, TValue> : IOwnedParameterSetLifecycle, IDisposable where TModifier : BaseModifier
{
    sealed class Member(ParameterContribution<TModifier, TValue> contribution)
    {
        public ParameterContribution<TModifier, TValue> Contribution => contribution;
        public ModifierRange Range { get; set; }
    }

    sealed class MemberMap : OrderedDictionary<(RangeIdentity, RangeSegmentId), Member>;

    readonly GlyphoraRanges runtime;
    readonly TModifier modifier;
    readonly ParameterComposition composition;
    readonly int priority;
    readonly List<ModifierRange> collected = [];

    /// <summary>First the ranges that the query finds, in its order, then those out of view.</summary>
    MemberMap members = [];
    MemberMap next = [];
    int foundCount;
    TValue broadcastValue = default!;
    bool hasBroadcast;

    internal OwnedParameterSet(
        GlyphoraRanges runtime, in RangeQuery query, TModifier modifier, ParameterDescriptor<TModifier, TValue> parameter,
        ParameterComposition composition, int priority)
    {
        this.runtime = runtime;
        this.modifier = modifier;
        this.composition = composition;
        this.priority = priority;
        Query = query;
        Parameter = parameter;
    }

    /// <summary>The set follows the text's ranges again, whether or not they are other ones now.</summary>
    public event Action? Changed;

    public RangeQuery Query { get; }
    public ParameterDescriptor<TModifier, TValue> Parameter { get; }
    public bool IsAlive { get; private set; } = true;

    public int Count
    {
        get
        {
            RequireAlive();
            return foundCount;
        }
    }

    /// <summary>The value that was last given to all ranges; setting it gives it to those to come as well.</summary>
    public TValue Value
    {
        get
        {
            RequireAlive();
            return broadcastValue;
        }
        set
        {
            RequireAlive();
            (broadcastValue, hasBroadcast) = (value, true);
            // Whoever hears of the change may release the set.
            for (var i = 0; i < members.Count; i++) members.GetAt(i).Value.Contribution.SetValue(value);
        }
    }

    public ModifierRange GetRange(int index) => At(index).Range;

    /// <summary>Gives one range a value of its own.</summary>
    public void SetValue(int index, TValue value) => At(index).Contribution.SetValue(value);

    /// <summary>Takes all shares out of effect until they get a value again.</summary>
    public void Withhold()
    {
        RequireAlive();
        for (var i = 0; i < members.Count; i++) members.GetAt(i).Value.Contribution.Withhold();
    }

    public void Release()
    {
        if (!IsAlive) return;
        Kill();
        runtime.RemoveOwnedSet(this);
    }

    public void Dispose() => Release();

    void IOwnedParameterSetLifecycle.Kill() => Kill();

    void IOwnedParameterSetLifecycle.Reconcile() => Reconcile();

    internal void Reconcile()
    {
        if (!IsAlive) return;
        collected.Clear();
        if (EngineObject.Exists(modifier.Owner) && modifier.Owner == runtime.Text) Query.Collect(collected);

        next.Clear();
        try
        {
            foreach (var range in collected)
            {
                var key = (range.Identity, range.Segment);
                if (next.ContainsKey(key)) continue;
                var member = members.GetValueOrDefault(key) ?? Join(range);
                member.Range = range;
                next.Add(key, member);
            }
        }
        catch
        {
            ReleaseMissing(next, members);
            throw;
        }
        foundCount = next.Count;
        foreach (var (key, member) in members)
            if (runtime.Text.AttributeParser?.IsOutOfView(member.Range.Identity) == true) next.TryAdd(key, member);
        ReleaseMissing(members, next);
        (members, next) = (next, members);
        next.Clear();
        Changed?.Invoke();
    }

    Member Join(in ModifierRange range)
    {
        var contribution = runtime.Contribute(modifier, Parameter, range.Identity, range.Segment, composition, priority);
        if (hasBroadcast) contribution.SetValue(broadcastValue);
        return new(contribution);
    }

    static void ReleaseMissing(MemberMap from, MemberMap kept)
    {
        foreach (var (key, member) in from)
            if (!kept.ContainsKey(key)) member.Contribution.Release();
    }

    void Kill()
    {
        if (!IsAlive) return;
        IsAlive = false;
        foreach (var member in members.Values) member.Contribution.Release();
        members.Clear();
    }

    Member At(int index) => (uint)index < (uint)Count ? members.GetAt(index).Value : throw new ArgumentOutOfRangeException(nameof(index));

    void RequireAlive()
    {
        if (!IsAlive) throw new ObjectDisposedException(nameof(OwnedParameterSet<,>));
    }
}
