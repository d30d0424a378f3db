/*
 * Marks fields or properties and only carries the given texts; no method name is checked here.
 */
namespace Halvane;

/// <summary>The value can be animated.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AnimatableAttribute(string? methodName = null) : Attribute
{
    public string? MethodName { get; } = methodName;
    public string? Description { get; set; }
}
