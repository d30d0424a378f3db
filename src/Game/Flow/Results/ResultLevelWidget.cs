/*
 * Puts the level number from its data into the translated "Level N" text whenever the widget is
 * shown.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

public sealed class ResultLevelWidget : UiAnimatedWidget<ResultLevelWidgetData>
{
    [Wired] internal Glyphora m_levelText = null!;

    public override void ShowWidget(UIPanelData? widgetData = null, bool immediate = false)
    {
        base.ShowWidget(widgetData, immediate);
        // Data is read after the base call and must not be null by then.
        m_levelText.Text = Terms.Translate("Level N", Data!.LevelNumber);
    }
}
