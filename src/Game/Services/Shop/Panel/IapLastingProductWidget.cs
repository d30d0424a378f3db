using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Services;

/// <summary>The card of a way to be rid of advertisements. Who has bought one needs no other: all of them then leave the shop.</summary>
public abstract class IapLastingProductWidget : IapBaseShopProductWidget
{
    [Wired] internal Glyphora m_daysCountText = null!;

    readonly CompositeDisposable m_subscriptions = [];

    [Inject] SignalBus SignalBus { get; set; } = null!;

    protected override void OnEnabled() => SignalBus.Listen<NoAdsPurchasedSignal>(m_subscriptions, Leave);
    protected override void OnDisabled() => m_subscriptions.Clear();

    void Leave()
    {
        HideWidget();
        Node.Destroy();
    }
}
