using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events;

/// <summary>The tokens of a level among what a result shows. The event has them since the last letter: here they are seen to reach it, and may become more.</summary>
public sealed class ResultEventCurrencyItemWidget : BaseResultCurrencyItemWidget
{
    [Wired] internal Image m_eventCurrencyIconImage = null!;
    string m_eventName = "";
    int m_collectedCurrency;

    [Inject] EventCurrencyController Currency { get; set; } = null!;
    [Inject] EventVisualController VisualController { get; set; } = null!;
    [Inject] EventsModuleDataProvider Events { get; set; } = null!;
    [Inject] SignalBus Signals { get; set; } = null!;
    [Inject] UIManager UIManager { get; set; } = null!;

    public override bool IsActive() => m_collectedCurrency > 0;
    public override int GetMultiplier() => m_isMultiplier ? Events.ExtraEventCurrencyMultiplier : 1;
    public override int GetCurrentCount() => m_collectedCurrency * GetMultiplier();

    public override void Initialize(BaseLevelData levelData, int attemptsCount)
    {
        base.Initialize(levelData, attemptsCount);
        (m_eventName, m_collectedCurrency) = Currency.LastWon;
        Node.ActiveSelf = IsActive();
        if (m_eventName == "") return;
        UpdateCurrentCount();
        if (VisualController.GetVisualConfig(m_eventName)?.CurrencyIcon is { } icon) m_eventCurrencyIconImage.Sprite = icon;
        if (!m_isMultiplier) UIManager.ShowPanel<EventCurrencyResultPanel>(new EventCurrencyResultPanelData(m_eventName));
    }

    public override void ShowWidget()
    {
        if (IsActive()) base.ShowWidget();
    }

    public override void PlayClaimAnimation(Action endCallback)
    {
        var extra = GetCurrentCount() - m_collectedCurrency;
        if (extra > 0)
        {
            Currency.ClaimCurrencyAtLevelByEventCategory(LevelId, m_eventName, extra);
            Currency.AddCurrency(LevelId, multiplier: 1);
            Signals.TryFire(new EventCurrencyCollectedSignal(extra));
        }
        if (!UIManager.IsShow<EventCurrencyResultPanel>())
        {
            endCallback();
            return;
        }
        Signals.TryFire(new EventCurrencyResultAwaiter(m_startFlyPoint ?? Node, m_collectedCurrency, GetCurrentCount(), () =>
        {
            UIManager.HidePanel<EventCurrencyResultPanel>();
            endCallback();
        }));
    }
}
