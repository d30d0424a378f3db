namespace Halvane;

/// <summary>The field may take over the value of what is above it. It starts with these numbers when it gets one of its own.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class InheritableAttribute(float x, float y) : Attribute
{
    public InheritableAttribute(float both = 0) : this(both, both) { }

    public float ActivationX { get; } = x;
    public float ActivationY { get; } = y;
}
