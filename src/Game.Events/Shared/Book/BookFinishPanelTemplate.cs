using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Palette;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Shared;

abstract class BookFinishPanelTemplate<T> : Template<T> where T : BaseBookFinishEventPanel, new()
{
    protected override Node Build(T panel)
    {
        var root = Kit.BadgePopup(panel, Kit.Badge("book", Kit.Plum).Colored("accent_color"),
            Kit.Text("", 64, out panel.m_titleText, FontWeight.ExtraBold, rect: UiRect.Box(100, 90)).OneLine(),
            EventKit.Pages(new(780, 660), out panel.m_eventPagesWidget),
            Kit.Message(out panel.m_completedText, size: 40),
            Kit.MainButton("Ok", out _).With(out panel.m_okButton),
            EventKit.CloseCross(out panel.m_closeButton));
        root.Add(panel.m_paletteBindersContainer = new());
        return root;
    }
}
