/*
 * Shows the menu tile of the running chain, with the time left and a dot for news. Create builds
 * the tile and sets the button's fields by hand; OnAwake then follows ActiveOffer to show or hide
 * the tile and set the timer. The dot is refreshed in OnUpdate, and a click opens the chain's
 * panel and reports it.
 */
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events;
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

    /// <summary>A tile like those of the events, among which it stands.</summary>
    public static Node Create()
    {
        var (plate, news) = (EventEnterButtonTemplates.Plate("chain.short", out _, out var time), EventEnterButtonTemplates.News());
        var timer = new CountdownText(time);
        time.Node.Add(timer);
        var tile = EventEnterButtonTemplates.Ground(Kit.Plum, Kit.Icon("gift", UiRect.Box(84, 84, 0, 12), Color.White), plate, news).With<ChainOffersButton>(out var button);
        (tile.Name, button.m_timer, button.m_notifyRoot, button.m_showAtStart) = ("Chain offer", timer, news, false);
        return tile;
    }

    protected override void OnAwake()
    {
        base.OnAwake();
        // A reactive property gives its present value on subscribing, so the tile is right at
        // once, with or without a chain. The timer gets a function and not a value, so that it can
        // ask for the time left again.
        LifeTimeDisposables.Add(Module.ActiveOffer.Subscribe(offer =>
        {
            m_timer.TimeLeft = offer is null ? null : () => offer.Duration;
            if (offer is null) HideWidget();
            else ShowWidget();
        }));
    }

    /// <summary>
    /// Asked anew at each update, because ActiveOffer tells only of another chain, not of progress
    /// within the same one. Without a chain the pattern fails and the dot is off.
    /// </summary>
    protected override void OnUpdate() => m_notifyRoot.ActiveSelf = Module.ActiveOffer.CurrentValue is { HasNews: true };

    protected override void Button_OnClick()
    {
        base.Button_OnClick();
        UIManager.ShowPanel<ChainOfferPanel>();
        Analytics.SendPopupActionEvent("open");
    }
}
