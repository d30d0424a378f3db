/*
 * Shows one CheckoutData and reports the player's choice back through it. Initialize fills the
 * wired nodes and binds both buttons to Answer, which passes the choice on and hides the panel.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.UI;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.LocalServices;

/// <summary>The store's counter, where the player takes something or leaves it.</summary>
sealed class Checkout : UiPanelAnimated<CheckoutData>, IGameplayPauseElement
{
    [Wired] internal Glyphora m_title = null!, m_price = null!;
    [Wired] internal Image m_picture = null!;
    [Wired] internal Button m_takeButton = null!, m_leaveButton = null!;

    public override void Initialize(UIPanelData? data)
    {
        base.Initialize(data);
        m_title.SetText(Data!.Title);
        m_price.SetText(Data.Price);
        m_picture.Sprite = Data.Picture;
        m_takeButton.Clicked += () => Answer(true);
        m_leaveButton.Clicked += () => Answer(false);
    }

    void Answer(bool isTaken)
    {
        // Answered before hiding, so that the choice is settled when the panel goes; another click
        // meanwhile changes nothing.
        Data?.Answer(isTaken);
        InvokeHidePanel();
    }
}
