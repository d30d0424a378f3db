using Zarnock.Engine;

namespace Halvane;

/// <summary>All forms of what is copied: texts, and one picture at most.</summary>
[Unfinished("can't be made from a list of mixed items until texts can be copied and pasted")]
public readonly record struct ClipboardWrite(IReadOnlyList<ClipboardItem>? Texts, ClipboardItem Image = default)
{
    public bool HasImage => Image.Data is { Length: > 0 };
    public bool IsEmpty => Texts is null or [] && !HasImage;
}
