/*
 * Binds the tracking step and defines what it saves. IdfaModel remembers that the question was
 * shown, and IdfaMigration carries that fact over from an older preference. The debug panel uses
 * only static members of IdfaController, so it works without a bound controller.
 */
using System.ComponentModel;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Save;

namespace Zarnock.Game.Services;

public sealed class IdfaSettingsConfig : RemoteConfig
{
    /// <summary>
    /// The field target puts the attribute on the property's backing field.
    /// </summary>
    [field: RemoteBoolFieldGrowthbook("show_idfa_background")]
    public bool ShowIdfaBackground { get; set; }
}

public sealed class IdfaData
{
    public bool IsRequestShowed { get; set; }
}

[StoredAs("Zarnock.Consent.IdfaModel")]
public sealed class IdfaModel : DataModel<IdfaData>, IAutoBindDataModel, IAutoLoadDataModel;

/// <summary>On a system that has no such question, nothing of it is bound.</summary>
sealed class IdfaInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<IdfaConfig>();
        Container.BindSettings<IdfaSettingsConfig>();
        Container.BindDebugPanel<IdfaDebugPanel>();
        // What stands above is bound on every system; the rest needs the system's question.
        if (!Container.Has<ITrackingAuthorization>()) return;
        Container.Bind<IdfaController>();
        Container.Bind<IdfaMigration>();
        Container.Bind<IWaiter, IdfaWaiter>();
    }
}

sealed class IdfaMigration(IdfaController controller) : AbstractMigration
{
    protected override void Execute()
    {
        // Only sets the flag and never clears it, so a missing preference can't undo what the
        // model knows.
        if (Preferences.GetInt("IDFA_REQUEST_SHOWED") == 1) controller.IsRequestShowed = true;
        Completed = true;
    }
}

sealed class IdfaDebugPanel : BaseModuleDebug
{
    [Category("IDFA")] public void ShowIdfaSettings() => IdfaController.OpenSettings();
    [Category("IDFA")] public void LogIdfaStatus() => IdfaController.Logger.Log(IdfaController.CurrentIdfaStatus);
}
