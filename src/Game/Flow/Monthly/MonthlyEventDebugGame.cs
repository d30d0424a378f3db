/*
 * Offers debug actions that write progress for the calendar without play. MonthlyEventMonth and
 * MonthlyEventYear choose the bundle through FindBundle; if the settings hold none, it logs an
 * error and the actions change nothing. CompleteMonthlyBundle records the month as a whole, while
 * CompleteLevels writes only the saves of its first days.
 */
using System.ComponentModel;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Meta;
using Container = Zarnock.Engine.Composition.Container;

namespace Zarnock.Game.Flow;

public sealed class MonthlyEventDebugGameController(Container container) : BaseModuleDebugController<MonthlyEventDebugGame>(container)
{
    public override string DebugName => "Monthly Event";
}

/// <summary>Solves days without playing them, to see the picture come out.</summary>
public sealed class MonthlyEventDebugGame : BaseModuleDebug
{
    const string Category = "MONTHLY EVENT";

    [Inject] readonly MonthlyStorageModel m_storageModel = null!;
    [Inject] readonly MonthlyEventLevelsConfig m_config = null!;
    [Inject] readonly SaveLevelsController m_saveLevelsController = null!;
    [Inject] readonly MonthlyDateTimeProvider m_dateTimeProvider = null!;

    /// <summary>
    /// Starts at 0, which is no month, so set it and the year before using either action.
    /// </summary>
    [Category(Category), Sort(0)] public MonthType MonthlyEventMonth { get; set; }
    [Category(Category), Sort(1)] public int MonthlyEventYear { get; set; }
    [Category(Category), Sort(3)] public int LevelsCountToComplete { get; set; }
    [Category(Category), Sort(4)] public bool NeedShowCompleteAnimation { get; set; }

    /// <summary>
    /// The sort number puts this action right below the month and year that it uses, and above the
    /// settings for CompleteLevels.
    /// </summary>
    [Category(Category), Sort(2)]
    public void CompleteMonthlyBundle()
    {
        if (FindBundle() is not { } bundle) return;
        m_saveLevelsController.SaveCompletedBundle(bundle.BundleId);
        m_storageModel.Data.SetUnlockAnimationPlayed(bundle.BundleId, true);
        m_storageModel.Data.SetCompletedBundleDateTime(bundle.BundleId, m_dateTimeProvider.Now);
        // Covers the two changes to the monthly storage above; the completed bundle goes through
        // the save controller instead.
        m_storageModel.Save();
    }

    [Category(Category), Sort(5)]
    public void CompleteLevels()
    {
        // Take accepts any count: 0 or less touches no day, and 40 with 31 levels touches 31.
        foreach (var level in FindBundle()?.Levels.Take(LevelsCountToComplete) ?? [])
        {
            var save = m_saveLevelsController.GetSaveLevelData(level.GetLevelId()) ?? new(level.GetLevelId()) { Progress = 1 };
            // Written in both directions, so with the setting off a pending animation is
            // cancelled.
            save.NeedCompletedAnimation = NeedShowCompleteAnimation;
            m_saveLevelsController.SaveLevelData(save);
        }
    }

    MonthlyEventBundle? FindBundle()
    {
        // Searches only the bundles in the settings, so a month must have been read before it can
        // be found.
        var bundle = m_config.Bundles.Find(bundle => bundle.Month == MonthlyEventMonth && bundle.Year == MonthlyEventYear);
        if (bundle is null) Log.Error("Бандла с такими параметрами нет");
        return bundle;
    }
}
