using Zarnock.Engine.Composition;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using static Zarnock.Game.Events.ThematicForCurrency.ThematicForCurrencyConstants.Analytics;

namespace Zarnock.Game.Events.ThematicForCurrency;

/// <summary>Tells with the reports of a level what it cost, and with those of the gift's video what that is for.</summary>
public sealed class ThematicForCurrencyAnalyticsParameters(LevelModeProvider levelModeProvider, Container container)
    : IAnalyticsEventParametersProvider, ICustomAnalyticsEventParameters
{
    bool m_isClaimCurrencyEvent;

    // Found late: the settings know the events, and those report.
    ThematicForCurrencySettingsProvider Settings => field ??= container.Resolve<ThematicForCurrencySettingsProvider>();

    public void SetClaimCurrencyEventStatus(bool isActive) => m_isClaimCurrencyEvent = isActive;

    public Dictionary<string, object>? GetEventParameters(EAnalyticsEvent analyticsEvent, BaseLevelData levelData) =>
        analyticsEvent is EAnalyticsEvent.StartLevel or EAnalyticsEvent.CompleteLevel or EAnalyticsEvent.FailLevel or EAnalyticsEvent.MadeMistake
        && levelModeProvider.GetCurrentLevelMode() == ELevelMode.ThematicForCurrencyEvent
            ? new() { ["event_currency"] = Settings.CurrentLevelCost }
            : null;

    public Dictionary<string, object>? GetParameters(string analyticsName) => m_isClaimCurrencyEvent ? new() { ["reward_type"] = CurrencyRewardType } : null;
}
