namespace Halvane;

/// <summary>Asks for accessor tables for every state class of the assembly.</summary>
[AttributeUsage(AttributeTargets.Assembly)]
public sealed class GenerateStateAccessorsAttribute : Attribute
{
    /// <summary>Full name of a field attribute; members that carry it also form the table of marked accessors.</summary>
    public string? Marker { get; set; }
}
