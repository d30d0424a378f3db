using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Panels;

/// <summary>Takes a popup out of sight while another is shown that it has led to: else the edges of its card look out behind that one.</summary>
sealed class MakesWay(CanvasGroup whole, Predicate<AbstractUiPanel> isNext) : Component
{
    readonly CompositeDisposable m_subscriptions = [];

    [Inject] SignalBus Signals { get; set; } = null!;

    protected override void OnEnabled()
    {
        Signals.Listen<ShowPanelSignal>(m_subscriptions, OnShown);
        Signals.Listen<HidePanelSignal>(m_subscriptions, OnHidden);
    }

    protected override void OnDisabled() => m_subscriptions.Clear();

    void OnShown(ShowPanelSignal signal)
    {
        if (isNext(signal.Panel)) whole.Alpha = 0;
    }

    void OnHidden(HidePanelSignal signal)
    {
        if (isNext(signal.Panel)) whole.Alpha = 1;
    }
}
