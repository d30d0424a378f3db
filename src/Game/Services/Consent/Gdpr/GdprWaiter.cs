using Zarnock.Engine;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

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
