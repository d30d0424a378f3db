namespace Halvane;

/// <summary>
/// Finds the audience of a source, opens it for the first member and closes it behind the last. Sources are told apart by identity. Each
/// kind of listener has one map, shared by all its instances.
/// </summary>
public sealed class SourceAudienceMap<TSource, TMember> where TSource : class where TMember : class
{
    readonly Dictionary<TSource, SourceAudience<TSource, TMember>> open = new(ReferenceEqualityComparer.Instance);
    readonly Func<TSource, SourceAudience<TSource, TMember>> create;

    public SourceAudienceMap(Func<TSource, SourceAudience<TSource, TMember>> create)
    {
        ArgumentNullException.ThrowIfNull(create);
        this.create = create;
    }

    public SourceMembership<TSource, TMember> Join(TSource source, TMember member)
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(member);
        if (!open.TryGetValue(source, out var audience))
        {
            audience = create(source);
            audience.Open();
            open.Add(source, audience);
        }
        return new() { audience = audience, handle = audience.Members.Add(member) };
    }

    public void Leave(ref SourceMembership<TSource, TMember> membership)
    {
        if (membership.audience is not { } audience) return;
        membership.audience = null;
        audience.Members.Remove(ref membership.handle);
        // A membership that was left already may be left again in a copy, when the source has another audience.
        if (audience.Members.Count > 0 || open.GetValueOrDefault(audience.Source) != audience) return;
        open.Remove(audience.Source);
        audience.Close();
    }

    /// <summary>Moves a membership to another source, or to none.</summary>
    public void Rewire(ref SourceMembership<TSource, TMember> membership, TSource? target, TMember member)
    {
        if (membership.Source == target) return;
        Leave(ref membership);
        if (target is not null) membership = Join(target, member);
    }

    /// <summary>Leaves and joins until the list holds one membership for each different source.</summary>
    public void Reconcile(List<SourceMembership<TSource, TMember>> memberships, IReadOnlyList<TSource?> sources, TMember member)
    {
        for (var i = memberships.Count - 1; i >= 0; i--)
        {
            var membership = memberships[i];
            if (sources.Contains(membership.Source, ReferenceEqualityComparer.Instance)) continue;
            Leave(ref membership);
            memberships.RemoveAt(i);
        }
        foreach (var source in sources)
            if (source is not null && !memberships.Exists(membership => membership.Source == source)) memberships.Add(Join(source, member));
    }

    public void LeaveAll(List<SourceMembership<TSource, TMember>> memberships)
    {
        foreach (var membership in memberships)
        {
            var left = membership;
            Leave(ref left);
        }
        memberships.Clear();
    }
}
