/*
 * Builds the demonstration of fog lifting, on a three-letter word whose second number is covered.
 * Build makes the nodes once; Demonstrate puts them back to their starting state and returns a new
 * sequence, so it can be played repeatedly.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Board;

sealed class CellFogPreviewPanelTemplate : Template<CellFogPreviewPanel>
{
    protected override Node Build(CellFogPreviewPanel panel)
    {
        // Its second letter is next to the first, and the same: the fog on it lifts in either case.
        var word = new DemoWord("EEL", 12, 12, 7);
        var fog = new Node("Fog", rect: UiRect.Box(80, 42, 0, DemoWord.NumberY))
        {
            new CanvasGroup(),
            Kit.Box(UiRect.Fill(), Color.Hex("C9D8D2"), Corners.Round),
            new Node("Glow", rect: UiRect.Box(17, 6))
            {
                new Shape { Color = Color.Hex("E3ECE9"), Corners = Corners.Round, Shadow = new(Color.Hex("E3ECE9"), default, 20, 10), RaycastTarget = false },
            },
        };
        // As a child of the second cell the fog is placed relative to that cell.
        word.Cells[1].Add(fog);
        panel.m_demonstration = Demonstrate;
        return MechanicPreviews.Build(panel, word.Node, "play.fog_note");

        Sequence Demonstrate()
        {
            // The last run left the fog transparent and shifted to 34.
            var group = fog.GetComponent<CanvasGroup>()!;
            (group.Alpha, fog.Rect!.AnchoredPosition) = (1, new Vector2(0, DemoWord.NumberY));
            word.Reset();
            word.HideNumber(1);
            // The first letter is solved after 0.6 s; then the fog fades and drifts for 0.4 s
            // while the number appears under it, and only then is the second letter solved. The
            // last pause leaves the result in view.
            return new Sequence().AppendPause(0.6f)
                .Append(word.Solve(0))
                .Append(group.FadeTo(0, 0.4f)).Join(fog.Rect.MoveXTo(34, 0.4f)).Join(word.ShowNumber(1))
                .AppendPause(0.4f)
                .Append(word.Solve(1))
                .AppendPause(1.4f);
        }
    }
}
