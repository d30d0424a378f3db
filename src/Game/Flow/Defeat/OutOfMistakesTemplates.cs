using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

sealed class OutOfMistakesPopupPanelV2Template : Template<OutOfMistakesPopupPanelV2>
{
    protected override Node Build(OutOfMistakesPopupPanelV2 panel)
    {
        panel.m_weeklyTournamentFailCurrencyContainer = new();
        var tournament = new Node("Tournament", active: false, rect: UiRect.Box(100, 150)) { panel.m_weeklyTournamentFailCurrencyContainer };
        var currencies = new FailCurrencyContainer();
        panel.m_failCurrencyContainers = [currencies];
        var events = new Node("Events", active: false, rect: UiRect.Box(100, 150)) { currencies };
        events.Add(panel.m_currencyContainerResizer = new RootWithChildrenAdaptiveResizer { m_root = events });
        panel.m_baseRoot = OutOfMistakesTemplates.Note();
        return OutOfMistakesTemplates.Popup(panel, panel.m_baseRoot, events, tournament);
    }
}

sealed class NewOutOfMistakesPopupPanelTemplate : Template<NewOutOfMistakesPopupPanel>
{
    protected override Node Build(NewOutOfMistakesPopupPanel panel)
    {
        var restored = Kit.Text("", 44, out var label, FontWeight.Bold, Kit.Teal, UiRect.Box(100, 60));
        panel.m_reviveText = [label];
        (panel.m_baseRoot, panel.m_infinityBoosterRoot) = (OutOfMistakesTemplates.Note(), OutOfMistakesTemplates.Note());
        return OutOfMistakesTemplates.Popup(panel, restored, panel.m_baseRoot, panel.m_infinityBoosterRoot);
    }
}

static class OutOfMistakesTemplates
{
    public static Node Note() => Kit.Note("play.out_of_mistakes_note", lines: 2);

    public static Node Popup(OutOfMistakesPopupPanel panel, params IEnumerable<Node> notes)
    {
        var popup = Kit.BadgePopup(panel, Kit.Badge("cross-bold", Kit.Coral),
        [
            Kit.Text("", 64, out panel.m_headerText, FontWeight.ExtraBold, rect: UiRect.Box(100, 90)).OneLine(),
            .. notes,
            Kit.SecondButton(UiRect.Box(100, 170), out _, Kit.IconText("play", "play.one_more_try")).With(out panel.m_rewardButton),
            Kit.SecondButton(UiRect.Box(100, 170), out _, Kit.IconText("gift", "play.one_more_try")).With(out panel.m_freeReviveButton),
            Kit.PlainButton("common.start_again", out _).With(out panel.m_noThanksButton),
            Kit.TextButton("play.leave_to_menu", out _).With(out panel.m_menuButton),
        ]);
        panel.m_maskRoot = Kit.LitPlace(popup);
        return popup;
    }
}
