using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Ui;

/// <summary>A click beside the card of a popup is the back key.</summary>
sealed class BesidePopup(AbstractUiPanel panel) : Component, IPointerClickHandler
{
    public void OnPointerClick(PointerEventData data)
    {
        // The second half of a double click was meant for what has opened the popup, or has closed it already.
        if (data.Button != PointerButton.Primary || panel.State is PanelState.Showing or PanelState.Hiding) return;
        InputState.Current.Send(InputEvent.KeyDown(Key.Escape));
        InputState.Current.Send(InputEvent.KeyUp(Key.Escape));
    }
}
