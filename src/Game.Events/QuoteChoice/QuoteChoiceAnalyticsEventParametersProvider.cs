/*
 * Adds the event's own values to analytics reports, but only while the event is active and the
 * current level mode is this one. Level reports take mood and length from the stored level data,
 * while GetParameters gives the reward type last set through SetRewardTypeName.
 */
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>Tells with a level what the reels showed, and with a video what it is watched for.</summary>
public sealed class QuoteChoiceAnalyticsEventParametersProvider(
    QuoteChoiceStorageModel storage, QuoteChoiceLifetimeController lifetime, LevelModeProvider levelModeProvider)
    : IAnalyticsEventParametersProvider, ICustomAnalyticsEventParameters
{
    /// <summary>
    /// Stays until it is set again; while it is empty, no reward type is reported.
    /// </summary>
    string m_rewardType = "";

    bool IsPlayed => lifetime.IsEventActiveReactive.CurrentValue && levelModeProvider.GetCurrentLevelMode() == ELevelMode.QuoteChoice;

    public void SetRewardTypeName(string rewardType) => m_rewardType = rewardType;

    /// <summary>
    /// The or patterns all belong to the is, so IsPlayed guards each of the six events; any other
    /// event gets null.
    /// </summary>
    public Dictionary<string, object>? GetEventParameters(EAnalyticsEvent analyticsEvent, BaseLevelData levelData) =>
        IsPlayed && analyticsEvent is EAnalyticsEvent.StartLevel or EAnalyticsEvent.CompleteLevel or EAnalyticsEvent.FailLevel
            or EAnalyticsEvent.StartSubLevel or EAnalyticsEvent.CompleteSubLevel or EAnalyticsEvent.FailSubLevel
            ? new()
            {
                ["level_mood"] = storage.CurrentLevelData.Mood.ToString().ToLowerInvariant(),
                ["level_length"] = storage.CurrentLevelData.Length.ToString().ToLowerInvariant(),
            }
            : null;

    public Dictionary<string, object>? GetParameters(string analyticsName) =>
        IsPlayed && m_rewardType != "" ? new() { ["reward_type"] = m_rewardType } : null;
}
