/*
 * Sends events to Firebase, turning their values into the three kinds it takes. The waiter calls
 * Start, which does nothing further if the core services are not ready; events then stay queued.
 * Otherwise it sets the consent and the user properties, marks the sender as ready and lets the
 * base class send what has waited.
 */
using System.Globalization;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Analytics;

public interface IFirebaseAnalytics
{
    void SetCollectionEnabled(bool isEnabled);
    void SetUserProperty(string name, string value);

    /// <summary>Each value is a long, a double or a text.</summary>
    void LogEvent(string eventName, KeyValuePair<string, object>[] parameters);
}

sealed class FirebaseAnalyticsSender(IFirebaseAnalytics sdk, FirebaseInfrastructureInitializer infrastructure, AnalyticsModel analyticsModel,
    ConversionData conversionData, IAnalyticsLogger analyticsLogger, AnalyticsStatus status = AnalyticsStatus.Enabled) : AbstractAnalyticsSender(analyticsLogger, status)
{
    bool m_isInitialized;

    protected override bool IsInitialized => m_isInitialized;
    protected override AnalyticsType AnalyticsType => AnalyticsType.Firebase;

    /// <summary>The cloud services have had their one try by now. If that failed, there is nothing to wait for.</summary>
    public void Start()
    {
        if (!infrastructure.IsCoreReady) return;
        sdk.SetCollectionEnabled(HasConsent);
        SetUserProperty();
        // Must come before OnInitialized, because the queue is not emptied while IsInitialized is
        // false. The user properties are set earlier, so the waiting events find them in place.
        m_isInitialized = true;
        OnInitialized();
    }

    /// <summary>
    /// Before the service is ready the choice is kept by the base class, and Start passes it on.
    /// HasConsent still holds the old answer until the base call, hence the use of the parameter.
    /// </summary>
    public override void OnShareAnalyticsDataValueSet(AnalyticsStatus status)
    {
        // First, or the service would throw away what has waited for the player's word.
        if (IsInitialized) sdk.SetCollectionEnabled(status == AnalyticsStatus.Enabled);
        base.OnShareAnalyticsDataValueSet(status);
    }

    /// <summary>
    /// An int 5 goes as the long 5 and a decimal 0.5 as the double 0.5. Everything else becomes
    /// text, so true is sent as "True" and null as "NULL"; number types not named here, such as
    /// uint, go as text too.
    /// </summary>
    protected override void SendEvent(string eventName, IReadOnlyDictionary<string, object?> parameters) =>
        sdk.LogEvent(eventName, [.. parameters.Select(parameter => KeyValuePair.Create(parameter.Key, parameter.Value switch
        {
            long or int or short or byte => Convert.ToInt64(parameter.Value, CultureInfo.InvariantCulture),
            double or float or decimal => Convert.ToDouble(parameter.Value, CultureInfo.InvariantCulture),
            var other => (object)ToText(other),
        }))]);

    void SetUserProperty()
    {
        // Whole seconds since 1970, with fractions cut off: a first launch one day after the epoch
        // gives "86400".
        var installTime = ToText((long)(analyticsModel.Data.FirstLaunch - DateTime.UnixEpoch).TotalSeconds);
        MetaLogger.Get(LogCategories.Firebase).Log($"Set user properties, install_dttm: {installTime}, media_source: {conversionData.MediaSource}");
        sdk.SetUserProperty("install_dttm", installTime);
        sdk.SetUserProperty("media_source", conversionData.MediaSource);
    }
}

sealed class FirebaseAnalyticsWaiter(FirebaseAnalyticsSender sender) : ImmediateWaiter(-69, sender.Start);

sealed class AnalyticsFirebaseInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindAll<FirebaseAnalyticsSender>();
        Container.Bind<IWaiter, FirebaseAnalyticsWaiter>();
    }
}
