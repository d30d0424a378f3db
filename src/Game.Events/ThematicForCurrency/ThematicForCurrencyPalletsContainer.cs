/*
 * Applies the palette of the current book whenever the event becomes active. The end of the event
 * is ignored, so the last colours stay.
 */
using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Events.ThematicForCurrency;

/// <summary>Dresses all below it in the colours of the book that can be bought.</summary>
public sealed class ThematicForCurrencyPalletsContainer : PellorPaletteBindersContainer
{
    IDisposable? m_subscription;

    [Inject] ThematicForCurrencyLifetimeController Lifetime { get; set; } = null!;
    [Inject] ThematicForCurrencyEventController Books { get; set; } = null!;

    public ThematicForCurrencyPalletsContainer() => m_initializeAtStart = true;

    public override void Initialize()
    {
        base.Initialize();
        // Initialize may run again. Without this, each run would leave one more subscription
        // behind, and all of them would apply the palette.
        m_subscription?.Dispose();
        // Subscribing delivers the current value at once, so a running event is dressed without
        // waiting for a change.
        m_subscription = Lifetime.IsEventActiveReactive.Subscribe(isActive =>
        {
            if (isActive) Initialize(Books.GetCurrentThematicsEventName());
        });
    }

    protected override void OnDestroyed() => m_subscription?.Dispose();
}
