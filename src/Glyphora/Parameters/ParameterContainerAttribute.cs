namespace Halvane;

/// <summary>The parameters of the object in this field become parameters of the class that holds it.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ParameterContainerAttribute : Attribute
{
    public string? Invalidate { get; set; }
}
