using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

/// <summary>A button below the month that leads into the chosen day.</summary>
public abstract class MonthlyDayButtonWidget : UiComponent
{
    [Wired] internal UIButtonWidget m_button = null!;
    [Wired] internal Glyphora m_dayText = null!;
    [Wired] internal AlbumMonthlyRewardWidget m_albumReward = null!;

    public void AddListener(Action action) => m_button.AddListener(action);
    public void RemoveListener(Action action) => m_button.RemoveListener(action);
    public void SetInteractable(bool isInteractable) => m_button.Interactable = isInteractable;

    public virtual void UpdateView(MonthlyCellView cell)
    {
        m_dayText.SetText(Terms.Translate("Day N", cell.DayNumber));
        m_albumReward.Initialize(cell.DateTime);
    }
}

/// <summary>Opens a day that was missed, for a video.</summary>
public sealed class MonthlyRewardedButtonWidget : MonthlyDayButtonWidget;
