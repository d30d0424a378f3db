/*
 * Keeps the global boosters as records in GameBoosterStorageModel, at most one activated record
 * being found per type. Adding writes a record, ActivateGlobalBoosters later lets the waiting ones
 * arrive through BoosterActivation, and removing takes the record out again. Changes of status are
 * saved first and then announced with GlobalBoosterStatusChangedSignal.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Rewards;

/// <summary>The boosters that hold in all levels and between them, until whoever gave them takes them back.</summary>
public sealed class GlobalBoosterCore(GameBoosterStorageModel storageModel, GameBoosterDataProvider dataProvider, SignalBus signalBus, BoosterActivation activation)
{
    List<GlobalBoosterStorageData> Records => storageModel.Data.GlobalBoosters;

    /// <summary>From the moment it is added, also before it was seen to arrive.</summary>
    public bool IsGlobalBoosterActive(EGameBoosterType type) => FindRecord(type) is not null;

    public void AddGlobalBooster(string boosterId)
    {
        // The type decides, not the id: once a type is activated, another booster of that type is
        // ignored, as is an id without a global config.
        if (dataProvider.GetGlobalBoosterConfig(boosterId) is not { } config || FindRecord(config.BoosterType) is { IsActivated: true }) return;
        Records.Add(new() { BoosterId = config.ID, BoosterType = config.BoosterType, IsActivated = config.AutoActivated });
        // A booster that activates itself is announced at once; the others are only saved and wait
        // for ActivateGlobalBoosters.
        if (config.AutoActivated) Announce(config, isActive: true);
        else storageModel.Save();
    }

    public void RemoveGlobalBooster(string boosterId)
    {
        if (dataProvider.GetGlobalBoosterConfig(boosterId) is not { } config || FindRecord(config.BoosterType) is not { } record) return;
        // A new record has an ActivatedCount of 1, so its first removal brings it to 0 and drops
        // it.
        if (--record.ActivatedCount <= 0) Records.Remove(record);
        Announce(config, isActive: false);
    }

    public async Task ActivateGlobalBoosters()
    {
        try
        {
            // Runs over a copy, because boosters can be added or removed during the await, and
            // changing the list would break its enumeration.
            foreach (var record in Records.ToArray())
            {
                // Checked again for each record, since one may have been taken back while an
                // earlier one was arriving.
                if (record.IsActivated || !Records.Contains(record) || dataProvider.GetGlobalBoosterConfig(record.BoosterId) is not { } config) continue;
                await activation.ActivateBooster(config, () => record.IsActivated = true, onUsed: null);
                // Saves the IsActivated set by the callback, and reports false if the record was
                // removed during its arrival.
                Announce(config, isActive: Records.Contains(record));
            }
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
    }

    void Announce(GlobalBoosterConfig config, bool isActive)
    {
        storageModel.Save();
        signalBus.TryFire(new GlobalBoosterStatusChangedSignal(config.BoosterType, isActive));
    }

    GlobalBoosterStorageData? FindRecord(EGameBoosterType type)
    {
        foreach (var record in Records)
            if (record.BoosterType == type) return record;
        return null;
    }
}
