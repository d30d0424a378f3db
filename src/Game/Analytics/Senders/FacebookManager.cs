/*
 * Starts the Facebook SDK, holds its keys and binds the classes that use them.
 * FacebookAnalyticsSender awaits FacebookManager.Start and goes on if it returns true; the keys
 * provider lists the same keys for display, with the token masked.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Services;

namespace Zarnock.Game.Analytics;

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
        // Init does not return its outcome, so IsInitialized is read again afterwards. An SDK that
        // is already running is not initialized twice, but it is still activated.
        if (!sdk.IsInitialized) await sdk.Init(config.AppId, config.ClientToken);
        if (sdk.IsInitialized) sdk.ActivateApp();
        else m_logger.LogWarning("Failed to Initialize the Facebook SDK");
        return sdk.IsInitialized;
    }
}

sealed class FacebookProjectKeysProvider(FacebookConfig config) : IProjectKeysProvider
{
    /// <summary>
    /// The app id is shown whole; of a token with 16 or more characters the last four remain, and
    /// of a shorter one none.
    /// </summary>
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
