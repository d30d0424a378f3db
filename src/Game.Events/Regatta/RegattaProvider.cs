using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Regatta;

/// <summary>Tells how the race stands by the settings with which it began, when it ends, and whether another may follow. All times are UTC.</summary>
public sealed class RegattaProvider(
    RegattaDataModel model, RegattaRemoteConfig config, RegattaBotsConfig botsConfig, EventPanelShowProcessor panels,
    IUserSegmentationModule segmentation, IEventSettingFixation fixation, EventsModuleDataProvider events, IEventFirstStreamModule firstStream, GameTime time)
{
    // Not in the constructor: it asks the events what is running.
    [Inject(Optional = true)] IAlbumRegattaRewardProvider? Album { get; set; }

    RegattaActivityData Activity => model.Activity;

    public RegattaRemoteData GetRemoteData() => GetRemoteData(model.Data.CurrentRegattaId);
    public RegattaRemoteData GetRemoteData(string eventId) => GetFixedSettings(eventId)?.RegattaRemoteData ?? config.RemoteData;

    public RegattaBotSettings? GetBotSettings(ETournamentBotDifficulty difficulty) =>
        (GetFixedSettings(model.Data.CurrentRegattaId)?.BotsSettings ?? botsConfig.BotsSettings).Find(bot => bot.Difficulty == difficulty);

    public string GetEventVersion(string eventId) => fixation.GetEventSettingsFixationController(EEventCategory.Regatta)?.GetEventVersion(eventId) ?? "";

    public int GetBotsSegmentationGroup() => segmentation.GetUserSegment(SegmentationType.LevelActivity)?.GetGroup(SegmentationPlacement.RegattaBots) ?? -1;

    public int GetCountWinningPlaces() => GetRemoteData().RewardData.Count;

    /// <summary>Over the line, in whichever place.</summary>
    public bool IsPlayerWinning() => model.User is { IsCompleted: true };

    /// <summary>There is no prize left. Where there never was one, the player may still race.</summary>
    public bool IsBotsWinning() => model.Data.BotsProgressData.Count(bot => bot.IsCompleted) >= Math.Max(GetCountWinningPlaces(), 1);

    public bool IsRegattaCompleted() => IsBotsWinning() || IsPlayerWinning();

    /// <summary>What a place gives, from 1, with a pack of cards while an album is collected.</summary>
    public List<RewardData> GetRewards(int place) =>
        Album?.GetAlbumRewardForRegatta(place - 1) is { } pack ? [.. GetOwnRewards(place), pack] : GetOwnRewards(place);

    public DateTime GetCurrentRegattaStartDate() =>
        TimeExtensions.GetDateTimeFromTimestamp(Activity.ActivityCount < 2 ? Activity.ActivityStartDate : Activity.RestartDate);

    /// <summary>The calendar may end a race before its hours are over.</summary>
    public DateTime GetEndDateTime()
    {
        var start = GetCurrentRegattaStartDate();
        var end = firstStream.EndWithDay(start, start.AddHours(GetRemoteData().DurationHours));
        return events.GetEventById(model.Data.CurrentRegattaId)?.EndDateTime is { } last && last < end ? last : end;
    }

    /// <summary>Never below zero.</summary>
    public TimeSpan GetDurationToEnd() => model.IsRegattaActive && GetEndDateTime() > time.UtcNow ? GetEndDateTime() - time.UtcNow : TimeSpan.Zero;

    public DateTime GetRestartDateTime() => TimeExtensions.GetDateTimeFromTimestamp(Activity.RestartDate);

    /// <summary>Below zero once the moment has passed.</summary>
    public TimeSpan GetDurationToRestart() => GetRestartDateTime() - time.UtcNow;

    /// <summary>The events of a player's first days come once.</summary>
    public bool CanRestartRegatta() =>
        Activity is { CanRestart: true, IsPlayerWin: true } && !firstStream.IsActiveAndEnabled()
        && TimeExtensions.GetDateTimeFromTimestamp(Activity.ActivityStartDate).Date == time.UtcNow.Date
        && GetRemoteData() is { IsRegattaEnabled: true } settings
        && (time.UtcNow.Date.AddDays(1) - GetRestartDateTime()).TotalHours > settings.RestartTimeLimitHours
        && Activity.ActivityCount - 1 < settings.RestartCount;

    /// <summary>Another race, from now until midnight.</summary>
    public EventScheduleData GetScheduleDataForRestart()
    {
        var entry = EventScheduleData.Between(
            time.UtcNow, time.UtcNow.Date.AddDays(1), RegattaConstants.RegattaName, $"{Activity.StartId}-{Activity.ActivityCount}");
        entry.EndOfSetTime = entry.EndTime;
        return entry;
    }

    public PopupStackData GetRegattaPopupStackData() => panels.GetStackData(
        EEventResourcesType.EventPanel, new BaseEventPanelData(model.Data.CurrentRegattaName, model.Data.CurrentRegattaId), RegattaConstants.EventPanelPriority);

    public PopupStackData GetUnlockRegattaPopupStackData() =>
        new() { PanelGuid = panels.GetResourcesPanelGuid(Activity.StartName, EEventResourcesType.UnlockPopup), Priority = RegattaConstants.UnlockPanelPriority };

    List<RewardData> GetOwnRewards(int place)
    {
        var settings = GetRemoteData();
        var rewards = settings.RewardData.ElementAtOrDefault(place - 1)?.Rewards ?? [];
        if (!settings.SegmentReward) return [.. rewards];

        var group = segmentation.GetUserSegment(SegmentationType.BoosterUsing)?.GetGroup(SegmentationPlacement.RegattaUsingBoosters) ?? -1;
        if (group >= 0 && group < settings.SegmentedRewards.Count)
            return rewards.ConvertAll(reward => new RewardData { RewardType = reward.RewardType, RewardId = reward.RewardId, Value = settings.SegmentedRewards[group] });

        Log.Error($"No rewards setting for segment group '{group}'");
        return [.. rewards];
    }

    RegattaFixationSettingsData? GetFixedSettings(string eventId) => string.IsNullOrEmpty(eventId) ? null
        : fixation.GetEventSettingsFixationController(EEventCategory.Regatta)
            ?.GetRecordedSettings<RegattaEventSettingsFixationStorageData>(eventId)?.FixationSettingsData;
}

public sealed class RegattaRestartDataProvider(RegattaDataModel model) : IRestartableEvent
{
    public string EventName => RegattaConstants.RegattaName;

    public bool CanRestart() => model.Activity.CanRestart;
}
