/*
 * Builds the nodes of a NoticeStrip and hands it the two it needs, m_strip and m_text, whose edge
 * and words are set later by Initialize.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.LocalServices;

sealed class NoticeStripTemplate : Template<NoticeStrip>
{
    const float Height = 52;

    protected override Node Build(NoticeStrip panel)
    {
        // One below the popups' order, so that they cover the strip.
        panel.m_layerOrder = Kit.PopupOrder - 1;
        return new("NoticeStrip", rect: UiRect.Box(1080, Height))
        {
            panel,
            new Node("anim_move_root", rect: panel.m_strip = UiRect.Box(1080, Height))
            {
                new Shape { Color = Kit.Track, RaycastTarget = false },
                Kit.Text("", 30, out panel.m_text, FontWeight.SemiBold, Kit.Ink),
            },
        };
    }
}
