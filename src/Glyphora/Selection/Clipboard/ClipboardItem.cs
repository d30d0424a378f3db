using Zarnock.Engine;

namespace Halvane;

/// <summary>One form of what is copied. The bytes of a text are UTF-8.</summary>
[Unfinished("holds bytes only until texts can be copied and pasted")]
public readonly record struct ClipboardItem(ClipboardFormat Format, byte[]? Data);
