using System.ComponentModel;
using Zarnock.Engine.Assets;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Meta;
using Container = Zarnock.Engine.Composition.Container;

namespace Zarnock.Game.Rewards;

/// <summary>Tells whether it is time for a session of boosters, and how long the running one has left.</summary>
public sealed class SessionBoosterDataProvider(
    SessionBoosterConfig config, SessionBoosterStorageModel storageModel, IUserActivityModule userActivity, ILevelModeInfoProvider levelModeInfoProvider,
    TimeController timeController)
{
    const int ActiveDays = 7;

    public SessionBoosterRemoteData RemoteData => config.RemoteData;
    public IReadOnlyList<SessionBoosterTriggerData> Triggers => RemoteData.Triggers ?? [];
    public long Now => SessionBoosterCheats.UseLocalTime ? TimeExtensions.GetNowTimestamp() : timeController.CurrentTimestamp.CurrentValue;

    SessionBoosterStorage Storage => storageModel.Data;

    public bool IsModuleEnabled() =>
        RemoteData.IsEnabled && levelModeInfoProvider.GetLevelModeInfo(ELevelMode.Endless).GetAllCompletedLevelsCount() >= RemoteData.LevelToAvailable;

    /// <summary>It is a thank-you for playing on: the player has won as many levels today as on a usual day.</summary>
    public bool IsReadyForActivation() => IsModuleEnabled() && !Storage.IsActivated && Now >= Storage.CooldownEndedTimestamp
        && (userActivity.GetActivitySegment<LevelPassedActivitySegment>()?.GetAvgCountByActiveDays(ActiveDays) ?? 0) <= Storage.CurrentCompletedLevels;

    public bool CanReactivate() => RemoteData.ReactivateCount >= 1 && Storage.ReactivateCount < RemoteData.ReactivateCount;

    public TimeSpan GetDuration() => TimeSpan.FromMinutes(RemoteData.DurationMinutes);

    public TimeSpan GetDurationToEnd() => TimeSpan.FromSeconds(Storage.DeactivateTimestamp - Now);
}

public static class SessionBoosterCheats
{
    const string Key = "session_booster_use_local_time";

    /// <summary>Goes by the clock of the device, which a tester can set.</summary>
    public static bool UseLocalTime { get => Preferences.GetInt(Key) == 1; set => Preferences.SetInt(Key, value ? 1 : 0); }
}

public sealed class SessionBoosterDebugGame : BaseModuleDebug
{
    [Category("SESSION BOOSTER")]
    public bool UseLocalTime { get => SessionBoosterCheats.UseLocalTime; set => SessionBoosterCheats.UseLocalTime = value; }
}

public sealed class SessionBoosterDebugGameController(Container container) : BaseModuleDebugController<SessionBoosterDebugGame>(container);
