/*
 * Lays out the exchange popup: a title, a card with skip-its on one side, hints on the other and
 * an arrow between, then a note and a button. Build fills the four wired fields that the panel's
 * Initialize uses, so none may be left out.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Features.Offers;

sealed class SkipItsRollBackPanelTemplate : Template<SkipItsRollBackPanel>
{
    protected override Node Build(SkipItsRollBackPanel panel)
    {
        var ok = Kit.MainButton("common.continue", out var button).With(out panel.m_okButtonWidget);
        ok.Add(new BackKey(button));
        return Kit.Popup(panel,
            Kit.Title("skipit.exchange"),
            Kit.Box(UiRect.Box(100, 340), Kit.Paper, Kit.CardCorner,
                Side(RewardType.SkipIt, -210, out panel.m_skipItsText),
                panel.m_arrow = Kit.Icon("chevron-right", UiRect.Box(90, 90, 0, 40), Kit.SoftInk),
                Side(RewardType.Hint, 210, out panel.m_hintsText)),
            Kit.Note("skipit.exchange_note", lines: 2),
            ok);
    }

    /// <summary>
    /// Serves both sides, which differ in their icon and the sign of x. The text stays empty until
    /// the panel writes the numbers.
    /// </summary>
    static Node Side(RewardType type, float x, out Glyphora count) => new($"{type}", rect: UiRect.Box(240, 300, x))
    {
        Kit.Icon(RewardModuleConfig.IconOf(type), UiRect.Box(190, 190, anchor: Anchor.Top), Color.White),
        Kit.Text("", 64, out count, FontWeight.ExtraBold, rect: UiRect.Row(90, anchor: 0)),
    };
}
