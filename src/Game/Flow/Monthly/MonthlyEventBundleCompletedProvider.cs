/*
 * Decides whether a month is solved, first by the record of completed bundles and then by the
 * level of each day. An id that the settings do not know counts as not solved.
 */
using Zarnock.Game.Meta;

namespace Zarnock.Game.Flow;

/// <summary>Tells which months are solved.</summary>
public sealed class MonthlyEventBundleCompletedProvider(MonthlyEventLevelsConfig config, SaveLevelsController saveLevelsController)
{
    /// <param name="overrideSave">Remembers a month that is found to be solved.</param>
    public bool IsBundleCompleted(string bundleId, bool overrideSave) => config.FindBundle(bundleId) is { } bundle && IsBundleCompleted(bundle, overrideSave);

    public bool IsBundleCompleted(MonthlyEventBundle bundle, bool overrideSave)
    {
        if (saveLevelsController.IsBundleCompleted(bundle.BundleId)) return true;
        // Levels beyond the days of the month are left out: with 30 days, a 31st level cannot hold
        // the month back.
        if (!bundle.Levels.Take(bundle.GetDaysOfMonth()).All(level => saveLevelsController.IsLevelCompleted(level.GetLevelId()))) return false;
        if (overrideSave) saveLevelsController.SaveCompletedBundle(bundle.BundleId);
        return true;
    }
}
