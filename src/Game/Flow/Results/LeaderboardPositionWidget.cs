/*
 * Writes a place as an ordinal and shows the crown for place 1.
 */
using System.Globalization;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

/// <summary>The player's place among others. The first has a crown.</summary>
public sealed class LeaderboardPositionWidget : UiAnimatedWidget<LeaderboardPositionData>
{
    [Wired] internal Node m_crown = null!;
    [Wired] internal Glyphora m_positionText = null!;
    internal string[] m_ordinalFormats = ["{0}st!", "{0}nd", "{0}rd", "{0}th"];

    public override void ShowWidget(UIPanelData? widgetData = null, bool immediate = false)
    {
        base.ShowWidget(widgetData, immediate);
        var position = Data!.Position;
        m_crown.ActiveSelf = position == 1;
        // The formats are counted from 0, so place 3 takes index 2 and gives "3rd". Outside the
        // array ElementAtOrDefault returns null, and the text stays empty instead of an exception
        // being thrown.
        m_positionText.Text = string.Format(CultureInfo.InvariantCulture, m_ordinalFormats.ElementAtOrDefault(position - 1) ?? "", position);
    }
}
