using System.ComponentModel;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Save;

namespace Zarnock.Game.Services;

public sealed class IdfaConfig
{
    /// <summary>The name of the picture behind the question, up to its number.</summary>
    public string BgResourcesPath = "";

    /// <summary>−1 for no picture.</summary>
    public int BgImageIdx = -1;

    /// <summary>A term; empty for no text.</summary>
    public string BackgroundText = "";

    /// <summary>Explain the question before the system asks it.</summary>
    public bool ShowPreRequest;

    public string? BackgroundResourcesPath => BgImageIdx < 0 ? null : $"{BgResourcesPath}{BgImageIdx}";
}

public sealed class IdfaSettingsConfig : RemoteConfig
{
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
        if (!Container.Has<ITrackingAuthorization>()) return;
        Container.Bind<IdfaController>();
        Container.Bind<IdfaMigration>();
        Container.Bind<IWaiter, IdfaWaiter>();
    }
}

sealed class IdfaWaiter(IdfaController controller, IdfaMigration migration) : AbstractWaiter
{
    public override int Order => -80;

    public override async Task<bool> Execute(CancellationToken token)
    {
        migration.Start();
        await controller.ShowIdfaRequestOnAppStart(token);
        return true;
    }
}

sealed class IdfaMigration(IdfaController controller) : AbstractMigration
{
    protected override void Execute()
    {
        if (Preferences.GetInt("IDFA_REQUEST_SHOWED") == 1) controller.IsRequestShowed = true;
        Completed = true;
    }
}

sealed class IdfaDebugPanel : BaseModuleDebug
{
    [Category("IDFA")] public void ShowIdfaSettings() => IdfaController.OpenSettings();
    [Category("IDFA")] public void LogIdfaStatus() => IdfaController.Logger.Log(IdfaController.CurrentIdfaStatus);
}
