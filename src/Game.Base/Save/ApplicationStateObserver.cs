using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;

namespace Zarnock.Game.Save;

/// <summary>Has everything written out from time to time, and when the game goes to the background or ends.</summary>
sealed class ApplicationStateObserver : Component, IInjected
{
    [Inject] readonly GameHost m_host = null!;
    [Inject] readonly ISaveService m_saveService = null!;
    /// <summary>Seconds.</summary>
    [Inject] readonly float m_interval;
    IDisposable? m_timer;

    void IInjected.OnInjected()
    {
        m_timer = Observable.Interval(TimeSpan.FromSeconds(m_interval), m_host.Time.UnscaledClock).Subscribe(_ => TryForceSave());
        m_host.PauseChanged.Add(OnPauseChanged);
        m_host.Quitting.Add(OnQuitting);
    }

    protected override void OnDestroyed()
    {
        m_timer?.Dispose();
        m_host.PauseChanged.Remove(OnPauseChanged);
        m_host.Quitting.Remove(OnQuitting);
    }

    void TryForceSave()
    {
        if (m_saveService.IsInitialized.CurrentValue) m_saveService.ApplyChanges();
    }

    void OnPauseChanged(bool isPaused)
    {
        if (isPaused) TryForceSave();
    }

    void OnQuitting()
    {
        var saving = SaveLast();
        m_host.FinishBeforeQuit(saving);
        saving.Forget();
    }

    /// <summary>Others save too when they hear that the game ends, and some of them hear it after this.</summary>
    async Task SaveLast()
    {
        await Wait.EndOfFrame();
        TryForceSave();
    }
}
