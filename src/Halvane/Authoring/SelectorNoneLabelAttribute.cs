namespace Halvane;

/// <summary>What choosing no object of this type is called.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Interface)]
public sealed class SelectorNoneLabelAttribute(string label) : Attribute
{
    public string Label { get; } = label;
}
