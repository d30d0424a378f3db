namespace Halvane;

/// <summary>Names the list that the field's value is chosen from.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class OptionsAttribute(string key) : Attribute
{
    public string Key { get; } = key;
}
