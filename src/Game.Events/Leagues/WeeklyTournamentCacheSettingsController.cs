using MemoryPack;

namespace Zarnock.Game.Events.Leagues;

/// <summary>The settings of one week, those of its combos included.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class WeeklyTournamentCachedSettingsData
{
    [MemoryPackOrder(0)] public WeeklyTournamentRemoteData RemoteData { get; set; } = new();
    [MemoryPackOrder(1)] public int DecryptedCharactersRefValue { get; set; }
    [MemoryPackOrder(2)] public ComboRemoteData ComboRemoteData { get; set; } = new();
    [MemoryPackOrder(3)] public ComboFeedbackData ComboFeedbackData { get; set; } = new();
}

/// <summary>Keeps a week on the settings with which it began.</summary>
public sealed class WeeklyTournamentCacheSettingsController(WeeklyTournamentModel model, WeeklyTournamentRemoteConfig config, ComboRemoteConfig combo)
{
    WeeklyTournamentCachedSettingsData? m_defaultData;

    /// <summary>The remote settings as they were when they were first asked for in this run.</summary>
    public WeeklyTournamentCachedSettingsData GetDefaultData() => m_defaultData ??= new()
    {
        RemoteData = config.RemoteData with { },
        DecryptedCharactersRefValue = config.DecryptedCharactersRefValue,
        ComboRemoteData = combo.ComboRemoteData with { },
        ComboFeedbackData = combo.ComboFeedbackData with { },
    };

    public WeeklyTournamentCachedSettingsData GetCachedSettings()
    {
        if (!model.Data.IsTournamentHasShown) return GetDefaultData();
        if (model.Data.CachedSettings is null && config.RemoteData.IsEnabled) CacheSettings();
        return model.Data.CachedSettings ?? GetDefaultData();
    }

    public void CacheSettings()
    {
        model.Data.CachedSettings = GetDefaultData();
        model.Save();
    }

    /// <summary>Takes over the remote settings as they are now.</summary>
    public void UpdateCachedSettings()
    {
        m_defaultData = null;
        CacheSettings();
    }
}
