using Halvane;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Screens;

sealed class SupportMessagesPanelTemplate : Template<SupportMessagesPanel>
{
    protected override Node Build(SupportMessagesPanel panel)
    {
        var root = Kit.BadgePopup(panel, Kit.Badge("mail", Kit.Teal),
            Kit.Title("support.write"),
            Kit.ScrollList(UiRect.Box(100, 820), out panel.m_list, out _),
            Kit.Field("support.your_message", out panel.m_field),
            Kit.MainButton("common.send", out panel.m_sendButton),
            Kit.CloseButton(out panel.m_closeButton));
        panel.m_field.MaxLength = 1000;
        return root;
    }

    /// <summary>The player's stand on the right.</summary>
    public static Node Bubble(SupportMessage message)
    {
        var text = Kit.Message(out var label, size: 38);
        (label.Text, label.Padding, label.HorizontalAlignment, label.Color) = (message.Text, default, HorizontalAlignment.Left, Kit.Ink);
        return new("Message", rect: UiRect.Box(100, 100))
        {
            new ColumnLayout { Padding = message.IsPlayers ? new(Left: 90) : new(Right: 90), ControlsWidth = true, ExpandsWidth = true },
            new SizeFitter { Height = SizeFit.Preferred },
            new Node("Bubble", rect: UiRect.Box(100, 100))
            {
                new Shape { Color = message.IsPlayers ? Kit.PaleTeal : Kit.Paper, Corners = message.IsPlayers ? new(40, 40, 8, 40) : new(40, 40, 40, 8), RaycastTarget = false },
                new ColumnLayout { Padding = new(36, 24, 36, 24), ControlsWidth = true, ExpandsWidth = true },
                new SizeFitter { Height = SizeFit.Preferred },
                text,
            },
        };
    }
}
