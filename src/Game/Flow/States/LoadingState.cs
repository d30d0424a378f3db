using Zarnock.Engine.Composition;
using Zarnock.Game.Analytics;
using Zarnock.Game.Services;

namespace Zarnock.Game.Flow;

/// <summary>Tells when the game has been loaded.</summary>
public interface ILoadingState
{
    bool IsComplete { get; }
}

/// <summary>The first state. The loading screen stays until it is left.</summary>
public class LoadingState : BaseGameState, ILoadingState
{
    [Inject] readonly IAnalytics m_analytics = null!;
    [Inject] readonly GameCoreAnalyticsConfig m_analyticsConfig = null!;

    public bool IsComplete { get; private set; }

    [Inject] protected IAds Ads { get; private set; } = null!;

    protected override void OnEnter()
    {
        // Nobody is interrupted right after the game has begun.
        foreach (var type in (ReadOnlySpan<AdType>)[AdType.Inter, AdType.Reward, AdType.AppOpen]) Ads.ClearCooldowns(type);
        if (GameConfig.LevelPreLoads) LevelLoader.Load(callback: Complete);
        else Complete();
    }

    protected override void OnExit()
    {
        IsComplete = true;
        if (m_analyticsConfig.SendEventCompleteLoad) m_analytics.CustomEvent("game_complete_load");
    }

    protected void Complete() => Machine.SetTrigger(OnNext);
}
