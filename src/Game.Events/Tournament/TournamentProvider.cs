/*
 * Stands between the tournament's settings and those who need them. The event id in storage
 * chooses the record, so the same call may answer differently once that id is set or cleared. The
 * overloads with an id serve callers that name the event themselves, and the visual lookup goes
 * from place to reward to picture.
 */
using System.Diagnostics.CodeAnalysis;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Tournament;

/// <summary>Tells the settings with which the running tournament began, or, while none runs, those that hold now.</summary>
public sealed class TournamentProvider(
    TournamentRemoteConfig config, TournamentStorageModel storage, TournamentRewardVisualConfig visuals, BotsProvider bots, IEventSettingFixation fixation)
{
    public bool IsTournamentEnabled => GetRemoteData().IsTournamentEnabled;

    IEventSettingsFixationController? Fixation => fixation.GetEventSettingsFixationController(EEventCategory.Tournament);

    public TournamentRemoteData GetRemoteData() => GetRemoteData(storage.Data.TournamentEventId);

    /// <summary>
    /// An empty id, a missing record and a record without data all lead to the present config,
    /// which is gathered anew on each call.
    /// </summary>
    public TournamentRemoteData GetRemoteData(string eventId) =>
        (string.IsNullOrEmpty(eventId) ? null : Fixation?.GetRecordedSettings<TournamentEventSettingsFixationStorageData>(eventId)?.RemoteData)
        ?? GetDefaultData();

    public TournamentRemoteData GetDefaultData() => config.CreateRemoteData(bots);
    public string GetEventVersion(string eventId) => Fixation?.GetEventVersion(eventId) ?? "";
    public int GetPointCountByWin() => GetRemoteData().TournamentLevelPointsCount;
    public TournamentBotRemoteData GetTournamentBotRemoteData() => GetRemoteData().TournamentBotRemoteData;
    public TournamentBotRemoteData GetTournamentBotRemoteData(string eventId) => GetRemoteData(eventId).TournamentBotRemoteData;
    public List<TournamentRemoteRewardData> GetTournamentRewardRemoteData() => GetRemoteData().TournamentRewardRemoteData;
    public BotsCategoryData? GetBotsCategoryData(string categoryName) => bots.GetBotsCategoryData(GetRemoteData().BotsData, categoryName);

    /// <summary>
    /// Places must match exactly, so a place without an entry has no reward; of two entries for one
    /// place the first counts.
    /// </summary>
    public bool TryGetRewardData(int place, [NotNullWhen(true)] out TournamentRemoteRewardData? reward) =>
        (reward = GetTournamentRewardRemoteData().Find(data => data.Place == place)) is not null;

    public bool TryGetRewardVisualData(int place, [NotNullWhen(true)] out TournamentRewardVisualData? visual)
    {
        // Needed because the second lookup, which would set it, is skipped when the place has no
        // reward.
        visual = null;
        return TryGetRewardData(place, out var reward) && visuals.TryGetVisualData(reward.RewardType, out visual);
    }
}
