using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Features.Offers;

/// <summary>Leads from the menu to the running chain. A dot tells of a step that has become ready.</summary>
public sealed class ChainOffersButton : MenuOfferItemWidget
{
    [Wired] internal CountdownText m_timer = null!;
    [Wired] internal Node m_notifyRoot = null!;

    [Inject] ChainOffersModule Module { get; set; } = null!;
    [Inject] ChainOffersAnalytics Analytics { get; set; } = null!;
    [Inject] UIManager UIManager { get; set; } = null!;

    public static Node Create(UiRect rect)
    {
        var dot = Kit.Box(UiRect.Box(40, 40, -12, -12, Anchor.TopRight, Anchor.Center), Kit.Coral, Corners.Round);
        var time = Kit.Pill(UiRect.Box(156, 46, 0, -8, Anchor.Bottom, Anchor.Center), CountdownText.Create(26, Kit.Ink, UiRect.Fill(), out var timer));
        var node = Kit.RaisedButton(rect, Kit.Plum, Kit.PlumEdge, out _, Kit.Icon("gift", UiRect.Box(80, 80, 0, 6), Color.White), time, dot).With<ChainOffersButton>(out var button);
        (node.Name, button.m_timer, button.m_notifyRoot, button.m_showAtStart) = ("Chain offer", timer, dot, false);
        return node;
    }

    protected override void OnAwake()
    {
        base.OnAwake();
        LifeTimeDisposables.Add(Module.ActiveOffer.Subscribe(offer =>
        {
            m_timer.TimeLeft = offer is null ? null : () => offer.Duration;
            if (offer is null) HideWidget();
            else ShowWidget();
        }));
    }

    protected override void OnUpdate() => m_notifyRoot.ActiveSelf = Module.ActiveOffer.CurrentValue is { HasNews: true };

    protected override void Button_OnClick()
    {
        base.Button_OnClick();
        UIManager.ShowPanel<ChainOfferPanel>();
        Analytics.SendPopupActionEvent("open");
    }
}
