namespace Halvane;

/// <summary>The group of a type in a list of types, and its place there.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class TypeGroupAttribute(string groupName, int order = 0) : Attribute
{
    public string GroupName { get; } = groupName;
    public int Order { get; } = order;
}
