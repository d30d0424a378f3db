/*
 * Keeps one of two groups of nodes active, the win group or the lose group, by the IsWin of the
 * data it is shown with.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

/// <summary>Tells whether the level was won.</summary>
public sealed class ResultTitleWidget : UiAnimatedWidget<ResultTitleWidgetData>
{
    [Wired] internal Node m_winGroup = null!, m_loseGroup = null!;

    public override void ShowWidget(UIPanelData? widgetData = null, bool immediate = false)
    {
        base.ShowWidget(widgetData, immediate);
        m_winGroup.ActiveSelf = Data!.IsWin;
        m_loseGroup.ActiveSelf = !Data.IsWin;
    }
}
