using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.Analytics;

namespace Zarnock.Game.Flow;

/// <summary>Tells when the game has been loaded.</summary>
public interface ILoadingState
{
    bool IsComplete { get; }
}

/// <summary>The first state. The loading screen stays until it is left.</summary>
[Unfinished("the cooldowns of advertisements begin anew")]
public class LoadingState : BaseGameState, ILoadingState
{
    [Inject] readonly IAnalytics m_analytics = null!;
    [Inject] readonly GameCoreAnalyticsConfig m_analyticsConfig = null!;

    public bool IsComplete { get; private set; }

    protected override void OnEnter()
    {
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
