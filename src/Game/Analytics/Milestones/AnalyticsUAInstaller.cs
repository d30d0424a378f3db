/*
 * Registers the milestone events for start-up, unless the settings turn them off; then the
 * controller, its start-up step and the two extra event parameters are all left out. The step
 * calls the controller's Init, and the provider adds the session count and the connection state to
 * events that ask for default parameters.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Analytics;

/// <summary>The counts at which milestones lie, each list rising.</summary>
public sealed class UAEventsConfig
{
    public bool EnableUaEvents = true;
    public int[] EndLevelSetsFor_level_n_finished = [10, 14, 20, 30, 60];

    /// <summary>These count only in the first week.</summary>
    public int[] EndLevelSetsFor_level_completed_n_d7 = [20, 30, 60];
    public int[] AdImpressionRewardedValues = [5, 10];
}

sealed class AnalyticsUAInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<UAEventsConfig>();
        // The settings are bound before this return, so they are registered even when the events
        // are off.
        if (!GameSettings.Get<UAEventsConfig>().EnableUaEvents) return;
        Container.BindAll<UAEventsController>();
        // Binding the interfaces includes IInitializable, through which the provider enters itself
        // in the registry.
        Container.BindInterfaces<UAAnalyticsDefaultParamsProvider>();
        Container.Bind<IWaiter, UAEventsWaiter>();
    }
}

sealed class UAEventsWaiter(UAEventsController controller) : ImmediateWaiter(-60, controller.Init);

sealed class UAAnalyticsDefaultParamsProvider(AnalyticsModel analyticsModel, IConnectionStatus connectionStatus) : AbstractAnalyticsDefaultParamsProvider
{
    /// <summary>
    /// Both values are read at each call, so an event carries the state at the time it is filled.
    /// </summary>
    public override void FillParameters(IAnalyticsParamWriter writer)
    {
        writer.Add("session_inhouse_id", analyticsModel.Data.SessionsCount);
        writer.Add("is_online_session", connectionStatus.IsConnectionEnabled);
    }
}
