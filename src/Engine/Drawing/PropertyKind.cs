/*
 * Names the kinds of value a property can have; Length falls back to 1 for Float, Int and any
 * undefined number.
 */
namespace Zarnock.Engine.Drawing;

public enum PropertyKind
{
    Float,
    Int,
    Vector,
    Matrix,
    Texture,
}

static class PropertyKinds
{
    /// <summary>How many floats a value takes.</summary>
    public static int Length(this PropertyKind kind) => kind switch
    {
        PropertyKind.Vector => 4,
        PropertyKind.Matrix => 16,
        PropertyKind.Texture => 0,
        _ => 1,
    };
}
