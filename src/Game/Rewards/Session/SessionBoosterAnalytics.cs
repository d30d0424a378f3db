/*
 * Reports what players do with booster offers, and adds the ids of the session's boosters to level
 * events. SessionBoosterCore calls the first class when an offer is answered; the second reads the
 * stored ids when parameters are asked for.
 */
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Rewards;

public sealed class SessionBoosterAnalytics(AnalyticsProvider analyticsProvider, GetItemAnalyticsService getItemAnalyticsService)
{
    /// <summary>
    /// No ids give an empty name, one id "hint" gives "session_hint", and three ids give
    /// "session_3_boosters".
    /// </summary>
    public void SendPopupActionEvent(IReadOnlyList<string> boosterIds, string action) =>
        analyticsProvider.SendPopupActionEvent(boosterIds switch { [] => "", [var id] => $"session_{id}", _ => $"session_{boosterIds.Count}_boosters" }, action);

    /// <summary>
    /// The trigger of the offer becomes the place where the item was got; a trigger without a name
    /// here sends an empty one.
    /// </summary>
    public void SendGetItemEvent(string boosterId, ESessionBoosterTriggerType trigger) =>
        getItemAnalyticsService.SendGetItemAnalyticsEvent("session_booster", boosterId, ECostType.Free, 1, trigger switch
        {
            ESessionBoosterTriggerType.EnterMenu => "lobby",
            ESessionBoosterTriggerType.LevelFailed => "fail_level",
            ESessionBoosterTriggerType.LevelDowntime => "inside_level",
            ESessionBoosterTriggerType.Reactivate => "restart",
            _ => "",
        }, productId: "");
}

public sealed class SessionBoosterAnalyticsEventParametersProvider(SessionBoosterStorageModel storageModel) : IAnalyticsEventParametersProvider
{
    /// <summary>
    /// Several ids are joined by commas, as in "a,b". Events other than start, completion and
    /// failure of a level get null.
    /// </summary>
    public Dictionary<string, object>? GetEventParameters(EAnalyticsEvent analyticsEvent, BaseLevelData levelData) =>
        analyticsEvent is EAnalyticsEvent.StartLevel or EAnalyticsEvent.CompleteLevel or EAnalyticsEvent.FailLevel
            ? new() { ["session_booster"] = string.Join(',', storageModel.Data.ActivatedBoostersList) }
            : null;
}
