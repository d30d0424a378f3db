/*
 * Builds the node trees of the two popups for a level lost by mistakes. Each template first calls
 * Currencies for the rows that tell what is lost, then hands them with its notes to Popup, which
 * makes the frame, texts and buttons that both share. The helpers write the widgets they make into
 * the panel's fields on the way, through out parameters and assignments, so a node in the tree and
 * the field that controls it are the same object.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events;
using Zarnock.Game.Play.Defeat;
using Zarnock.Game.Screens.Activities;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

sealed class OutOfMistakesPopupPanelV2Template : Template<OutOfMistakesPopupPanelV2>
{
    protected override Node Build(OutOfMistakesPopupPanelV2 panel)
    {
        var currencies = OutOfMistakesTemplates.Currencies(out var events, out panel.m_stakes, out panel.m_currencyContainerResizer);
        (panel.m_failStatsWidget, panel.m_baseRoot) = (events, OutOfMistakesTemplates.Note());
        // The note goes into the tree and into m_baseRoot alike, because the panel's ShowPrice
        // switches that very node: it is off with endless lives, and also with 0 lives left.
        return OutOfMistakesTemplates.Popup(panel, panel.m_baseRoot, currencies);
    }
}

sealed class NewOutOfMistakesPopupPanelTemplate : Template<NewOutOfMistakesPopupPanel>
{
    protected override Node Build(NewOutOfMistakesPopupPanel panel)
    {
        // This panel keeps no resizer, but Currencies has still added it to the list's node.
        var currencies = OutOfMistakesTemplates.Currencies(out panel.m_failStatsWidget, out var stakes, out _);
        (panel.m_baseRoot, panel.m_infinityBoosterRoot, panel.m_stakes) = (OutOfMistakesTemplates.Note(), Kit.Note("revive.lives_are_endless", lines: 2), [stakes]);
        // After the price come the note on endless lives, the list of events and the stakes, in
        // this order.
        return OutOfMistakesTemplates.Popup(panel, panel.m_baseRoot, [panel.m_infinityBoosterRoot, .. currencies]);
    }
}

/// <summary>
/// Popup takes the base panel type, so that one layout serves both templates; what differs is
/// passed in as notes or asked of the panel's type.
/// </summary>
static class OutOfMistakesTemplates
{
    /// <summary>What beginning anew and leaving cost.</summary>
    public static Node Note() => Kit.Note("play.out_of_mistakes_note", lines: 2);

    /// <summary>What of the events is lost with a level. Each row is there only when it has something to show.</summary>
    public static Node[] Currencies(out FailStatsWidget events, out LevelStakes stakes, out RootWithChildrenAdaptiveResizer resizer)
    {
        // Made ahead of the list, since the tree and the widget's m_currencyContainers must hold
        // the same instance.
        var container = new FailCurrencyContainer();
        // One below the other: two have no room side by side.
        var list = new Node("Events", active: false, rect: UiRect.Box(100, 150))
        {
            container, new ColumnLayout { Alignment = Anchor.Center, Spacing = 20, Padding = new(0, 15, 0, 15) }, new SizeFitter { Height = SizeFit.Preferred },
        };
        events = new() { m_currencyContainers = [container], m_statsContainerActivity = new SceneObjectActivity { m_targetSource = list } };
        // These parts can't stand in the list's own initializer: the activity and the resizer
        // refer to the finished list. Assigning the resizer inside the span also fills the out
        // parameter.
        foreach (var part in (ReadOnlySpan<Component>)[events, events.m_statsContainerActivity, resizer = new() { m_root = list }]) list.Add(part);
        // The stakes are a sibling of the list, not a child, so they can be seen while the list is
        // still inactive.
        return [list, LevelStakes.Create(out stakes)];
    }

    /// <summary>What going on brings, in pictures and in words. A single try needs no picture.</summary>
    static Node[] Restored(ReviveWidget revive) =>
    [
        new("Restored", active: revive.m_spawnItems, rect: revive.m_itemsContainer = UiRect.Box(100, 96)) { new RowLayout { Alignment = Anchor.Center, Spacing = 20 } },
        new("Sentence", rect: UiRect.Box(100, 60)) { revive, Kit.Text("", 44, out revive.m_reviveText, FontWeight.Bold, Kit.Teal).OneLine() },
    ];

    /// <param name="price">The note that tells it, and is there only while there is one.</param>
    public static Node Popup(OutOfMistakesPopupPanel panel, Node price, IEnumerable<Node> notes)
    {
        // The revive widget is assigned within the list, before Restored runs, because Restored
        // reads m_spawnItems and writes the container and the text back into it. For V2 the type
        // test gives false, so the row of pictures starts inactive and only the sentence shows.
        var popup = Kit.BadgePopup(panel, Kit.Badge("cross-bold", Kit.Coral),
        [
            Kit.Text("", 64, out panel.m_headerText, FontWeight.ExtraBold, rect: UiRect.Box(100, 90)).OneLine(),
            .. Restored(panel.m_reviveWidget = new() { m_spawnItems = panel is NewOutOfMistakesPopupPanel }),
            price,
            .. notes,
            RemoveLetterAfterRestartFailWidget.Create(),
            Kit.SecondButton(UiRect.Box(100, 170), out _, NoticeLabel.OneMoreTry()).With(out panel.m_rewardButton),
            Kit.SecondButton(UiRect.Box(100, 170), out _, Kit.IconText("gift", "play.one_more_try")).With(out panel.m_freeReviveButton),
            Kit.PlainButton("common.start_again", out _).With(out panel.m_noThanksButton),
            Kit.TextButton("play.leave_to_menu", out _).With(out panel.m_menuButton).Priced(),
        ]);
        // Only possible after the call above, which fills m_menuButton. The back key is tied to
        // the button for leaving, not to one that goes on.
        panel.m_menuButton.Node.Add(new BackKey(panel.m_menuButton.m_targetButton));
        panel.m_maskRoot = Kit.LitPlace(popup);
        // Must exist before the next step, which hands the same group to MakesWay.
        popup.Add(panel.m_whole = new CanvasGroup());
        // Without a life, the question about new ones takes the place of this one.
        popup.Add(new MakesWay(panel.m_whole, static next => next is EnergyBuyPanel));
        return popup;
    }
}
