using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Flow;

/// <summary>
/// The player's lives. A lost level costs one; they come back one by one, also while the game is closed. A defeat only marks a life as spent:
/// it is taken when the defeat is settled, or at the next start if it never was.
/// </summary>
public sealed class EnergyController(EnergyConfig energyConfig, EnergyStorageModel energyStorageModel, IGameBoosterCore gameBoosterCore, GameTime time)
    : ITickable, IPreLoadInit
{
    bool m_timerStarted, m_initialized;

    public event Action? OnEnergyCountChanged;

    /// <summary>Raised each frame while lives come back.</summary>
    public event Action? OnEnergyTimerTick;

    public int Order => 0;
    public int MaxEnergyCount => energyConfig.MaxEnergyCount;
    public int CurrentEnergyCount => Storage.CurrentEnergy;
    public bool IsEnergyFull => CurrentEnergyCount >= MaxEnergyCount;

    /// <summary>Lives cost nothing for a while.</summary>
    public bool IsInfinityLife => gameBoosterCore.IsGameBoosterActive(EGameBoosterType.InfinityLife);

    /// <summary>Until the next life.</summary>
    public TimeSpan TimeForEnergy => RecoverTime - (time.UtcNow - Storage.LastUseEnergyTime);

    EnergyStorage Storage => energyStorageModel.Data;
    int RecoverMinutes => energyConfig.EnergyRecoverMinutes;
    TimeSpan RecoverTime => TimeSpan.FromMinutes(RecoverMinutes);

    /// <summary>When all lives will be there, by the player's own clock.</summary>
    public DateTime GetFullRecoveryTime()
    {
        var now = time.LocalNow;
        if (IsEnergyFull) return now;
        try
        {
            var minutes = RecoverMinutes - MinutesSince(Storage.LastUseEnergyTime) + (long)RecoverMinutes * (MaxEnergyCount - CurrentEnergyCount - 1);
            return now.AddMinutes(minutes);
        }
        catch (ArgumentOutOfRangeException)
        {
            return now;
        }
    }

    /// <summary>May give more than come back by themselves.</summary>
    /// <param name="updateView">False for lives that are still to fly to the counter.</param>
    public void AddLife(int count, bool updateView = true)
    {
        Storage.CurrentEnergy = (int)Math.Clamp((long)CurrentEnergyCount + count, 0, int.MaxValue);
        energyStorageModel.Save();
        UpdateEnergyRecoveryStatus();
        if (updateView) FireEnergyCountChanged();
    }

    public void FireEnergyCountChanged() => OnEnergyCountChanged?.Invoke();

    /// <summary>Gives back what <see cref="RemoveLife"/> took.</summary>
    public void RecoverLife(int count, bool updateView = true)
    {
        if (!IsInfinityLife) AddLife(count, updateView);
    }

    public void RemoveLife(int count, bool updateView)
    {
        if (IsInfinityLife) return;
        var wasFull = IsEnergyFull;
        Storage.CurrentEnergy = Math.Max(CurrentEnergyCount - count, 0);
        energyStorageModel.Save();
        if (wasFull && !IsEnergyFull) SaveEnergyUserTime();
        UpdateEnergyRecoveryStatus();
        if (updateView) OnEnergyCountChanged?.Invoke();
    }

    /// <summary>
    /// Takes what a new start of a level costs: nothing from who began it on endless lives and has none. It comes back if the game is closed before
    /// <see cref="EndNewStart"/>.
    /// </summary>
    public void PayNewStart()
    {
        var before = CurrentEnergyCount;
        RemoveLife(1, updateView: true);
        Storage.PaidAhead += before - CurrentEnergyCount;
        energyStorageModel.Save();
    }

    /// <summary>If it was refused, the life is still at stake: the counter has shown it go, and doesn't take that back.</summary>
    public void EndNewStart(bool hasBegun)
    {
        if (!hasBegun) RecoverLife(Storage.PaidAhead, updateView: false);
        Storage.PaidAhead = 0;
        energyStorageModel.Save();
    }

    /// <summary>For rewards, whose lives are counted before they have flown to the counter.</summary>
    public void InstantUpdateLife(int count, bool updateSave, bool fireUpdateEvent)
    {
        if (!IsInfinityLife)
        {
            Storage.CurrentEnergy = (int)Math.Clamp((long)CurrentEnergyCount + count, 0, int.MaxValue);
            if (updateSave) UpdateEnergyRecoveryStatus();
        }
        if (fireUpdateEvent) OnEnergyCountChanged?.Invoke();
    }

    public void SetEnergySpent(bool spent)
    {
        // A life that was at stake already may still be saved.
        if (spent && IsInfinityLife) return;
        Storage.EnergySpent = spent;
        if (spent) Storage.LastEnergySpent = time.UtcNow;
        energyStorageModel.Save();
    }

    public void DebugSetLife(int count)
    {
        Storage.CurrentEnergy = Math.Max(count, 0);
        energyStorageModel.Save();
        OnEnergyCountChanged?.Invoke();
    }

    public void SaveEnergyUserTime()
    {
        Storage.LastUseEnergyTime = time.UtcNow;
        energyStorageModel.Save();
    }

    public void UpdateEnergyRecoveryStatus()
    {
        m_timerStarted = Storage.TimerStarted = !IsEnergyFull;
        energyStorageModel.Save();
    }

    public void PostLoadInit()
    {
        TryInitializeStartCount();
        GiveBackPaidAhead();
        TryRecoverEnergyCountFromOffline();
        CheckEnergySpentFromPreviousSession();
        UpdateEnergyRecoveryStatus();
        m_initialized = true;
    }

    public void Tick()
    {
        if (!m_initialized || !m_timerStarted) return;
        TryRecoverEnergy();
        OnEnergyTimerTick?.Invoke();
    }

    void TryInitializeStartCount()
    {
        if (CurrentEnergyCount >= 0) return;
        Storage.CurrentEnergy = MaxEnergyCount;
        energyStorageModel.Save();
    }

    void GiveBackPaidAhead()
    {
        if (Storage.PaidAhead == 0) return;
        // Some may have been bought by then.
        Storage.CurrentEnergy = Math.Max(CurrentEnergyCount, Math.Min(CurrentEnergyCount + Storage.PaidAhead, MaxEnergyCount));
        Storage.PaidAhead = 0;
        energyStorageModel.Save();
    }

    void TryRecoverEnergyCountFromOffline()
    {
        if (!Storage.TimerStarted) return;
        // The device's clock was set back: nobody waits for the time before it comes again.
        if (Storage.LastUseEnergyTime > time.UtcNow) SaveEnergyUserTime();
        var minutes = MinutesSince(Storage.LastUseEnergyTime);
        if (minutes <= RecoverMinutes) return;
        var count = minutes / RecoverMinutes;
        Storage.LastUseEnergyTime = Storage.LastUseEnergyTime.AddMinutes(count * RecoverMinutes);
        Storage.CurrentEnergy = (int)Math.Min(CurrentEnergyCount + count, MaxEnergyCount);
        if (IsEnergyFull)
        {
            Storage.LastUseEnergyTime = time.UtcNow;
            Storage.TimerStarted = false;
        }
        energyStorageModel.Save();
    }

    /// <summary>The game was closed on a defeat. After the time of a whole life, that life would be back by now.</summary>
    void CheckEnergySpentFromPreviousSession()
    {
        if (!Storage.EnergySpent) return;
        if (!IsInfinityLife && MinutesSince(Storage.LastEnergySpent) < RecoverMinutes)
        {
            Storage.CurrentEnergy = Math.Max(CurrentEnergyCount - 1, 0);
            if (CurrentEnergyCount == MaxEnergyCount - 1) Storage.LastUseEnergyTime = Storage.LastEnergySpent;
        }
        Storage.EnergySpent = false;
        energyStorageModel.Save();
    }

    void TryRecoverEnergy()
    {
        var count = MinutesSince(Storage.LastUseEnergyTime) / RecoverMinutes;
        if (count < 1) return;
        if (CurrentEnergyCount + count > MaxEnergyCount)
        {
            count = MaxEnergyCount - CurrentEnergyCount;
            SaveEnergyUserTime();
        }
        else
        {
            Storage.LastUseEnergyTime = Storage.LastUseEnergyTime.AddMinutes(count * RecoverMinutes);
            energyStorageModel.Save();
        }
        AddLife((int)count);
    }

    /// <summary>Whole ones.</summary>
    long MinutesSince(DateTime past) => (long)(time.UtcNow - past).TotalMinutes;
}
