/*
 * Clears completed levels out of the saves as one of the waiters; the work is done before the
 * finished task is returned, and the token is not looked at.
 */
using Zarnock.Game.App;

namespace Zarnock.Game.Meta;

/// <summary>Tidies the saves before anything reads them.</summary>
public sealed class SaveLevelsMigrationWaiter(SaveLevelsMigrationClearProcessor levelsMigrationClearProcessor) : AbstractWaiter
{
    public override int Order => -67;

    public override Task<bool> Execute(CancellationToken token)
    {
        levelsMigrationClearProcessor.TryClearCompletedLevels();
        return Task.FromResult(true);
    }
}
