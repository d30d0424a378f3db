/*
 * Builds the nodes for showing session boosters. The info panel's template makes a popup from a
 * title, the shared list and a close button, and fills the panel's wired fields through out
 * parameters as it goes. The list starts with only the time; its widget adds a Description for
 * each booster when it is initialized.
 */
using Halvane;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Rewards;

sealed class SessionBoosterInfoPanelTemplate : Template<SessionBoosterInfoPanel>
{
    protected override Node Build(SessionBoosterInfoPanel panel)
    {
        var close = Kit.MainButton("common.continue", out var button).With(out panel.m_closeButton);
        // The back key presses the same button, so both ways of closing go through the panel's one
        // subscription.
        close.Add(new BackKey(button));
        return Kit.BadgePopup(panel, Kit.Badge("clock", Kit.Teal), Kit.Title("session.running"), SessionBoosterTemplates.List(out panel.m_boosterPopupWidget), close);
    }
}

static class SessionBoosterTemplates
{
    /// <summary>
    /// The widget must be the first child created: the countdown further down is written into its
    /// m_timer, which needs the object to exist.
    /// </summary>
    public static Node List(out SessionBoosterPopupWidget widget) => new("Boosters", rect: UiRect.Box(100, 100))
    {
        (widget = new()),
        new ColumnLayout { Spacing = 16, Padding = new(Bottom: 20), ControlsWidth = true, ExpandsWidth = true },
        new SizeFitter { Height = SizeFit.Preferred },
        new Node("Time", rect: UiRect.Box(100, 96))
        {
            Kit.Box(UiRect.Box(260, 76, anchor: Anchor.Top), Kit.Paper, Corners.Round,
                Kit.Icon("clock", UiRect.Box(44, 44, 26, anchor: Anchor.Left), Kit.Plum),
                CountdownText.Create(40, Kit.Ink, UiRect.Fill(left: 70, right: 16), out widget.m_timer)),
        },
    };

    public static Node Description(BaseGameBoosterConfig config)
    {
        // The texts start 34 past the icon, at 160 + 34 = 194.
        const float Icon = 160, Left = Icon + 34;
        var item = Template.Of<GameBoosterItemTemplate>().Create();
        item.Initialize(config);
        // Scales the item from its own size to the 160 that the icon's place measures.
        item.SetScale(Icon / GameBoosterItemWidget.Size);
        var note = Kit.Text(config.GetDescription(), 34, out var label, color: Kit.SoftInk, rect: UiRect.Fill(left: Left, top: 76), alignment: HorizontalAlignment.Left)
            .WithEvenLines();
        label.VerticalAlignment = VerticalAlignment.Top;
        return new(config.ID, rect: UiRect.Box(100, 180))
        {
            new Node("Icon", rect: UiRect.Box(Icon, Icon, anchor: Anchor.Left)) { item.Node },
            Kit.Text(config.GetTitle(), 44, FontWeight.Bold, rect: UiRect.Row(62, -12, left: Left), alignment: HorizontalAlignment.Left).OneLine(),
            note,
        };
    }
}
