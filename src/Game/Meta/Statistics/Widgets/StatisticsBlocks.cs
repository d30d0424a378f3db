/*
 * Builds the cards of the statistics screen in code. Create lists them; Block lays out one card
 * and ties it to its figures and its condition, and Item gives each figure a node with a number
 * and a caption. Figures are passed as functions of Statistics, so no value is read while
 * building. The texts hold a zero until ShowWidget of the card fills them in.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Meta;

/// <summary>What the screen of statistics shows, and how it looks.</summary>
static class StatisticsBlocks
{
    /// <summary>
    /// The height is tied to that of the figures: 330 less 124 above and 36 below leaves 170, which
    /// is the height Item gives its node.
    /// </summary>
    const float Width = 960, Height = 330;

    /// <summary>Cards of one size, for a column.</summary>
    public static StatisticsBlockWidget[] Create() =>
    [
        Block("statistics.levels", "check", Kit.Teal, null,
            Count("statistics.solved", static s => s.LevelsCompleted),
            Count("statistics.first_try", static s => s.LevelsCompletedOnFirstAttempt),
            Count("statistics.campaign", static s => s.EndlessLevelsCompleted)),
        Block("statistics.decoded", "quill", Kit.Plum, null,
            Count("statistics.words", static s => s.WordsCompleted),
            Count("statistics.letters", static s => s.CharactersCompleted)),
        Block("statistics.streak", "bolt", Kit.Gold, null,
            Count("statistics.now", static s => s.WinStreak),
            Count("statistics.longest", static s => s.MaxWinStreak)),
        Block("statistics.time", "clock", Kit.BlueEdge, new TimeBlockShowCondition(),
            Item("statistics.best", new DefaultTimerStatisticsItemWidget(static s => s.BestLevelTime)),
            Item("statistics.average", new DefaultTimerStatisticsItemWidget(static s => s.AverageTime))),
        Block("footer.calendar", "calendar", Kit.Coral, new BegunShowCondition(static s => s.MonthlyEventLevelsCompleted),
            Count("statistics.days", static s => s.MonthlyEventLevelsCompleted),
            Count("statistics.months", static s => s.MonthlyEventBundlesCompleted)),
        Block("collection.books", "book", Kit.GoldEdge, new BegunShowCondition(static s => s.ThematicsEventLevelsCompleted),
            Count("statistics.pages", static s => s.ThematicsEventLevelsCompleted),
            Count("statistics.chapters", static s => s.ThematicsEventChaptersCompleted)),
    ];

    /// <summary>
    /// A null condition means that the card is always shown. The figures must come from Item, as
    /// their nodes are placed in the row here.
    /// </summary>
    public static StatisticsBlockWidget Block(string title, string icon, Color color, BaseStatisticsShowCondition? condition, params BaseStatisticsItemWidget[] items)
    {
        var block = new StatisticsBlockWidget { m_statisticsShowCondition = condition, m_itemWidgetList = items };
        // The header sets the other distances: the icon's box ends 44 + 76 = 120 from the left and
        // 36 + 76 = 112 from the top, so the title starts at 144 and the figures at 124. Between
        // the side margins 900 remain for the row; three figures with two gaps of 24 share 852 of
        // them.
        var card = Kit.Card(UiRect.Box(Width, Height),
            Kit.Box(UiRect.Box(76, 76, 44, -36, Anchor.TopLeft), color, Corners.Round, Kit.Icon(icon, UiRect.Box(44, 44), Color.White)),
            Kit.Text(title, 44, FontWeight.Bold, rect: UiRect.Box(760, 76, 144, -36, Anchor.TopLeft), alignment: Halvane.HorizontalAlignment.Left).OneLine(),
            new Node("Figures", rect: UiRect.Fill(left: 30, bottom: 36, right: 30, top: 124))
            {
                new RowLayout { Spacing = 24, ControlsWidth = true, ExpandsWidth = true, Alignment = Anchor.Center },
                items.Select(item => item.Node),
            });
        card.Add(block);
        // The widget only holds a reference to the condition; as a component, the condition also
        // needs its place on the card's node.
        if (condition is not null) card.Add(condition);
        return block;
    }

    /// <summary>
    /// For whole numbers, where one function gives both the digits and the number with which the
    /// caption agrees.
    /// </summary>
    static BaseStatisticsItemWidget Count(string caption, Func<Statistics, int> count) => Item(caption, new DefaultNumberStatisticsItemWidget(count));

    public static BaseStatisticsItemWidget Item(string caption, BaseStatisticsItemWidget item)
    {
        item.m_caption = caption;
        // The new node needs no variable, because the item added to it leads back to it through
        // Node, and Block takes it from there. Number and caption fit below each other: 112 + 54 =
        // 166 of the 170.
        _ = new Node(caption, rect: UiRect.Box(100, 170))
        {
            item,
            Kit.Text("0", 80, out item.m_countText, FontWeight.ExtraBold, rect: UiRect.Row(112)).OneLine(),
            Kit.Text(Terms.Translate(caption, 0), 36, out item.m_captionText, color: Kit.SoftInk, rect: UiRect.Row(54, anchor: 0)).OneLine(),
        };
        return item;
    }
}
