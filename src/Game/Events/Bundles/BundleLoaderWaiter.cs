using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Game.App;

namespace Zarnock.Game.Events;

public sealed class BundleLoaderWaiter(BundleLoaderMigration migration) : AbstractWaiter
{
    public override int Order => -89;

    public override async Task<bool> Execute(CancellationToken token)
    {
        try
        {
            await migration.ProcessMigrate();
        }
        catch (Exception e) when (e is JsonException or FormatException or IOException)
        {
            // The next start tries again. Failing would leave out all the steps that follow, each time.
            Log.Exception(e);
        }
        return true;
    }
}
