using System.ComponentModel;

namespace Zarnock.Game.DebugTools;

/// <summary>
/// A page of the debug console: its public properties are options, its public methods without parameters are actions. They are grouped by
/// <see cref="CategoryAttribute"/>, labelled by <see cref="DisplayNameAttribute"/> and ordered by <see cref="SortAttribute"/>.
/// </summary>
public abstract class BaseModuleDebug : BasePellorDebugContainer;
