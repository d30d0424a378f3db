/*
 * Switches debug options of the mediation SDK while the game runs, passing them on as text
 * parameters.
 */
using System.ComponentModel;
using Zarnock.Engine.Composition;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Services;

sealed class ApplovinDebugPanel : BaseModuleDebug
{
    const string Ads = "Ads";

    [Inject] readonly IMediationSdk m_sdk = null!;
    [Inject] readonly ApplovinAdConfig m_config = null!;

    /// <summary>
    /// Starts as true without a call to the SDK, since an initializer bypasses the setter.
    /// </summary>
    [Category(Ads)] public bool IsCreativeDebuggerEnabled { get; set => field = Tell("creative_debugger", value); } = true;
    [Category(Ads)] public bool IsVerboseLoggingEnabled { get => m_config.VerboseLogging; set => m_config.VerboseLogging = Tell("verbose_logging", value); }

    [Category(Ads)] public void ApplovinSDKInformation() => m_sdk.ShowMediationDebugger();

    /// <summary>
    /// Sends before the caller stores: if the SDK throws, the old value stays.
    /// </summary>
    bool Tell(string name, bool value)
    {
        m_sdk.SetExtraParameter(name, value ? "true" : "false");
        return value;
    }
}
