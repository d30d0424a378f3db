/*
 * Labels the button of a day by its save: "Continue" once the level was started, or else "Start".
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Flow;

/// <summary>Starts a day, or goes on with it.</summary>
public sealed class MonthlyPlayButtonWidget : MonthlyDayButtonWidget
{
    [Inject] SaveLevelsController SaveLevelsController { get; set; } = null!;

    public override void UpdateView(MonthlyCellView cell)
    {
        base.UpdateView(cell);
        // The pattern fails on a null save too, so a day without one reads "Start".
        m_button.SetText(Terms.Translate(SaveLevelsController.GetSaveLevelData(cell.LevelId) is { LevelStarted: true } ? "Continue" : "Start"));
    }
}
