using Halvane;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Screens;

sealed class HelpCenterPanelTemplate : Template<HelpCenterPanel>
{
    protected override Node Build(HelpCenterPanel panel)
    {
        // Wider than the card's column, for the light around a question.
        var list = Kit.ScrollList(UiRect.Fill(left: -28, right: -28), out panel.m_list, out var articles, spacing: 6);
        articles.GetComponent<ColumnLayout>()!.Padding = new(Left: 28, Right: 28);
        for (var number = 1; Terms.Has($"help.{number}.question"); number++)
        {
            var answer = Kit.Message(out var text, $"help.{number}.answer", size: 40);
            text.HorizontalAlignment = HorizontalAlignment.Left;
            articles.Add([Question($"help.{number}.question", out var question), answer]);
            panel.m_articles.Add((question, answer));
        }
        var root = Kit.BadgePopup(panel, Kit.Badge("book", Kit.Teal),
            Kit.Title("help.title"),
            new Node("Articles", rect: UiRect.Box(100, 1180)) { list },
            Kit.PlainButton("common.close", out panel.m_closeButton));
        panel.m_closeButton.Node.Add(new BackKey(panel.m_closeButton));
        return root;
    }

    static Node Question(string term, out Button button) => new Node(term, rect: UiRect.Box(100, 136))
    {
        new TouchArea(),
        (button = new Button { Transition = ControlTransition.None }),
        Kit.Box(UiRect.Row(3, 4), Kit.Track),
        Kit.Text(term, 42, FontWeight.SemiBold, rect: UiRect.Fill(right: 70), alignment: HorizontalAlignment.Left),
        Kit.Icon("plus", UiRect.Box(44, 44, anchor: Anchor.Right), Kit.Teal),
        Kit.Icon("minus", UiRect.Box(44, 44, anchor: Anchor.Right), Kit.Teal),
    }.Lit(32, reach: 28);
}
