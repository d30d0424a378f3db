/*
 * Shows a category as a tile with its name, its progress and a mark for completion. Build leaves
 * the progress text empty, so SetCategoryProgress has to follow it, and can be called again
 * whenever the count changes.
 */
using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Albums;

/// <summary>The cover of a category.</summary>
public sealed class AlbumEventCategoryWidget : AlbumPageItem
{
    public static readonly Vector2 Size = new(300, 440);

    [Wired] internal Glyphora m_categoryProgressText = null!;
    [Wired] internal Node m_doneMark = null!;

    public Node Build(string categoryId, string name) => Build(categoryId, Size,
        new Shape { Color = Kit.CardColor, Shadow = new(Kit.Ink.WithAlpha(0.13f), new(0, -8), 28) },
        Kit.Text(name, 32, FontWeight.Bold, rect: UiRect.Row(88, 60, 0, left: 14, right: 14)),
        Kit.Text("", 34, out m_categoryProgressText, FontWeight.SemiBold, Kit.SoftInk, UiRect.Row(48, 6, 0)),
        m_doneMark = Kit.Box(UiRect.Box(76, 76, 6, 6, Anchor.TopRight), Kit.Teal, Corners.Round, Kit.Icon("check", UiRect.Box(48, 48), Color.White)));

    public void SetCategoryProgress(int current, int total)
    {
        m_categoryProgressText.SetText($"{current}/{total}");
        // Set both ways on each call, so the mark also goes away if the count falls below the
        // total. At 9 of 9 it shows, at 8 of 9 it does not.
        m_doneMark.ActiveSelf = current >= total;
    }
}
