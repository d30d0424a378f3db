namespace Halvane;

/// <summary>The forms that the field's value takes, as in "Auto|Slant=int:30".</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class VariantAttribute(string spec) : Attribute
{
    public string Spec { get; } = spec;

    /// <summary>The member that tells the form.</summary>
    public string? Discriminator { get; set; }
}
