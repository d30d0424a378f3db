using Zarnock.Engine;

namespace Halvane;

/// <summary>Cuts the selection to the clipboard.</summary>
[Unfinished("waits for texts that can be selected")]
public sealed partial class CutCommand : TextCommandSource;
