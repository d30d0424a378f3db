using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

sealed class NewSupportPanelTemplate : Template<NewSupportPanel>
{
    protected override Node Build(NewSupportPanel panel)
    {
        // Only those whom the desk has told know that the picture can be pressed.
        var (badge, send) = (Kit.Badge("question", Kit.Teal), new Button { Transition = ControlTransition.None, Navigation = new(NavigationMode.None) });
        badge.Add(send);
        badge.Add(new ZendeskSendTicketButton { m_button = send });
        var root = Kit.BadgePopup(panel, badge,
            Kit.Title("support.title"),
            Kit.Message(out _, "support.note"),
            Kit.MainButton("support.faq", out _).With(out panel.m_faqButton),
            Kit.PlainButton("support.write", out _).With(out panel.m_supportButton),
            Kit.TextButton("common.close", out var exit).With(out panel.m_exitButton),
            UserIdCopyButton.Create());
        exit.Node.Add(new BackKey(exit));
        var whole = new CanvasGroup();
        root.Add(whole);
        root.Add(new MakesWay(whole, static page => page is HelpCenterPanel or SupportMessagesPanel));
        return root;
    }
}
