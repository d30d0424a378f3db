namespace Halvane;

/// <summary>Says in one line what a type does.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class TypeDescriptionAttribute(string description) : Attribute
{
    public string Description { get; } = description;
}
