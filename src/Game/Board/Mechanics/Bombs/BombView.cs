using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Board;

/// <summary>A bomb on a cell.</summary>
[Unfinished("all of it")]
public sealed class BombView : UiComponent
{
    public BombData Data { get; } = new();

    public void SetHighlighting(bool isActive) { }
    public void SetActiveFrame(bool isActive) { }
}
