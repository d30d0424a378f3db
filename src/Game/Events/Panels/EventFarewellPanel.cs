/*
 * Lists the event runs that EventFarewells hands over as ended, a row with title and result for
 * each. The template builds the popup with an empty rows node, and ShowPanel fills it through the
 * template's static Row. Both buttons merely close the panel, as the leave is already taken by
 * then.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events;

/// <summary>One goodbye to all events that have ended since the player looked last, with what came of each. Showing it puts them away.</summary>
public sealed class EventFarewellPanel : StackablePanel
{
    [Wired] internal UIButtonWidget m_okButton = null!, m_closeButton = null!;
    [Wired] internal Glyphora m_noteText = null!;
    [Wired] internal Node m_rows = null!;

    [Inject] EventFarewells Farewells { get; set; } = null!;
    [Inject] EventsModuleDataProvider Events { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        Subscribe(m_okButton.EventButtonClick, _ => OnClosePanel(EStackablePanelCloseAction.Close));
        Subscribe(m_closeButton.EventButtonClick, _ => OnClosePanel(EStackablePanelCloseAction.Close));
        // The name of a book goes with it.
        var titles = Events.GetCurrentEvents().ToDictionary(static run => run.EventId, run => Terms.Translate(Events.GetTitleKey(run.EventName)));
        // Has to follow the reading of the titles. Each run it returns must have been among the
        // current events there, because the lookup by EventId below throws on an unknown key.
        var ended = Farewells.TakeLeave();
        m_noteText.SetText(Terms.Translate("event.farewell_note", ended.Count));
        foreach (var (run, result) in ended) m_rows.Add(EventFarewellPanelTemplate.Row(titles[run.EventId], result));
    }
}

sealed class EventFarewellPanelTemplate : Template<EventFarewellPanel>
{
    /// <summary>
    /// The rows node's height of 100 is only a start: its SizeFitter follows the column, so two
    /// rows of 92 with a spacing of 14 come to 198.
    /// </summary>
    protected override Node Build(EventFarewellPanel panel) => Kit.BadgePopup(panel, Kit.Badge("clock", Kit.Plum),
        Kit.Title("event.farewell"),
        Kit.Message(out panel.m_noteText, size: 40),
        (panel.m_rows = new("Rows", rect: UiRect.Box(100, 100))
        {
            new ColumnLayout { Spacing = 14, ControlsWidth = true, ExpandsWidth = true }, new SizeFitter { Height = SizeFit.Preferred },
        }),
        Kit.MainButton("Ok", out _).With(out panel.m_okButton),
        EventKit.CloseCross(out panel.m_closeButton));

    /// <summary>
    /// The column stretches each row, so the width of 100 is nominal and both texts are placed by
    /// margins from the edges; the height of 92 stays.
    /// </summary>
    public static Node Row(string title, string result) => Kit.Box(UiRect.Box(100, 92), Kit.PaleSky, 30,
        Kit.Text(title, 40, FontWeight.Bold, rect: UiRect.Fill(left: 34, right: 250), alignment: HorizontalAlignment.Left).OneLine(),
        Kit.Text(result, 38, FontWeight.SemiBold, Kit.SoftInk, UiRect.Fill(left: 480, right: 34), HorizontalAlignment.Right).OneLine());
}
