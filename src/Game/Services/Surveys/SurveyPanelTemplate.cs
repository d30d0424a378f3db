/*
 * Builds the nodes of the survey popup and assigns SurveyPanel's wired fields along the way,
 * through the out parameters and the assignments inside the arguments. The texts that depend on
 * the survey start empty, because SurveyPanel fills them when it is shown. The picture and the
 * hints box are kept as nodes, so that the panel can switch each off for a survey without it.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Services;

sealed class SurveyPanelTemplate : Template<SurveyPanel>
{
    protected override Node Build(SurveyPanel panel) => Kit.Popup(panel,
        panel.m_image = new("Picture", rect: UiRect.Box(100, 240))
        {
            Kit.Box(UiRect.Box(240, 240), Kit.PaleSky, Corners.Round, Kit.Icon("quill", UiRect.Box(130, 130), Kit.Teal)),
        },
        Kit.Text("", 64, out panel.m_titleSource, FontWeight.ExtraBold, rect: UiRect.Box(100, 90)).OneLine(),
        Kit.Message(out panel.m_descriptionSource),
        panel.m_hints = Kit.Box(UiRect.Box(100, 110), Kit.Paper, Corners.Round,
            Kit.Icon("bulb", UiRect.Box(60, 60, 40, anchor: Anchor.Left), Kit.Gold),
            Kit.Text("", 40, out panel.m_hintsText, FontWeight.SemiBold, rect: UiRect.Fill(left: 110, right: 110)).OneLine()),
        Kit.MainButton(UiRect.Box(100, 170), out panel.m_surveyButton, Kit.ButtonText("", out panel.m_buttonTextSource, size: 56)).Priced(),
        Kit.CloseButton(out panel.m_closeButton, "update_popup_skipbutton"));
}
