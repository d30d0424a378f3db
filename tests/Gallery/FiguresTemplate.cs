/*
 * Stacks the nodes of the blocks from StatisticsBlocks.Create in a centred column, 30 apart, with
 * the layout itself as the page's component.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui;

namespace Zarnock.Gallery;

sealed class FiguresTemplate : Template<ColumnLayout>
{
    protected override Node Build(ColumnLayout layout)
    {
        (layout.Spacing, layout.Alignment) = (30, Anchor.Center);
        return new("Figures", rect: UiRect.Fill()) { new Shape { Color = Kit.Paper }, layout, StatisticsBlocks.Create().Select(block => block.Node) };
    }
}
