using Zarnock.Engine;

namespace Halvane;

/// <summary>Copies the selection to the clipboard.</summary>
[Unfinished("waits for texts that can be selected")]
public sealed partial class CopyCommand : TextCommandSource;
