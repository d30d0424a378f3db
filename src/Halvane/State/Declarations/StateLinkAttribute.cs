namespace Halvane;

/// <summary>
/// Beside another state attribute: changes of the object that the member refers to reach this one's listeners, or the named method, for as
/// long as somebody calls for them by <see cref="IStateLinkGraph.RetainStateLinks"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class StateLinkAttribute : Attribute
{
    public StateLinkAttribute() { }
    public StateLinkAttribute(string methodName) => MethodName = methodName;

    public string? MethodName { get; }
}
