using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Albums;

sealed class AlbumEventInfoPanelTemplate : Template<AlbumEventInfoPanel>
{
    protected override Node Build(AlbumEventInfoPanel panel)
    {
        var pages = EventKit.Pages(new(780, 660), out panel.m_pages);
        panel.m_packsDescriptionSources = new Glyphora[AlbumModuleConstants.PackLabels.Count];
        panel.m_pages.AddPage(Page("album.rule_collect", "reward-pack", Gift()));
        panel.m_pages.AddPage(new("Packs", rect: UiRect.Fill()) { Enumerable.Range(0, panel.m_packsDescriptionSources.Length).Select(index => Pack(panel, index)) });
        panel.m_pages.AddPage(Page("album.rule_wild_card", "star-token", Picture("reward-pack")));
        var root = Kit.Popup(panel, Kit.Title("event.how"), pages,
            Kit.MainButton("", out var next).With(out panel.m_nextButtonWidget), EventKit.CloseCross(out panel.m_closeButtonWidget));
        panel.m_defaultButton = next;
        return root;
    }

    /// <summary>One thing leads to another.</summary>
    static Node Page(string text, string from, Node to) => new("Page", rect: UiRect.Fill())
    {
        EventKit.Stage(UiRect.Row(400, left: 4, right: 4),
            new Node("From", rect: UiRect.Box(220, 220, -210)) { Picture(from) },
            Kit.Icon("arrow-right", UiRect.Box(90, 90), Kit.SoftInk),
            new Node("To", rect: UiRect.Box(220, 220, 210)) { to }),
        Kit.Text(text, 40, color: Kit.SoftInk, rect: UiRect.Fill(left: 10, right: 10, top: 420)).WithEvenLines(),
    };

    static Node Picture(string name) => Kit.Icon(name, UiRect.Fill(), Color.White);

    static Node Gift() => new("Gift", rect: UiRect.Box(220, 220))
    {
        Kit.Icon("gift-box", UiRect.Box(176, 136, 0, -36), Color.White), Kit.Icon("gift-lid", UiRect.Box(208, 112, 0, 76), Color.White),
    };

    static Node Pack(AlbumEventInfoPanel panel, int index) => new("Pack", rect: UiRect.Row(124, -132 * index))
    {
        Kit.Icon($"album-pack-{index + 1}", UiRect.Box(140, 100, 10, anchor: Anchor.Left), Color.White),
        Kit.Text("", 38, out panel.m_packsDescriptionSources[index], color: Kit.SoftInk, rect: UiRect.Fill(left: 186), alignment: HorizontalAlignment.Left).WithEvenLines(),
    };
}
