using System.Numerics;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Events.Shared;

sealed class BookPageTemplate : Template<PageController>
{
    const float PictureSize = 740;

    /// <summary>Its origin is the spine.</summary>
    public static UiRect Page => new() { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One, SizeDelta = Vector2.Zero, Pivot = Anchor.Left };

    protected override Node Build(PageController page)
    {
        var bar = page.m_bookProgressBarController = new() { m_markRoot = UiRect.Fill() };
        return new("Page", rect: Page)
        {
            page,
            new Shape { Color = Kit.CardColor, Corners = new(6, 30, 30, 6), Shadow = new(Kit.Ink.WithAlpha(0.12f), new(6, 0), 14) },
            Kit.Text("", 36, out page.m_chapterText, FontWeight.SemiBold, Kit.SoftInk, UiRect.Row(50, -50)),
            Kit.Text("", 54, out page.m_pictureTitleText, FontWeight.Bold, rect: UiRect.Row(76, -102, left: 50, right: 50)).OneLine(),
            (page.m_picture = new()).Build(Picture()),
            Lock(page),
            new Node("Sparks", rect: Picture()) { RewardTemplates.Sparks(out page.m_sparks) },
            (page.m_albumReward = new()).Build(UiRect.Box(168, 120, PictureSize / 2 - 70, -PictureSize - 130, Anchor.Top)),
            new Node("Bar", rect: UiRect.Box(PictureSize - 40, 64, -16, 100, Anchor.Bottom))
            {
                bar,
                Kit.Progress(UiRect.Row(26, anchor: 0.5f), out bar.m_progressBar),
                new Node("Marks", rect: bar.m_markRoot),
            },
            (page.m_completedEventStateRoot = Kit.Text("book.read", 40, out page.m_completedText, FontWeight.SemiBold, Kit.Teal, UiRect.Row(120, 72, 0, left: 60, right: 60))
                .Later()),
        };
    }

    static UiRect Picture() => UiRect.Box(PictureSize, PictureSize, 0, -210 - PictureSize / 2, Anchor.Top, Anchor.Center);

    static Node Lock(PageController page) => new("Locked", rect: Picture())
    {
        (page.m_lockedState = new CanvasGroup()),
        Kit.Box(UiRect.Fill(-2, -2, -2, -2), Kit.Track, 28).Colored("piece_color"),
        EventLock.Create(UiRect.Box(170, 170, 0, 50), Kit.SoftInk, out page.m_unlockAnimation),
        Kit.Text("book.locked", 38, FontWeight.SemiBold, Kit.Ink, UiRect.Box(560, 120, 0, -130)),
    };
}
