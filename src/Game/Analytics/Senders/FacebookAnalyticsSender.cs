using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Services;

namespace Zarnock.Game.Analytics;

public interface IFacebookSdk
{
    bool IsInitialized { get; }

    /// <summary>Ends when it has tried; <see cref="IsInitialized"/> tells how that went.</summary>
    Task Init(string appId, string clientToken);
    void ActivateApp();

    /// <summary>Whether it may note events by itself, and read the advertisers' id.</summary>
    void SetCollectionEnabled(bool isEnabled);
    void LogAppEvent(string eventName, IReadOnlyDictionary<string, object?> parameters);
}

public sealed class FacebookConfig
{
    public string AppId = "", ClientToken = "";
}

sealed class FacebookManager(IFacebookSdk sdk, FacebookConfig config)
{
    readonly CategoryLogger m_logger = MetaLogger.Get(LogCategories.Facebook);

    /// <summary>False when the service can't be had in this run.</summary>
    public async Task<bool> Start()
    {
        m_logger.Log($"Fb appID: {config.AppId}");
        m_logger.Log($"Fb client token: {config.ClientToken.Masked()}");
        if (!sdk.IsInitialized) await sdk.Init(config.AppId, config.ClientToken);
        if (sdk.IsInitialized) sdk.ActivateApp();
        else m_logger.LogWarning("Failed to Initialize the Facebook SDK");
        return sdk.IsInitialized;
    }
}

sealed class FacebookAnalyticsSender(IFacebookSdk sdk, FacebookManager manager, IAnalyticsLogger analyticsLogger, AnalyticsStatus status = AnalyticsStatus.Enabled)
    : AbstractAnalyticsSender(analyticsLogger, status)
{
    protected override bool IsInitialized => sdk.IsInitialized;
    protected override AnalyticsType AnalyticsType => AnalyticsType.Facebook;

    public override void Initialize() => StartAsync().Forget();

    public override void OnShareAnalyticsDataValueSet(AnalyticsStatus status)
    {
        base.OnShareAnalyticsDataValueSet(status);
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

sealed class FacebookProjectKeysProvider(FacebookConfig config) : IProjectKeysProvider
{
    public void PopulateDictionary(IDictionary<string, string> keysDict) =>
        (keysDict["Facebook App ID"], keysDict["Facebook Client Token"]) = (config.AppId, config.ClientToken.Masked());
}

sealed class AnalyticsFacebookInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<FacebookConfig>();
        Container.Bind<FacebookManager>();
        Container.Bind<IAnalyticsSender, FacebookAnalyticsSender>();
        Container.Bind<IProjectKeysProvider, FacebookProjectKeysProvider>();
    }
}
