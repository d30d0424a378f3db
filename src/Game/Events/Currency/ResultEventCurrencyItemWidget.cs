using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events;

/// <summary>The tokens of a level among what a result shows. The plain item credits them at once, the multiplying one when it is claimed.</summary>
public sealed class ResultEventCurrencyItemWidget : BaseResultCurrencyItemWidget
{
    [Wired] internal Image m_eventCurrencyIconImage = null!;
    string m_eventName = "";
    int m_collectedCurrency;

    [Inject] EventCurrencyController Currency { get; set; } = null!;
    [Inject] EventVisualController VisualController { get; set; } = null!;
    [Inject] EventsModuleDataProvider Events { get; set; } = null!;
    [Inject] LevelModeProvider LevelModeProvider { get; set; } = null!;
    [Inject] SignalBus Signals { get; set; } = null!;
    [Inject] UIManager UIManager { get; set; } = null!;

    public override bool IsActive() => LevelModeProvider.GetCurrentLevelMode() == ELevelMode.Endless && m_collectedCurrency != 0;
    public override int GetMultiplier() => m_isMultiplier ? Events.ExtraEventCurrencyMultiplier : 1;
    public override int GetCurrentCount() => m_collectedCurrency * GetMultiplier();

    public override void Initialize(BaseLevelData levelData, int attemptsCount)
    {
        base.Initialize(levelData, attemptsCount);
        m_eventName = Events.GetFirstCurrencyEvent()?.EventName ?? "";
        m_collectedCurrency = Currency.GetClaimedCurrency(m_eventName, LevelId);
        Node.ActiveSelf = IsActive();
        if (m_eventName == "") return;
        UpdateCurrentCount();
        m_eventCurrencyIconImage.Sprite = VisualController.GetVisualConfig(m_eventName)?.CurrencyIcon;
        if (!m_isMultiplier) Currency.AddCurrency(LevelId, multiplier: 1);
        UIManager.ShowPanel<EventCurrencyResultPanel>(new EventCurrencyResultPanelData(m_eventName));
    }

    public override void ShowWidget()
    {
        if (IsActive()) base.ShowWidget();
        else Node.ActiveSelf = false;
    }

    public override void PlayClaimAnimation(Action endCallback)
    {
        // Whether the plain amount has reached the event by now depends on the items beside this one.
        var credited = m_collectedCurrency - Currency.GetClaimedCurrency(m_eventName, LevelId);
        if (IsActive() && m_isMultiplier)
        {
            Currency.ClaimCurrencyAtLevelByEventCategory(LevelId, m_eventName, GetCurrentCount() - m_collectedCurrency);
            Currency.AddCurrency(LevelId, multiplier: 1);
        }
        if (!IsActive() || !UIManager.IsShow<EventCurrencyResultPanel>())
        {
            endCallback();
            return;
        }
        Signals.TryFire(new EventCurrencyResultAwaiter(m_startFlyPoint ?? Node, credited, GetCurrentCount(), () =>
        {
            UIManager.HidePanel<EventCurrencyResultPanel>();
            endCallback();
        }));
    }
}
