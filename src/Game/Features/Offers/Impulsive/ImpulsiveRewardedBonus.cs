namespace Zarnock.Game.Features.Offers;

/// <summary>One offer. Its time runs from when its button has arrived, and not while the player is away at a video.</summary>
/// <param name="triggerName">For the reports, what led to it.</param>
public sealed class ImpulsiveRewardedBonus(ImpulsiveRewardedBonusRemoteData bonusData, string triggerName) : IImpulsiveRewardedBonus
{
    float m_elapsed;

    public ImpulsiveRewardedBonusRemoteData BonusData => bonusData;
    public EImpulsiveRewardedBonusType BonusType => bonusData.BonusType;
    public string TriggerName => triggerName;
    public bool IsRunning { get; set; }
    /// <summary>It was taken, has run out, or its level is over.</summary>
    public bool IsOver { get; internal set; }
    /// <summary>From 1 down to 0.</summary>
    public float ShareLeft => m_elapsed >= bonusData.Duration ? 0 : 1 - m_elapsed / bonusData.Duration;

    /// <summary>False when its time is up.</summary>
    internal bool Tick(float seconds) => !IsRunning || (m_elapsed += seconds) < bonusData.Duration;
}
