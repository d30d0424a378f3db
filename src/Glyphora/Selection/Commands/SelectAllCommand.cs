using Zarnock.Engine;

namespace Halvane;

/// <summary>Selects the whole text.</summary>
[Unfinished("waits for texts that can be selected")]
public sealed partial class SelectAllCommand : TextCommandSource;
