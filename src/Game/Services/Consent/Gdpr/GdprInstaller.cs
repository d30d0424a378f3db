using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

public sealed class GdprConfig : RemoteConfig
{
    /// <summary>Players in Europe are asked for their consent.</summary>
    [field: RemoteBoolFieldGrowthbook("google_cmp")]
    public bool ShowGoogleCmpForEu { get; set; } = true;

    /// <summary>The consent service forgets its answer each time, and asks these devices wherever they are.</summary>
    public bool GoogleGdprDebug { get; set; }
    public List<string> TestDevicesHashId { get; set; } = [];
}

sealed class GdprInstaller : Installer
{
    /// <summary>The id of the status that the advertisements begin with. That of the reports has none.</summary>
    public const string AdsStatusId = "Ads";

    public override void InstallBindings()
    {
        BindAwaiting(Container);
        Container.BindSettings<GdprConfig>();
        Container.Bind<GdprController>();
        Container.Bind<GdprModelMigration>();
        Container.Bind<CMPManager>();
        Container.Bind<IWaiter, GdprWaiter>();
    }

    /// <summary>Nothing is shared until a step of the start has decided.</summary>
    public static void BindAwaiting(Container container)
    {
        foreach (var id in (string?[])[null, AdsStatusId])
            if (!container.Has<AnalyticsStatus>(id)) container.Bind<AnalyticsStatus>(id).From(AnalyticsStatus.Awaiting);
    }
}
