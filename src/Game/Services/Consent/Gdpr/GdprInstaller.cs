using Zarnock.Engine;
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

/// <summary>Asks for the player's consent where the law wants it. Whatever he says, the game starts.</summary>
sealed class GdprWaiter(GdprController gdprController, CMPManager cmpManager, GdprModelMigration migration) : AbstractWaiter
{
    public override int Order => -90;

    public override async Task<bool> Execute(CancellationToken token)
    {
        if (!await NetworkExtension.CheckInternetConnectionAsync(token))
        {
            Log.Info("No internet connection, skipping GDPR");
            return true;
        }
        Log.Try(migration.Start);
        if (gdprController.GetGdprState() != GdprShowState.GoogleCmp) gdprController.ApplyStoredChoices();
        else if (await cmpManager.ShowRequest(token)) gdprController.OpenedGdpr();
        return true;
    }
}
