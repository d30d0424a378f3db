/*
 * Builds the node tree of a BombView and fills in its wired fields: three looks, a hidden text for
 * added moves and a palette binder.
 */
using System.Numerics;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Board;

/// <summary>A bomb stands where its cell's letter will, and leaves the number free.</summary>
sealed class BombTemplate : Template<BombView>
{
    /// <summary>
    /// Given to all three looks, so that a change of look does not shift the bomb.
    /// </summary>
    static readonly Vector2 s_letterPlace = new(0.5f, 0.68f);

    protected override Node Build(BombView bomb)
    {
        (bomb.m_selectedShadowColor, bomb.m_defaultShadowColor) = (Kit.Sky, Kit.Paper);
        bomb.m_firstStateBombViewContext = BombLooks.Waiting(size: 22, icon: "dot", s_letterPlace);
        bomb.m_inactiveBombViewContext = BombLooks.Waiting(size: 44, icon: "bomb-plain", s_letterPlace);
        bomb.m_activeBombViewContext = BombLooks.Counting(BombLooks.Frame(BombColors.Frame), s_letterPlace, out bomb.m_timerTextRoot);
        // Only the circle gets its own growth, from 1 to 2.4; the other looks keep their default
        // resolve settings.
        bomb.m_firsStateResolveAnimationSettings = new() { InnerCircleScaleParameters = TweenSets.Scale(1, 2.4f, 0.2f) };

        // Replaces the paper colour set above once BombView.Init updates the binder, just before
        // the shadows are painted.
        var palette = new PaletteBinder<ColorData>("ground_color", data => bomb.m_defaultShadowColor = data.Color);
        bomb.m_paletteBinders = [palette];
        var plus = Kit.Text("", 40, out bomb.m_plusText, FontWeight.ExtraBold, Kit.Teal, UiRect.Box(120, 56));
        plus.ActiveSelf = false;
        return new("Bomb", rect: UiRect.Box(66, 132))
        {
            bomb,
            palette,
            (bomb.m_canvasGroup = new CanvasGroup { BlocksRaycasts = false }),
            bomb.m_firstStateBombViewContext.Root.Node,
            bomb.m_inactiveBombViewContext.Root.Node,
            bomb.m_activeBombViewContext.Root.Node,
            plus,
        };
    }
}
