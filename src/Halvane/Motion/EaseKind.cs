namespace Halvane;

public enum EaseKind : byte
{
    /// <summary>One of the named curves.</summary>
    Builtin,
    /// <summary>A cubic Bezier curve from (0, 0) to (1, 1) with two control points.</summary>
    Cubic,
    /// <summary>A curve through any number of knots; it may end elsewhere than at 1.</summary>
    Keyed,
}
