using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

/// <summary>A button below the month that leads into the chosen day.</summary>
public abstract class MonthlyDayButtonWidget : UiComponent
{
    [Wired] internal UIButtonWidget m_button = null!;
    [Wired] internal Glyphora m_dayText = null!;
    [Wired] internal AlbumMonthlyRewardWidget m_albumReward = null!;
    internal StartLevelModeContainer? m_levelModeContainer;

    public void AddListener(Action action) => m_button.AddListener(action);
    public void RemoveListener(Action action) => m_button.RemoveListener(action);
    public void SetInteractable(bool isInteractable) => m_button.Interactable = isInteractable;
    public void EmulatePlayClick() => m_button.m_targetButton.Click();

    public virtual void UpdateView(MonthlyCellView cell)
    {
        m_dayText.SetText(Terms.Translate("Day N", cell.DayNumber));
        m_albumReward.Initialize(cell.DateTime);
        m_levelModeContainer?.ShowLevelMode(cell.LevelData);
    }
}

/// <summary>Starts a day, or goes on with it.</summary>
public sealed class MonthlyPlayButtonWidget : MonthlyDayButtonWidget
{
    [Inject] SaveLevelsController SaveLevelsController { get; set; } = null!;

    public override void UpdateView(MonthlyCellView cell)
    {
        base.UpdateView(cell);
        m_button.SetText(Terms.Translate(SaveLevelsController.GetSaveLevelData(cell.LevelId) is { LevelStarted: true } ? "Continue" : "Start"));
    }
}

/// <summary>Opens a day that was missed, for a video.</summary>
public sealed class MonthlyRewardedButtonWidget : MonthlyDayButtonWidget;
