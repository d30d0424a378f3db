/*
 * Holds what the popups after a defeat have in common: the button for giving up, the widgets'
 * lifetime and the way an answer gets out. Initialize wires the button and starts the widgets, and
 * HidePanel undoes the latter. Answers go through OnPopupAction to the handler in the popup's
 * data, whose owner decides what happens next.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Meta;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

/// <summary>One of the popups that follow a defeat. It does nothing by itself, and only tells what the player answers.</summary>
public abstract class BaseLosePopup : UiPanelAnimated<RevivePopupData>, IRevivePanel, IGameplayPauseElement
{
    [Wired] internal UIButtonWidget m_giveUpButton = null!;
    internal UIWidget[] m_widgets = [];
    internal string m_failScreenUiEventAction = "give_up";

    [Inject] readonly AnalyticsProvider m_analyticsProvider = null!;

    public override void Initialize(UIPanelData? data)
    {
        base.Initialize(data);
        ArrivalGuard.PutOver(Node);
        m_giveUpButton.AddListener(OnGiveUpButtonClick);
        foreach (var widget in m_widgets) widget.Initialize();
    }

    public override void HidePanel(bool hideInstant)
    {
        base.HidePanel(hideInstant);
        // Sequences tied to this popup would otherwise go on and call back into a popup that has
        // left.
        Tweens.Kill(this);
        foreach (var widget in m_widgets) widget.Dispose();
    }

    protected virtual void OnGiveUpButtonClick()
    {
        // Reported before the answer, which may hide this popup at once.
        SendFailScreenUiEvent();
        OnPopupAction(RevivePopupAction.GiveUp);
    }

    protected virtual void SendFailScreenUiEvent() => m_analyticsProvider.SendFailScreenUiEvent(m_failScreenUiEventAction);
    /// <summary>
    /// Without data or a handler the answer is dropped.
    /// </summary>
    protected virtual void OnPopupAction(RevivePopupAction action) => Data?.EventReviveAction?.Invoke(action);

    protected override void OnDestroyed()
    {
        // Repeated here for a popup that is destroyed without having been hidden.
        Tweens.Kill(this);
        base.OnDestroyed();
    }

    /// <summary>The screen behind these popups stays dark from the first to the last, and none darkens it by itself.</summary>
    internal Node Build(Node badge, params IEnumerable<Node> parts)
    {
        var (popup, whole) = (Kit.BadgePopup(this, badge, parts).Undimmed(), new CanvasGroup());
        popup.Add(whole);
        // The test picks out EnergyBuyPanel alone.
        popup.Add(new MakesWay(whole, static next => next is EnergyBuyPanel));
        return popup;
    }
}
