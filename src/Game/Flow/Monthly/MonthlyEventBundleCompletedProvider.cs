using Zarnock.Engine;

namespace Zarnock.Game.Flow;

/// <summary>Tells which months are solved.</summary>
[Unfinished("there are no monthly levels yet")]
public sealed class MonthlyEventBundleCompletedProvider
{
    /// <param name="overrideSave">Remembers a month that is found to be solved.</param>
    public bool IsBundleCompleted(string bundleId, bool overrideSave) => false;
}
