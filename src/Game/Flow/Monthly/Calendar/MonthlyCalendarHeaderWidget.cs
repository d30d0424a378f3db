using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Layouts;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

/// <summary>The name of the month and of its picture, between the ways to its neighbours.</summary>
public sealed class MonthlyCalendarHeaderWidget : UiComponent
{
    [Wired] internal Glyphora m_monthText = null!, m_bundleText = null!;
    [Wired] internal UIButtonWidget m_previousButton = null!, m_nextButton = null!;
    [Wired] internal ManualLayoutGroup m_layoutGroup = null!;

    public void SetNextButtonActive(bool isActive) => m_nextButton.Node.ActiveSelf = isActive;

    public void SetPreviousButtonActive(bool isActive) => m_previousButton.Node.ActiveSelf = isActive;

    public void InitMonthText(string text) => m_monthText.SetText(text);

    public void InitBundleText(string name)
    {
        m_bundleText.Node.ActiveSelf = name != "";
        m_bundleText.SetText(name);
        m_layoutGroup.Recalculate();
    }
}
