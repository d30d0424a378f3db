/*
 * Titles a level of the month with its place in the current bundle, put into the translation that
 * the constructor chooses.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Screens;

/// <summary>Counts the levels of the month.</summary>
public sealed class MonthlyQuoteProgressWidget : BaseQuoteProgressWidget
{
    public MonthlyQuoteProgressWidget() => m_localizationKey = "Day N";

    [Inject] MonthlyEventLevelsConfig LevelsConfig { get; set; } = null!;
    [Inject] User User { get; set; } = null!;

    public override void InitializeProgress(BaseLevelData levelData)
    {
        var month = LevelsConfig.Bundles.Find(bundle => bundle.BundleId == User.Data.LevelsData.CurrentLevelsBundle.Value);
        // It is -1 when the bundle is missing or doesn't hold the level, which leaves the title
        // empty. The first level has index 0 and shows as 1.
        var index = month?.IndexOf(levelData.GetLevelId()) ?? -1;
        m_progressText.SetText(index < 0 ? "" : GetTranslation(index + 1));
    }
}
