/*
 * Carries what the checkout shows, and takes the player's answer back to the store through
 * onAnswer.
 */
using Zarnock.Engine.Drawing;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.LocalServices;

sealed class CheckoutData(string price, InAppProductData? goods, InAppProductVisualInfo visual, Action<bool> onAnswer) : UIPanelData
{
    bool m_isAnswered;

    public string Price => price;
    public string Title => visual.GetTitle(goods);
    public Sprite? Picture => visual.IconData.Icon;

    /// <summary>Only the first answer counts.</summary>
    public void Answer(bool isTaken)
    {
        if (m_isAnswered) return;
        // Set ahead of the call, so that an answer given from within onAnswer is dropped too.
        m_isAnswered = true;
        onAnswer(isTaken);
    }
}
