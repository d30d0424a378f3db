/*
 * Passes analytics events to the attribution SDK with their parameters turned into texts. It
 * counts as initialized from the outset, which works because the SDK keeps what it is given until
 * it has started.
 */
using Zarnock.Game.App;

namespace Zarnock.Game.Analytics;

sealed class AppsflyerAnalyticsSender(IAppsFlyerSdk sdk, IAnalyticsLogger analyticsLogger, AnalyticsStatus status = AnalyticsStatus.Enabled)
    : AbstractAnalyticsSender(analyticsLogger, status)
{
    protected override bool IsInitialized => true;
    protected override AnalyticsType AnalyticsType => AnalyticsType.Appsflyer;

    /// <summary>
    /// Sends the initial status down the same path as a later change, so a start with Disabled
    /// anonymizes the user too.
    /// </summary>
    public override void Initialize() => OnShareAnalyticsDataValueSet(SendStatus);

    public override void OnShareAnalyticsDataValueSet(AnalyticsStatus status)
    {
        base.OnShareAnalyticsDataValueSet(status);
        if (status == AnalyticsStatus.Disabled) sdk.AnonymizeUser();
    }

    protected override void SendEvent(string eventName, IReadOnlyDictionary<string, object?> parameters) => sdk.SendEvent(eventName, ToTexts(parameters));
}
