/*
 * Gives an empty id at once, while TryGetGaidIfResolved still reports that none was resolved.
 */
namespace Zarnock.Game.Analytics;

/// <summary>For systems without such an id.</summary>
sealed class NullGaidProvider : IGaidProvider
{
    public Task<string> GetGaidAsync(CancellationToken token = default) => Task.FromResult("");

    public bool TryGetGaidIfResolved(out string? gaid)
    {
        gaid = null;
        return false;
    }
}
