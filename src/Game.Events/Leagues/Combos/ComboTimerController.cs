using R3;

namespace Zarnock.Game.Events.Leagues;

/// <summary>The time that a combo leaves for the next right letter.</summary>
public sealed class ComboTimerController(Func<ComboRemoteData> rules) : IDisposable
{
    bool m_isFreezeTimer;

    public bool IsTimerStarted { get; private set; }

    /// <summary>Since the last right letter.</summary>
    public float CurrentSeconds { get; private set; }

    /// <summary>The time is over.</summary>
    public ReactiveCommand TimerEndCommand { get; } = new();

    /// <summary>What is left, from 1 to 0.</summary>
    public ReactiveProperty<float> TimerValue { get; } = new();

    /// <summary>A time of 0 is none.</summary>
    public bool UseComboTimer => rules().UseTimeOut && ComboTimer > 0;

    public float ComboTimer => rules().TimeOut;

    public void StartTimer()
    {
        IsTimerStarted = true;
        (CurrentSeconds, TimerValue.Value) = (0, 1);
    }

    public void ResetTimer() => StartTimer();

    /// <summary>Goes on with a combo that was saved.</summary>
    public void SetTimer(float seconds)
    {
        IsTimerStarted = true;
        CurrentSeconds = seconds;
        TimerValue.Value = GetCurrentTimerValue();
    }

    public float GetCurrentTimerValue() => ComboTimer > 0 ? 1 - CurrentSeconds / ComboTimer : 1;

    public void SetFreezeTimerStatus(bool isFrozen) => m_isFreezeTimer = isFrozen;

    public void StopTimer()
    {
        IsTimerStarted = false;
        (CurrentSeconds, TimerValue.Value) = (0, 0);
    }

    /// <param name="seconds">Those of the frame.</param>
    public void Tick(float seconds)
    {
        if (!UseComboTimer || !IsTimerStarted) return;
        if (!m_isFreezeTimer) CurrentSeconds += seconds;
        TimerValue.Value = GetCurrentTimerValue();
        if (m_isFreezeTimer || CurrentSeconds < ComboTimer) return;
        StopTimer();
        TimerEndCommand.Execute(Unit.Default);
    }

    public void Dispose()
    {
        TimerEndCommand.Dispose();
        TimerValue.Dispose();
    }
}
