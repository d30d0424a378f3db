namespace Halvane;

public enum StateChangeKind : byte
{
    Value,
    Add,
    Insert,
    Replace,
    Remove,
    Move,
    Clear,
    ReplaceAll,
    /// <summary>Anything may have changed; the change names no member.</summary>
    Reset,
    Applied,
}
