namespace Halvane;

/// <summary>The field matters only while another one has this value.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class VisibleWhenAttribute(string field, string label) : Attribute
{
    public string Field { get; } = field;
    public string Label { get; } = label;
}
