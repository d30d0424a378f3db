/*
 * Builds the node of a board row and hands the row its layout group, which grows sideways and
 * centres the words in both directions.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Layouts;

namespace Zarnock.Game.Board;

sealed class RowTemplate : Template<FieldRowItem>
{
    protected override Node Build(FieldRowItem row) => new("Row", rect: UiRect.Box(1000, 132))
    {
        row,
        (row.m_layoutGroup = new HorizontalManualLayoutGroup
        {
            HorizontalSizing = ManualSizingMode.Grow, Alignment = MainAxisAlignment.Center, CrossAlignment = CrossAxisAlignment.Center,
        }),
    };
}
