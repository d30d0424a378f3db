/*
 * Builds the wallet on the book's screen as a button that opens the offer. Create makes the pill,
 * hands its view to the presenter and wires the click widget into the same pill.
 * InternalInitialization then subscribes to the offer's timer and to the clicks, and
 * LifeTimeDisposables holds both subscriptions.
 */
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.ThematicForCurrency;

/// <summary>The wallet on the screen of the book. While there is an offer, pressing it leads there.</summary>
public sealed class ThematicForCurrencyMenuCounterPresenter : BaseThematicCurrencyCounterPresenter
{
    [Wired] internal UIButtonWidget m_buttonWidget = null!;

    protected override bool ShowsFreeLevel => false;

    [Inject] ThematicForCurrencyOfferController Offer { get; set; } = null!;

    public static Node Create(UiRect rect, out ThematicForCurrencyMenuCounterPresenter presenter)
    {
        presenter = new();
        var pill = ThematicForCurrencyCounter.Create(UiRect.Box(rect.SizeDelta.X, rect.SizeDelta.Y), showFullProgress: false, out presenter.m_view);
        pill.Add(new Button { Transition = ControlTransition.None });
        return new("Wallet", rect: rect) { presenter, pill.Lit(Corners.Round).With(out presenter.m_buttonWidget) };
    }

    protected override void InternalInitialization()
    {
        base.InternalInitialization();
        // The emitted value is ignored. IsOnOffer is asked anew at each signal, so the button
        // takes presses only while the offer itself says it runs.
        LifeTimeDisposables.Add(Offer.TimerExpiredReactive.Subscribe(_ => m_buttonWidget.Interactable = Offer.IsOnOffer));
        LifeTimeDisposables.Add(m_buttonWidget.EventButtonClick.Subscribe(_ => Offer.ShowOfferPopup()));
    }
}
