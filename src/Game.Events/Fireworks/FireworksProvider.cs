using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.Fireworks;

/// <summary>Answers by the settings with which the run began, or by what a developer has put in their place.</summary>
public sealed class FireworksProvider(
    FireworksRemoteConfig config, FireworksDataModel model, LevelModeProvider levelModeProvider, IEventSettingFixation fixation,
    EventsModuleDataProvider events, GameTime time)
{
    /// <summary>Also when there is no run.</summary>
    public bool IsExpired => model.Data.IsEventExpired || events.GetEventByName(FireworksConstants.EventName)?.IsEventExpired() != false;

    FireworksDebugData? Debug => model.Data.DebugData is { Enabled: true } debug ? debug : null;

    public FireworksRemoteData GetRemoteData() => GetRemoteData(model.Data.EventId);

    public FireworksRemoteData GetRemoteData(string eventId) => eventId == "" ? config.RemoteData
        : fixation.GetEventSettingsFixationController(EEventCategory.Fireworks)
            ?.GetRecordedSettings<FireworksEventSettingsFixationStorageData>(eventId)?.RemoteData ?? config.RemoteData;

    public bool IsEventAvailable() => GetRemoteData().IsFireworksEnabled;
    public bool IsLevelModeAvailable() => GetRemoteData().AvailableLevelModes.Contains(levelModeProvider.GetCurrentLevelMode());
    public int GetLevelsToActivateBooster() => GetRemoteData().LevelsToActivateBooster;
    public int GetRevealCharactersCount() => Debug?.RevealCharactersCount ?? GetRemoteData().CharactersToReveal;
    public float GetPercentile() => Debug?.Percentile ?? GetRemoteData().RevealPercentile;
    public float GetBoosterDurationMinutes() => Debug?.BoosterDurationMinutes ?? GetRemoteData().BoosterDurationMinutes;
    public bool IsTimedBooster() => GetBoosterDurationMinutes() > 0;

    /// <summary>When the last booster ends. One that isn't timed has no end.</summary>
    public DateTime? GetBoosterEnd() =>
        IsTimedBooster() ? TimeExtensions.GetDateTimeFromTimestamp(model.Data.BoosterActivationDateTimestamp).AddMinutes(GetBoosterDurationMinutes()) : null;

    /// <summary>Never below zero. No rocket flies after the event.</summary>
    public TimeSpan GetBoosterDuration()
    {
        var end = events.GetEventByName(FireworksConstants.EventName)?.EndDateTime is { } last && last < GetBoosterEnd() ? last : GetBoosterEnd();
        return end > time.UtcNow ? end.Value - time.UtcNow : TimeSpan.Zero;
    }
}
