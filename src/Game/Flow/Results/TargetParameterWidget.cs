/*
 * Writes the target value of the session into a text, through a format that can be set on the
 * widget.
 */
using System.Globalization;
using Halvane;
using Zarnock.Engine;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

public sealed class TargetParameterWidget : UiAnimatedWidget<TargetParameterWidgetData>
{
    [Wired] internal Glyphora m_targetParameterText = null!;
    internal string m_targetParameterValueFormat = "{0:0.00} CpS";

    public override void ShowWidget(UIPanelData? widgetData = null, bool immediate = false)
    {
        base.ShowWidget(widgetData, immediate);
        // The invariant culture gives a decimal point everywhere: 2.345 is cut to two decimals, 3
        // becomes "3.00 CpS".
        m_targetParameterText.Text = string.Format(CultureInfo.InvariantCulture, m_targetParameterValueFormat, Data!.TargetParameterValue);
    }
}
