using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Board;

/// <summary>Hides the number of a cell until its letter is solved somewhere.</summary>
[Unfinished("all of it")]
public sealed class CellFogWidget : UiComponent
{
    public bool IsCompleted => true;

    public void SetSelectedState(bool isSelected) { }
    public void SetActiveHint(bool isActive) { }
}
