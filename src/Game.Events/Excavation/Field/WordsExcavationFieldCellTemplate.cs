/*
 * Builds the node tree of one block and wires its parts into the view: the colour behind the
 * letter, the letter, the stone with its grain and cracks, and the reward. Which of them are seen
 * is decided later by the view's state methods.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Excavation;

sealed class WordsExcavationFieldCellTemplate : Template<WordsExcavationFieldCellView>
{
    /// <summary>
    /// Shared by the stone and the Lit call, so that both keep the same rounding.
    /// </summary>
    const float Corner = 26;

    protected override Node Build(WordsExcavationFieldCellView cell)
    {
        var reward = RewardTemplates.Row(UiRect.Box(0, 0), out cell.m_rewardWidget);
        reward.LocalScale = new(0.8f);
        // The 150 by 150 box and the font size of 80 hold until the view's Place sets the measures
        // of the stage. The shapes refuse raycasts, so that a tap goes to the block's own touch
        // area. "Found" starts inactive and is switched on with its first colour.
        return new Node("Block", rect: UiRect.Box(150, 150))
        {
            cell,
            new TouchArea(),
            new Button { Transition = ControlTransition.None },
            new Node("Found", active: false, rect: UiRect.Fill()) { (cell.m_valueBackImage = new Shape { Corners = Corners.Round, RaycastTarget = false }) },
            Kit.Text("", 80, out cell.m_valueSource, FontWeight.ExtraBold),
            new Node("Stone", rect: UiRect.Fill(5, 13, 5, 3))
            {
                (cell.m_block = new Shape { Corners = Corner, EdgeHeight = 10, RaycastTarget = false }),
                (cell.m_texture = Kit.Icon("dig-grain", UiRect.Fill(14, 14, 14, 14), Color.White)),
                (cell.m_cracks = Kit.Icon("dig-cracks", UiRect.Fill(), Color.White)),
            },
            reward,
        }.Lit(Corner).With(out cell.m_buttonWidget).Priced();
    }
}
