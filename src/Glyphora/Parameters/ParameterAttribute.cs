[assembly: Halvane.GenerateStateAccessors(Marker = "Halvane.ParameterAttribute")]

namespace Halvane;

/// <summary>A state member that markup can set for a range, at the next place of the class's parameter list.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ParameterAttribute : Attribute
{
    /// <summary>Names a static method of the class that reads the token in place of the type's own rule.</summary>
    public string? Parser { get; set; }

    /// <summary>Names an operations object to use in place of the type's own.</summary>
    public string? Operations { get; set; }

    /// <summary>When false, the place is kept but the modifier reads it itself.</summary>
    public bool Descriptor { get; set; } = true;

    /// <summary>Names the method to call when the value changed for a range, in place of the one in the state attribute.</summary>
    public string? Invalidate { get; set; }
}
