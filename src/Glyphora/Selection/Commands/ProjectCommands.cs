using Zarnock.Engine;

namespace Halvane;

/// <summary>Stands for <see cref="GlyphoraSettings.Commands"/>.</summary>
[Unfinished("waits for texts that can be selected")]
public sealed partial class ProjectCommands : TextCommandSource;
