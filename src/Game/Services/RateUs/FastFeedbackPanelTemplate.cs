/*
 * Builds the popup of FastFeedbackPanel and fills its wired members, which ShowPanel relies on.
 */
using Zarnock.Engine.Assets;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Services;

sealed class FastFeedbackPanelTemplate : Template<FastFeedbackPanel>
{
    protected override Node Build(FastFeedbackPanel panel)
    {
        // The out arguments are assigned while this call is evaluated, so the note and the field
        // can be set up only after it.
        var root = Kit.BadgePopup(panel, Kit.Badge("quill", Kit.Teal),
            Kit.Title("rating.feedback"),
            Kit.Message(out var note, size: 36),
            Kit.Field("support.your_message", out panel.m_field, lines: 5),
            Kit.MainButton("common.send", out panel.m_sendButton),
            Kit.CloseButton(out panel.m_closeButton));
        note.SetText(Terms.Translate("rating.feedback_note", Folders.Persistent));
        // Limits what the player can type to 1000 characters.
        panel.m_field.MaxLength = 1000;
        return root;
    }
}
