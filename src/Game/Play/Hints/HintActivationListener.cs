using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens.Activities;

namespace Zarnock.Game.Play.Hints;

/// <summary>Goes out of the way while the player chooses a cell for a hint.</summary>
public sealed class HintActivationListener : UiComponent
{
    [Wired] internal ActivitySource m_activity = null!;

    readonly CompositeDisposable m_subscriptions = [];

    [Inject] SignalBus SignalBus { get; set; } = null!;

    protected override void OnAwake() => SignalBus.Listen<HintStatusChangedSignal>(m_subscriptions, OnStatusChanged);

    protected override void OnDestroyed() => m_subscriptions.Clear();

    void OnStatusChanged(HintStatusChangedSignal signal) => m_activity.SetActive(!signal.IsActive);
}
