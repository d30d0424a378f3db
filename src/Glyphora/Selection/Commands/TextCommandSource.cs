using Zarnock.Engine;

namespace Halvane;

/// <summary>Gives the menu of a selection one entry or several.</summary>
[StateHierarchy, StateSource]
[Unfinished("commands can be listed; they add and run entries once texts can be selected")]
public abstract partial class TextCommandSource;
