using Zarnock.Game.Analytics;
using Zarnock.Game.Features.Offers;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Flow;

/// <summary>Reports which offers follow a defeat, and what the player makes of each.</summary>
public sealed class ReviveAnalytics(
    IAnalytics analytics, ReviveRemoteConfig remoteConfig, AnalyticsProvider analyticsProvider, ISkipItPlacementProvider skipItPlacementProvider,
    GetItemAnalyticsService getItemAnalyticsService)
{
    const string FirstSkipIt = SkipItsConstants.FirstSkipItRevivePopupId, RestartId = "pop_up_revive_restart";

    string m_revivesQueue = "";

    /// <summary>A countdown runs.</summary>
    public bool IsTimerActive { get; set; }

    /// <summary>The popup on screen is the first ever that offers a skip-it, which is a gift.</summary>
    public bool IsFirstSkipItPopup { get; set; }

    bool HasSkipIts => skipItPlacementProvider.IsSkipItAvailableAtPlacement(SkipItPlacementType.Revive);

    public void SetRevivesQueue(IEnumerable<RevivePopupType> queue) => m_revivesQueue = GetPopupsIds(queue);

    public string GetPopupsIds(IEnumerable<RevivePopupType> queue) => $"[{string.Join(", ", queue.Select((type, index) =>
        HasSkipIts ? (index == 0 && IsFirstSkipItPopup ? FirstSkipIt : GetSkipItPopupIdByType(type))
        : type == RevivePopupType.Timer ? $"{GetTimerId(isActive: true)}, {GetTimerId(isActive: false)}"
        : GetPopupIdByType(type)))}]";

    public string GetPopupIdByType(RevivePopupType popupType) => HasSkipIts ? GetSkipItPopupIdByType(popupType) : popupType switch
    {
        RevivePopupType.Timer => GetTimerId(IsTimerActive),
        RevivePopupType.StreakTournaments => "pop_up_revive_streaktournament",
        RevivePopupType.Fireworks => "pop_up_revive_fireworks",
        RevivePopupType.Revive => "pop_up_revive",
        RevivePopupType.Restart => RestartId,
        _ => throw new ArgumentOutOfRangeException(nameof(popupType), popupType, null),
    };

    /// <summary>The same for the popup on screen, which may be the first of its kind.</summary>
    public string GetShownPopupId(RevivePopupType popupType) => IsFirstSkipItPopup ? FirstSkipIt : GetPopupIdByType(popupType);

    public static string GetSkipItPopupIdByType(RevivePopupType revivePopupType) => revivePopupType switch
    {
        RevivePopupType.Timer => "skipit_timer_revive_popup",
        RevivePopupType.StreakTournaments => "skipit_streak_tournament_revive_popup",
        RevivePopupType.Fireworks => "skipit_fireworks_revive_popup",
        RevivePopupType.Revive => "skipit_revive_popup",
        RevivePopupType.Restart => RestartId,
        _ => throw new ArgumentOutOfRangeException(nameof(revivePopupType), revivePopupType, null),
    };

    public void SendPopupAction(RevivePopupType popupType, string action) => analytics.CustomEvent("popup_action",
        new() { ["popup_link_id"] = GetShownPopupId(popupType), ["action"] = action, ["ux_flow"] = m_revivesQueue });

    public void SendOfferShowPopupEvent(RevivePopupType popupType)
    {
        if (!HasSkipIts)
        {
            SendOffer("fail_level", "rewarded");
        }
        else if (IsFirstSkipItPopup)
        {
            SendOffer(FirstSkipIt, "skipit");
            getItemAnalyticsService.SendGetItemAnalyticsEvent("skipit", "skipit", "free", 1, FirstSkipIt, "");
        }
        else if (popupType != RevivePopupType.Restart)
        {
            SendOffer(GetSkipItPopupIdByType(popupType), "skipit");
        }
    }

    void SendOffer(string popupName, string type) => analyticsProvider.SendOfferShowPopupEvent(popupName, type, "level", 0, "", isFail: true);

    string GetTimerId(bool isActive) =>
        $"pop_up_revive_timer_{(remoteConfig.ReviveRemoteData.UseHonestRevive ? "honest" : "dishonest")}_{(isActive ? "active" : "expired")}";
}
