namespace Halvane;

/// <summary>A subscription to a <see cref="Phase"/>. The default value is none.</summary>
public readonly struct TickHandle
{
    internal readonly RosterHandle membership;

    internal TickHandle(RosterHandle membership) => this.membership = membership;

    public bool IsActive => membership.IsActive;
}
