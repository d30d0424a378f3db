/*
 * Passes queued events to the Facebook SDK once FacebookManager has started it, and tells the SDK
 * whether the player agrees to collection. If the start fails, events stay in the queue of the
 * base class.
 */
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;

namespace Zarnock.Game.Analytics;

sealed class FacebookAnalyticsSender(IFacebookSdk sdk, FacebookManager manager, IAnalyticsLogger analyticsLogger, AnalyticsStatus status = AnalyticsStatus.Enabled)
    : AbstractAnalyticsSender(analyticsLogger, status)
{
    protected override bool IsInitialized => sdk.IsInitialized;
    protected override AnalyticsType AnalyticsType => AnalyticsType.Facebook;

    public override void Initialize() => StartAsync().Forget();

    public override void OnShareAnalyticsDataValueSet(AnalyticsStatus status)
    {
        base.OnShareAnalyticsDataValueSet(status);
        // A choice made before the SDK is ready is not lost: StartAsync hands over the consent as
        // it stands then.
        if (IsInitialized) sdk.SetCollectionEnabled(HasConsent);
    }

    protected override void SendEvent(string eventName, IReadOnlyDictionary<string, object?> parameters) => sdk.LogAppEvent(eventName, parameters);

    async Task StartAsync()
    {
        if (!await manager.Start()) return;
        OnInitialized();
        sdk.SetCollectionEnabled(HasConsent);
    }
}
