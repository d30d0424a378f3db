namespace Zarnock.Game.DebugTools;

/// <summary>Puts a member of a <see cref="BasePellorDebugContainer"/> into the debug console, also one that is not public.</summary>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Property | AttributeTargets.Field, Inherited = false)]
public sealed class DebugFeatAttribute(string? group = null, int order = int.MaxValue) : Attribute
{
    public string? Group => group;

    /// <summary>Its place in the group; those without one come last.</summary>
    public int? Order => order == int.MaxValue ? null : order;
}
