namespace Halvane;

/// <summary>Each kind is one below the <see cref="StateChangeKind"/> that announces it.</summary>
public enum StateListMutationKind : byte
{
    Add,
    Insert,
    Replace,
    Remove,
    Move,
    Clear,
    ReplaceAll,
}
