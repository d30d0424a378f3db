/*
 * Builds the panel that demonstrates a numbered curtain: a striped curtain with a number on it,
 * and a copy of that number which is animated when the curtain has opened. Build prepares the
 * nodes once and leaves a function in the panel that creates the animation anew at each call.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Board;

public sealed class WordNumericCurtainPreviewPanel : BaseWordCurtainPreviewPanel;

sealed class WordNumericCurtainPreviewPanelTemplate : Template<WordNumericCurtainPreviewPanel>
{
    /// <summary>
    /// Odd, so that the stripes lie evenly about the middle: 5 / 2 is 2, and the offsets run from
    /// −2 to 2 widths.
    /// </summary>
    const int Stripes = 5;

    protected override Node Build(WordNumericCurtainPreviewPanel panel)
    {
        const float Width = CurtainDemo.CurtainWidth / Stripes;
        var copy = Number(Kit.Gold);
        var demo = new CurtainDemo(copy, start: new(0, DemoWord.NumberY),
        [
            .. Enumerable.Range(0, Stripes).Select(static i => CurtainLooks.Stripe(UiRect.Box(Width, CurtainDemo.CurtainHeight, (i - Stripes / 2) * Width), i)),
            CurtainLooks.Rod(),
            Number(Kit.CardColor),
        ]);
        copy.LocalScale = Vector3.Zero;
        panel.m_demonstration = () =>
        {
            // An earlier run leaves the copy at full size, so it is shrunk again before the next.
            copy.LocalScale = Vector3.Zero;
            return demo.Play(new Sequence().Append(demo.Open.Solve(1)).Append(copy.ScaleTo(1, 0.2f).SetEase(TweenEase.OutBack)));
        };
        return MechanicPreviews.Build(panel, demo.Node, "play.numeric_curtain_note");

        static Node Number(Color color) => Kit.Box(UiRect.Box(80, 80), color, Corners.Round, Kit.Text("12", 42, FontWeight.Bold));
    }
}
