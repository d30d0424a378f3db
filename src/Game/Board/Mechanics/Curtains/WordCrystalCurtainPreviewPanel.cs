/*
 * Builds the demonstration for the crystal curtain preview, in which solving one word sends a key
 * to the curtain of another. The template makes the nodes once and gives the panel a delegate that
 * returns a new sequence for each run.
 */
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Board;

public sealed class WordCrystalCurtainPreviewPanel : BaseWordCurtainPreviewPanel;

sealed class WordCrystalCurtainPreviewPanelTemplate : Template<WordCrystalCurtainPreviewPanel>
{
    protected override Node Build(WordCrystalCurtainPreviewPanel panel)
    {
        var frame = CurtainLooks.Border(UiRect.Fill(-8, 0, -8), corner: 28, width: 5, out _, out var frameGroup);
        var key = Kit.Box(UiRect.Box(72, 72), Kit.Plum, Corners.Round, Kit.Icon("diamond", UiRect.Fill(2, 2, 2, 2), Kit.Gold));
        var demo = new CurtainDemo(key, start: new(0, DemoWord.Height / 2 + 20), CurtainLooks.Plate(), Kit.Icon("diamond", UiRect.Box(68, 68), CurtainLooks.Hollow));
        demo.Open.Node.Add(frame);
        panel.m_demonstration = () =>
        {
            // The previous run faded the frame out, and CurtainDemo resets only its own parts, so
            // the frame is restored here.
            frameGroup.Alpha = 1;
            return demo.Play(new Sequence().Append(demo.Open.Solve(0)).Append(demo.Open.Solve(1)).Append(demo.Open.Solve(2)).Append(frameGroup.FadeTo(0, 0.1f)));
        };
        return MechanicPreviews.Build(panel, demo.Node, "play.crystal_curtain_note");
    }
}
