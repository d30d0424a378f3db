using Zarnock.Engine;

namespace Halvane;

/// <summary>Pastes the clipboard over the selection.</summary>
[Unfinished("waits for texts that can be selected")]
public sealed partial class PasteCommand : TextCommandSource;
