using Zarnock.Engine;

namespace Halvane;

/// <summary>What kind of thing lies on the clipboard, by its media type.</summary>
[Unfinished("no well-known formats until texts can be copied and pasted")]
public readonly record struct ClipboardFormat(string Identifier);
