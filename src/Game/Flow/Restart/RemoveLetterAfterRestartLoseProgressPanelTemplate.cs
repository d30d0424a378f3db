/*
 * Builds the popup around a demo word and hands the panel a factory for the sequence that shrinks
 * and restores its letters.
 */
using System.Numerics;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Board;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Flow;

sealed class RemoveLetterAfterRestartLoseProgressPanelTemplate : Template<RemoveLetterAfterRestartLoseProgressPanel>
{
    protected override Node Build(RemoveLetterAfterRestartLoseProgressPanel panel)
    {
        var word = new DemoWord("GONE", 4, 17, 8, 12);
        panel.m_demonstration = () =>
        {
            var sequence = new Sequence().AppendPause(0.8f);
            foreach (var cell in word.Cells) sequence.Append(cell.Children[0].ScaleTo(0, 0.2f).SetEase(TweenEase.InBack));
            sequence.AppendPause(1.2f);
            // Each insert starts 0.2 s before the end and finishes exactly there, so Duration
            // stays the same from cell to cell and the letters grow back together.
            foreach (var cell in word.Cells) sequence.Insert((float)sequence.Duration - 0.2f, cell.Children[0].ScaleTo(Vector3.One, 0.2f));
            return sequence;
        };
        return panel.Build(Kit.Badge("restart", Kit.Coral), Kit.Title("revive.sure"), word.Node, Kit.Message(out _, "revive.letters_hidden"));
    }
}
