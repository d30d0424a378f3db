namespace Halvane;

/// <summary>A state member that rules and drives can set for a range, but markup can't.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SlotlessParameterAttribute : Attribute
{
    public string? Parser { get; set; }
    public string? Operations { get; set; }
    public string? Invalidate { get; set; }
}
