/*
 * Gives the tests that stand between a returning player and an app open advertisement.
 * ApplovinAdManager.ShowAppOpenAds goes through AppOpenAdsConditions of its config, and the first
 * Check that returns false ends the attempt. Each Check reads its source anew, so a condition can
 * change its answer from one return to the next.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>Has to hold for a player who comes back to the game to be met by an advertisement.</summary>
public abstract class AbstractAppOpenCondition : RemoteConfig
{
    public abstract bool Check();
}

/// <summary>Kept for its name: <see cref="CustomAppOpenSessionAndLevelNumberCondition"/> also lets in who has won enough levels.</summary>
public sealed class AppOpenSessionCondition : AbstractAppOpenCondition
{
    /// <summary>
    /// Shares its remote name with the field of CustomAppOpenSessionAndLevelNumberCondition, so one
    /// remote value moves both thresholds.
    /// </summary>
    [RemoteIntFieldGrowthbook("app_open_ads_min_session")] internal int m_appOpenAdsMinSession = 1;
    [Inject] readonly AnalyticsModel m_analyticsModel = null!;

    public override bool Check() => m_analyticsModel.Data.SessionsCount >= m_appOpenAdsMinSession;
}

/// <summary>A tester's switch.</summary>
public sealed class AppOpenCanShowCondition : AbstractAppOpenCondition
{
    /// <summary>
    /// Starts as true, so this condition holds nothing back until the switch is turned off.
    /// </summary>
    public bool ShowOpenAppAds { get; set; } = true;

    public override bool Check() => ShowOpenAppAds;
}

public sealed class AppOpenAvailableCondition : AbstractAppOpenCondition
{
    [RemoteBoolFieldGrowthbook("app_open_ads_is_available")] internal bool m_appOpenAdsIsAvailable = true;

    public override bool Check() => m_appOpenAdsIsAvailable;
}

public sealed class CustomAppOpenNoAdsCondition : AbstractAppOpenCondition
{
    [Inject] readonly NoAdsProvider m_noAdsProvider = null!;

    public override bool Check() => !m_noAdsProvider.IsNoAds();
}

/// <summary>Either is enough.</summary>
public sealed class CustomAppOpenSessionAndLevelNumberCondition : AbstractAppOpenCondition
{
    [RemoteIntFieldGrowthbook("app_open_ads_min_session")] internal int m_appOpenAdsMinSession = 1;
    [RemoteIntFieldGrowthbook("app_open_ads_completed_levels")] internal int m_appOpenAdsCompletedLevels = 1;
    [Inject] readonly AnalyticsModel m_analyticsModel = null!;
    [Inject] readonly ICompletedLevelsCountProvider m_completedLevels = null!;

    /// <summary>
    /// Both limits are inclusive. With limits of 3 sessions and 10 levels, a player in session 2
    /// passes with 10 levels won and fails with 9.
    /// </summary>
    public override bool Check() =>
        m_analyticsModel.Data.SessionsCount >= m_appOpenAdsMinSession || m_completedLevels.GetCompletedLevelsCount() >= m_appOpenAdsCompletedLevels;
}
