namespace Halvane;

public enum HandleSide
{
    /// <summary>Toward the previous knot.</summary>
    In,
    Out,
}
