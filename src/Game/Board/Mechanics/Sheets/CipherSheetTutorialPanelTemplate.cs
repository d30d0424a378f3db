/*
 * Builds the tutorial popup together with the demonstration it plays, in which pairs on a sheet
 * pulse while the letters they explain appear in a word.
 */
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Board;

sealed class CipherSheetTutorialPanelTemplate : Template<CipherSheetTutorialPanel>
{
    protected override Node Build(CipherSheetTutorialPanel panel)
    {
        var word = new DemoWord("SEE", 7, 12, 12);
        word.Reset();
        Node[] pairs = [Pair("7=S", -100), Pair("12=E", 100)];
        // A function, so each showing gets a new sequence. After 0.5 s the pair 7=S pulses while
        // letter 0 of SEE is solved; then 12=E pulses while letters 1 and 2 are solved together,
        // as both are E.
        panel.m_demonstration = () => new Sequence().AppendPause(0.5f)
            .Append(Point(pairs[0])).Join(word.Solve(0))
            .Append(Point(pairs[1])).Join(word.Solve(1)).Join(word.Solve(2));

        var popup = Kit.Popup(panel,
            Kit.Title("play.cipher_sheet"),
            new Node("Place", rect: UiRect.Box(100, 110)) { CipherSheetTemplate.Paper(UiRect.Box(480, 100), pairs) },
            word.Node,
            Kit.Message(out _, "play.cipher_sheet_note"),
            Kit.MainButton("play.got_it", out var button).With(out panel.m_closeButton));
        button.Node.Add(new BackKey(button));
        return popup;

        static Node Pair(string text, float x) => Kit.Text(text, 52, FontWeight.Bold, rect: UiRect.Box(190, 80, x));
        // Grows for 0.2 s and shrinks back for 0.3 s, so the pair ends at its normal scale.
        static Sequence Point(Node pair) => new Sequence().Append(pair.ScaleTo(1.3f, 0.2f)).Append(pair.ScaleTo(1, 0.3f));
    }
}
