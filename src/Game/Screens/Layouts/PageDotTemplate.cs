/*
 * Builds one dot of a paginator: a disc in the unselected colour and a check icon that starts
 * disabled, both handed to the dot's widget for later changes.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Screens;

sealed class PageDotTemplate(float size, float step) : Template<PageItemWidget>
{
    /// <summary>
    /// With size 22 and step 60 the disc is 22 wide, the check 44 and the dot's own rectangle 60.
    /// </summary>
    protected override Node Build(PageItemWidget dot)
    {
        var disc = new Shape { Color = dot.m_unSelectBackColor, Corners = Corners.Round, RaycastTarget = false };
        dot.m_targetBackground = disc;
        var tick = Kit.Icon("check", UiRect.Box(2 * size, 2 * size), dot.m_unSelectBackColor);
        (dot.m_completedIcon = tick.GetComponent<Graphic>()!).Enabled = false;
        return new("Dot", rect: UiRect.Box(step, 60))
        {
            dot,
            new TouchArea(),
            new ButtonClickSound(),
            (dot.m_button = new Button { Transition = ControlTransition.None, Navigation = new(NavigationMode.None) }),
            new Node("Disc", rect: UiRect.Box(size, size)) { disc },
            tick,
        };
    }
}
