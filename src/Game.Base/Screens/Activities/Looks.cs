using Zarnock.Engine;

namespace Zarnock.Game.Screens.Activities;

/// <summary>A value for each of the two looks: <c>m_colors = new(Kit.Teal, Kit.SoftInk)</c>. What an activity has no looks for stays as it is.</summary>
public sealed record Looks<T>(T Active, T Inactive)
{
    public T this[bool isActive] => isActive ? Active : Inactive;
}

/// <summary>Switches values of one thing.</summary>
public abstract class TargetActivity<T> : BaseActivitySource where T : class
{
    [Wired] internal T m_targetSource = null!;

    public sealed override void Activate() => Apply(isActive: true);
    public sealed override void Deactivate() => Apply(isActive: false);

    protected abstract void Apply(bool isActive);
}
