using Zarnock.Engine.Loop;

namespace Zarnock.Game.Services;

/// <summary>The wait for the next free product. Its owner ticks it.</summary>
/// <param name="lastClaimDate">By the player's own clock.</param>
public sealed class InAppCooldownTimer(int cooldownMinutes, DateTime lastClaimDate)
{
    bool m_isEnabled;

    public event Action? OnCooldownEnded;

    public TimeSpan TimeLeft => TimeSpan.FromMinutes(cooldownMinutes) - (GameHost.Current.Time.LocalNow - lastClaimDate);

    public void StartTimer() => m_isEnabled = true;

    public void Tick()
    {
        if (!m_isEnabled || TimeLeft > TimeSpan.Zero) return;
        m_isEnabled = false;
        OnCooldownEnded?.Invoke();
    }
}
