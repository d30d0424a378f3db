/*
 * Carries an offer's settings and its two callbacks to the popup; each callback is swapped for
 * null as it is fired, so a repeated choice or close reaches nobody.
 */
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Rewards;

/// <param name="choiceCallback">Told whether the player takes the boosters.</param>
public sealed class SessionBoosterPopupPanelData(bool withChoice, Action<bool> choiceCallback, Action closeCallback) : UIPanelData
{
    Action<bool>? m_choiceCallback = choiceCallback;
    Action? m_closeCallback = closeCallback;

    public bool WithChoice => withChoice;

    public void FireChoiceCallback(bool isTaken) => Interlocked.Exchange(ref m_choiceCallback, null)?.Invoke(isTaken);

    public void FireCloseCallback() => Interlocked.Exchange(ref m_closeCallback, null)?.Invoke();
}
