using R3;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Utilities;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events;

/// <summary>Leads to an event's offer, and tells how long that lasts. It is there only while there is something to buy.</summary>
public abstract class BaseEventOfferButton : UIWidget
{
    [Wired] internal UIButtonWidget m_view = null!;

    /// <summary>While there is nothing to buy, it takes no room among others.</summary>
    readonly LayoutElement m_place = new();

    protected abstract BaseEventOfferController Offer { get; }

    internal Node Build(float height)
    {
        var time = Kit.IconText("clock", "", 34);
        time.Rect!.OffsetMin = new(78, 0);
        return new("Offer", rect: UiRect.Box(340, height))
        {
            this,
            m_place,
            Kit.SecondButton(UiRect.Fill(), out _, Kit.Icon("cart", UiRect.Box(46, 46, 26, anchor: Anchor.Left), Color.White), time).With(out m_view),
        };
    }

    protected override void InternalInitialization()
    {
        LifeTimeDisposables.Add(Offer.TimerExpiredReactive.Subscribe(_ => m_place.IgnoresLayout = !(m_view.Node.ActiveSelf = Offer.IsOnOffer)));
        LifeTimeDisposables.Add(Offer.CooldownReactive.Subscribe(left => m_view.m_buttonText!.SetTimerText(left)));
        LifeTimeDisposables.Add(m_view.EventButtonClick.Subscribe(_ => Offer.ShowOfferPopup()));
    }
}
