/*
 * Builds the popup for entering a code and fills the panel's wired fields. The failure text starts
 * inactive beneath the field, together with the widget that the panel calls to show it.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Services;

sealed class EnterPromoCodePanelTemplate : Template<EnterPromoCodePanel>
{
    protected override Node Build(EnterPromoCodePanel panel)
    {
        // The field ends 150 units from the right and the paste button there is 130 wide, which
        // leaves a gap of 20.
        var root = Kit.BadgePopup(panel, Kit.Badge("gift", Kit.Plum),
            Kit.Title("settings.promo_code"),
            Kit.Message(out _, "codes.note"),
            new Node("Code", rect: UiRect.Box(100, 190))
            {
                Kit.Field("codes.your_code", out panel.m_field, UiRect.Row(130, right: 150)),
                Kit.PlainButton(UiRect.Box(130, 130, anchor: Anchor.TopRight), out panel.m_pasteButton, Kit.Icon("paste", UiRect.Box(56, 56), Kit.Teal)),
                new Node("Failure", active: false, rect: UiRect.Row(50, -4, 0))
                {
                    (panel.m_promoCodeMessagePopupWidget = new()), Kit.Text("codes.failed", 36, FontWeight.SemiBold, Kit.CoralInk).OneLine(),
                },
            },
            Kit.Text("", 36, out panel.m_transferNote, FontWeight.SemiBold, rect: UiRect.Box(100, 104)),
            Kit.MainButton("codes.apply", out panel.m_applyButton),
            Kit.CloseButton(out panel.m_closeButton));
        // The note may contain a folder's path of any length, so it wraps, and the fitter below
        // lets its height follow the text.
        panel.m_transferNote.WordWrap = true;
        panel.m_transferNote.Node.Add(new SizeFitter { Height = SizeFit.Preferred });
        (panel.m_defaultButton, panel.m_field.MaxLength) = (panel.m_applyButton, 200);
        return root;
    }
}
