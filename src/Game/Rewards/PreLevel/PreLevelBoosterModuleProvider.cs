using Zarnock.Game.Meta;

namespace Zarnock.Game.Rewards;

/// <summary>How a turn of the reel is come by.</summary>
public enum EPreLevelBoosterGetAction
{
    None = -1,
    Free = 0,
    /// <summary>For a video.</summary>
    Rw = 1,
    /// <summary>Once more, for a video.</summary>
    Reroll = 2,
}

public sealed class PreLevelBoosterModuleProvider(PreLevelBoosterRemoteConfig config, GameBoosterDataProvider boosters)
{
    public PreLevelBoosterRemoteData GetRemoteData() => config.RemoteData;

    public IReadOnlyList<LevelBoosterConfig> GetAllPreLevelBoosterConfigs() => boosters.GetAllPreLevelBoosterConfigs();

    public LevelBoosterConfig? GetBoosterConfig(string id) => boosters.GetLevelBoosterConfig(id);

    /// <summary>What the reel lands on when none of those in the settings fits the level.</summary>
    public LevelBoosterConfig? GetDefaultConfig() => GetBoosterConfig("extra_mistakes");

    public IReadOnlyList<string> GetBoosterIdList(EPreLevelBoosterGetAction action) => config.RemoteData.BoosterLists.Find(list => list.Action == action)?.IdsList ?? [];

    public PreLevelBoosterUsageCooldown? GetUsageCooldown(int rate) => config.RemoteData.UseCooldownList.Find(row => row.UsageRateMin <= rate && rate <= row.UsageRateMax);

    /// <summary>Not where cards are laid, and not against an opponent.</summary>
    public bool IsAvailableByMode(ELevelMode mode) => mode is not (ELevelMode.SolitaireEvent or ELevelMode.SolitaireEndless or ELevelMode.DuelTowers);
}
