using Zarnock.Game.App;

namespace Zarnock.Game.Play.Hints;

public sealed class HintConfig : RemoteConfig
{
    internal int m_availableLevel = 2;
    [RemoteIntFieldGrowthbook("start_hint_count")] internal int m_startHintCount = 1;
    [RemoteIntFieldGrowthbook("hint_per_ads")] internal int m_hintPerAds = 1;
    internal float m_delayToStartHintFinger = 45;

    /// <summary>The first level of the campaign, as the player counts, that has hints.</summary>
    public int AvailableLevel => m_availableLevel;
    public int StartHintCount => m_startHintCount;

    /// <summary>How many hints a video is worth.</summary>
    public int HintPerAds => m_hintPerAds;

    /// <summary>Seconds without a move before a hand points at the hints.</summary>
    public float DelayToStartHintFinger => m_delayToStartHintFinger;
}
