namespace Halvane;

/// <summary>The units that the field accepts, as in "px|em".</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class UnitAttribute(string units) : Attribute
{
    public string Units { get; } = units;
}
