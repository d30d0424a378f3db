namespace Zarnock.Engine.Composition;

/// <summary>
/// Marks what the container fills after it made or found an object: fields and properties of any visibility. On a parameter it only says
/// which binding is meant; on a constructor, that this one is to be used. What is to happen then stands in <see cref="IInjected"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Constructor | AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Parameter)]
public sealed class InjectAttribute(object? id = null) : Attribute
{
    /// <summary>Which of several bindings of the type; null for the one without an id.</summary>
    public object? Id { get; } = id;

    /// <summary>Leaves the member as it is when nothing is bound.</summary>
    public bool Optional { get; init; }
}
