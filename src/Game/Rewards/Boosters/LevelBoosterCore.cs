using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Rewards;

/// <summary>The boosters of the level that is played, or about to be. Without such a level there are none, and none can be added.</summary>
public sealed class LevelBoosterCore(GameBoosterStorageModel storageModel, GameBoosterDataProvider dataProvider, SignalBus signalBus, BoosterActivation activation)
    : ILevelBoosterCore, IPreLoadInit
{
    static readonly List<LevelBoosterStorageData> s_none = [];

    readonly HashSet<LevelBoosterStorageData> m_arriving = [];
    string m_levelId = "";
    ELevelMode m_levelMode;

    public ReactiveCommand<EGameBoosterType> BoosterActivatedCommand { get; } = new();
    public BaseLevelData? LevelData { get; private set; }
    public int Order => 0;

    GameBoosterStorage Storage => storageModel.Data;
    List<LevelBoosterStorageData> Records => Storage.ActivatedBoosters.GetValueOrDefault(m_levelId, s_none);

    public void SetLevelData(BaseLevelData? levelData) => (LevelData, m_levelId) = (levelData, levelData?.GetLevelId() ?? "");

    public void SetLevelMode(ELevelMode levelMode) => m_levelMode = levelMode;

    public bool IsBoosterActive(EGameBoosterType type) => FindRecord(type) is { IsActivated: true, Used: false };

    public int GetActiveBoosterCount(EGameBoosterType type) => FindRecord(type)?.Count ?? 0;

    /// <summary>Whatever has become of it.</summary>
    public bool HasBooster(EGameBoosterType type) => FindRecord(type) is not null;

    public bool HasBooster(string boosterId) => FindFitting(boosterId) is not null && Records.Exists(record => record.BoosterId == boosterId);

    /// <summary>All that the level has, whatever has become of them.</summary>
    public List<LevelBoosterConfig> GetActivatedLevelBoosters() =>
        [.. Records.Select(record => dataProvider.GetLevelBoosterConfig(record.BoosterId)).OfType<LevelBoosterConfig>()];

    public bool CanActivateBoosterOnLevel(EGameBoosterType type) => m_levelId != ""
        && !GetActivatedLevelBoosters().Exists(config => dataProvider.GetBoosterActivationBlockers(type).Contains(config.BoosterType))
        && !dataProvider.GetIgnoredLevelModes(type).Contains(m_levelMode);

    /// <summary>A level has one booster of a kind: who gives a second only holds on to the first. What does not fit the level is passed over.</summary>
    public void AddBooster(string boosterId, BoosterGivers giver)
    {
        if (FindFitting(boosterId) is not { } config) return;
        if (FindRecord(config.BoosterType) is not { } record)
        {
            if (!CanActivateBoosterOnLevel(config.BoosterType)) return;
            record = new() { BoosterId = boosterId, BoosterType = config.BoosterType, Count = config.Count };
            Storage.ActivatedBoosters[m_levelId] = [.. Records, record];
        }
        if (record.Givers.HasFlag(giver)) return;
        record.Givers |= giver;
        record.ActivationCount++;
        storageModel.Save();
    }

    /// <summary>In all levels, lets go of what this giver holds. A booster that nobody holds works on until its level starts again.</summary>
    public void RemoveBooster(string boosterId, BoosterGivers giver)
    {
        if (dataProvider.GetLevelBoosterConfig(boosterId) is not { } config) return;
        ForgetArrival(boosterId);
        foreach (var record in Storage.ActivatedBoosters.Values.SelectMany(records => records))
        {
            if (record.BoosterType != config.BoosterType || !record.Givers.HasFlag(giver)) continue;
            record.Givers &= ~giver;
            record.ActivationCount--;
        }
        storageModel.Save();
    }

    /// <summary>What lasted for a while is over: the next time it arrives anew.</summary>
    public void ForgetArrival(string boosterId)
    {
        if (Storage.ArrivedLasting.Remove(boosterId)) storageModel.Save();
    }

    /// <summary>Spends all that can be spent.</summary>
    public void UseBoosters()
    {
        foreach (var record in Records) Use(record);
    }

    /// <summary>Lets those arrive that have not yet, one after another.</summary>
    public async Task ActivateLocalBoosters()
    {
        try
        {
            var levelId = m_levelId;
            foreach (var record in Records.OrderByDescending(record => dataProvider.GetActivationPriority(record.BoosterType)).ToArray())
                if (levelId == m_levelId && record is { IsActivated: false, ActivationCount: > 0 }) await Activate(record, levelId);
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
    }

    /// <summary>A lost level begins anew, unless the player is still to say whether it goes on.</summary>
    public void PostLoadInit()
    {
        if (Storage.FailedLevelsList.Count == 0) return;
        foreach (var levelId in Storage.FailedLevelsList) Storage.ActivatedBoosters.Remove(levelId);
        Storage.FailedLevelsList.Clear();
        storageModel.Save();
    }

    async Task Activate(LevelBoosterStorageData record, string levelId)
    {
        if (FindFitting(record.BoosterId) is not { } config) return;
        var isLasting = config.BoosterType == EGameBoosterType.HighlightSameCiphers && !record.Givers.HasFlag(BoosterGivers.Reel);
        if (isLasting && Storage.ArrivedLasting.Contains(config.ID))
        {
            OnActivated();
            return;
        }
        if (isLasting) Storage.ArrivedLasting.Add(config.ID);
        if (!m_arriving.Add(record)) return;
        try
        {
            await activation.ActivateBooster(config, OnActivated, () => Use(record));
        }
        finally
        {
            m_arriving.Remove(record);
        }

        void OnActivated()
        {
            record.IsActivated = true;
            storageModel.Save();
            signalBus.TryFire(new LevelBoosterActivatedSignal(levelId, config.BoosterType));
            BoosterActivatedCommand.Execute(config.BoosterType);
        }
    }

    void Use(LevelBoosterStorageData record)
    {
        if (!dataProvider.IsBoosterUsable(record.BoosterType)) return;
        record.Used = true;
        storageModel.Save();
    }

    LevelBoosterConfig? FindFitting(string boosterId) =>
        LevelData is not null && dataProvider.GetLevelBoosterConfig(boosterId) is { } config && config.CanActivateOnLevel(LevelData, m_levelMode) ? config : null;

    // Asked with every letter, and so without a closure.
    LevelBoosterStorageData? FindRecord(EGameBoosterType type)
    {
        foreach (var record in Records)
            if (record.BoosterType == type) return record;
        return null;
    }
}
