using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;

namespace Zarnock.Game.App;

/// <summary>
/// The game's clock. Once a server told the time it goes on from there by itself, and changing the device's date no longer moves it.
/// </summary>
public sealed class TimeController(TimeCoreConfig config, GameTime time) : IInitializable, IEverySecondTickable
{
    readonly ReactiveProperty<long> m_currentTimestamp = new(0);
    readonly ReactiveProperty<TimeStatus> m_currentTimeStatus = new(TimeStatus.NotInitialized);
    bool m_isRunTimer;
    bool m_isRunCooldownTimer;

    /// <summary>Moves on about once a second.</summary>
    public ReadOnlyReactiveProperty<long> CurrentTimestamp => m_currentTimestamp;

    /// <summary>Decide about what expires only while this is <see cref="TimeStatus.Valid"/>.</summary>
    public ReadOnlyReactiveProperty<TimeStatus> CurrentTimeStatus => m_currentTimeStatus;

    public long StartDeviceTimestamp { get; private set; }
    /// <summary>The last answer of a server; 0 before the first.</summary>
    public long LastNetTimestamp { get; private set; }
    /// <summary>When it came, in seconds since the program began.</summary>
    public double LastSyncSystemTimerValue { get; private set; }
    /// <summary>Seconds since the servers were last asked.</summary>
    public int CurrentTimeCooldown { get; private set; }

    public void Initialize()
    {
        StartDeviceTimestamp = TimeExtensions.GetNowTimestamp();
        TimeSync();
        m_isRunCooldownTimer = config.EnableCooldownTimerInStart;
        m_isRunTimer = config.EnableAutoUpdateTimerInStart;
    }

    public void EverySecondTick()
    {
        if (m_isRunCooldownTimer)
        {
            CurrentTimeCooldown++;
            TimeSync(checkCooldown: true);
        }
        if (m_isRunTimer) UpdateCurrentTimestamp();
    }

    /// <summary>The time right now, not at the last tick.</summary>
    public long GetCurrentTimestamp()
    {
        UpdateCurrentTimestamp();
        return m_currentTimestamp.Value;
    }

    public void UpdateCurrentTimestamp() => m_currentTimestamp.Value =
        (long)(LastNetTimestamp < 1 ? StartDeviceTimestamp + time.RealNow : LastNetTimestamp + (time.RealNow - LastSyncSystemTimerValue));

    /// <summary>Begins to ask the servers for the time.</summary>
    public void TimeSync(bool checkCooldown = false)
    {
        if (checkCooldown && CurrentTimeCooldown < config.CooldownDuration) return;
        CurrentTimeCooldown = 0;
        SyncAsync().Forget();
    }

    public void StartTimestampTime() => m_isRunTimer = true;
    public void StopTimestampTimer() => m_isRunTimer = false;
    public void StartCooldownTimer() => m_isRunCooldownTimer = true;
    public void StopCooldownTimer() => m_isRunCooldownTimer = false;

    async Task SyncAsync()
    {
        var answer = await TimeUtils.GetServerTime();
        if (answer.IsSuccess)
        {
            LastNetTimestamp = answer.ResultTimestamp;
            LastSyncSystemTimerValue = time.RealNow;
            m_currentTimeStatus.Value = TimeStatus.Valid;
            if (config.OnetimeSynchronization) m_isRunCooldownTimer = false;
            return;
        }
        var difference = Math.Abs(m_currentTimestamp.Value - TimeExtensions.GetNowTimestamp());
        if (difference > config.BorderFraud || m_currentTimeStatus.Value != TimeStatus.Valid) m_currentTimeStatus.Value = TimeStatus.PossibleValid;
    }
}
