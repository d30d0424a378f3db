/*
 * Starts the migration before the request, so that a question noted in the old preference isn't
 * asked again.
 */
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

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
