using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Regatta;

sealed class UnlockRegattaPanelTemplate : Template<UnlockRegattaPanel>
{
    protected override Node Build(UnlockRegattaPanel panel)
    {
        var later = Kit.MainButton("Ok", out var button).With(out panel.m_closeButton);
        later.Add(new BackKey(button));
        return Kit.BadgePopup(panel, Kit.Badge("sailboat", Kit.Plum), Kit.Title("regatta.next"),
            Kit.Text("", 84, out panel.m_timerText, FontWeight.ExtraBold, Kit.Plum, UiRect.Box(100, 130)),
            Kit.Message(out _, "regatta.next_note", 40), later,
            Kit.SecondButton(UiRect.Box(100, 170), out _, NoticeSign.CreateWithText(52)).With(out panel.m_rwButton).Priced());
    }
}
