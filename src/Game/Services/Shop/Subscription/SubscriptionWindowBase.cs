/*
 * Gives the pages of the offer a common way to appear, leave and report that they are done. Show
 * fades the page in and later stirs its button, Hide fades it out and switches its node off, and
 * End raises EventHide for whoever leads through the pages. The animations belong to the window
 * itself, so Tweens.Kill(this) stops them when it hides or is destroyed.
 */
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Services;

/// <summary>A page of the subscription's offer.</summary>
public abstract class SubscriptionWindowBase : UiComponent
{
    /// <summary>Seconds after which the button stirs once, for a player who doesn't go on.</summary>
    const float TutorialDelay = 3;

    [Wired] internal CanvasGroup m_canvasGroup = null!;
    [Wired] internal UIButtonWidget m_mainButton = null!;
    internal Color m_pageColor;
    internal bool m_showPages;

    /// <summary>The player is done with it.</summary>
    public event Action? EventHide;

    public virtual void Show(SubscriptionPanelData data)
    {
        (Node.ActiveSelf, m_canvasGroup.Alpha) = (true, 0);
        // The pause is as long as the fade in Hide, so a page that follows another begins to
        // appear when the former has gone.
        new Sequence(this).AppendPause(Kit.ArriveTime / 2).Append(m_canvasGroup.FadeTo(1, Kit.ArriveTime))
            .AppendPause(TutorialDelay).Append(m_mainButton.Node.PunchScale(new(0.04f), 0.5f, 2, 0));
    }

    public void Hide()
    {
        Tweens.Kill(this);
        // The page stays active while it fades, and must not take another press in that time.
        m_canvasGroup.BlocksRaycasts = false;
        new Sequence(this).Append(m_canvasGroup.FadeTo(0, Kit.ArriveTime / 2)).Append(() => Node.ActiveSelf = false);
    }

    protected void End() => EventHide?.Invoke();

    protected override void OnDestroyed() => Tweens.Kill(this);
}

public sealed class SubscriptionInfoWindow : SubscriptionWindowBase
{
    protected override void OnAwake() => m_mainButton.AddListener(End);
}
