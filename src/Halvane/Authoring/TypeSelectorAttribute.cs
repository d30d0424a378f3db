namespace Halvane;

/// <summary>The field holds an object of a type to choose, but for these.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class TypeSelectorAttribute(params Type[] exclude) : Attribute
{
    public Type[] Exclude { get; } = exclude;
}
