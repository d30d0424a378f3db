namespace Halvane;

/// <summary>A number kept within bounds. NaN passes them.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NumberStatePropertyAttribute : StatePropertyAttribute
{
    public NumberStatePropertyAttribute() { }
    public NumberStatePropertyAttribute(string methodName) : base(methodName) { }

    public double Min { get; set; } = double.NegativeInfinity;
    public double Max { get; set; } = double.PositiveInfinity;
    public bool Clamp01 { get; set; }

    /// <summary>Carried along only: no setter wraps.</summary>
    public double Wrap { get; set; }
}
