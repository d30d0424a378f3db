/*
 * Builds the popup's nodes and hands the labels, switch and button to the view's fields. The
 * policy's texts start empty, because Initialize fills them from the data.
 */
using Halvane;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Services;

sealed class PrivacyPolicyViewTemplate : Template<PrivacyPolicyView>
{
    protected override Node Build(PrivacyPolicyView view)
    {
        // The row hands out only its switch, so the hint's label is looked up below it.
        var (title, accept) = (Kit.Title(""), Kit.SwitchRow("", out view.m_acceptToggle));
        (view.m_headerLabel, view.m_toggleHintLabel) = (title.GetComponent<Glyphora>()!, accept.FindBelow<Glyphora>(inactive: true)!);
        return Kit.BadgePopup(view, Kit.Badge("book", Kit.Teal),
            title,
            Kit.Message(out view.m_explanationLabel, size: 40),
            accept,
            Kit.MainButton(UiRect.Box(100, 170), out view.m_confirmButton, Kit.ButtonText("", out view.m_confirmLabel, size: 56))).OverLoadingScreen(view);
    }
}
