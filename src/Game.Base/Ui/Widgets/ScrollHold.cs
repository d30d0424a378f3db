using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>Beside what scrolls by itself to where the player reads on: a press holds it, or what he aims at would leave the pointer before he lets go.</summary>
public sealed class ScrollHold : UiComponent, IPotentialDragHandler
{
    [Wired] internal ScrollRect m_scrollRect = null!;

    public void OnPotentialDrag(PointerEventData data) => Tweens.Kill(m_scrollRect.Content!);
}
