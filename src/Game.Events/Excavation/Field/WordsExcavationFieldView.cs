/*
 * Shows one grid's pit and keeps its floor patches, word lines and blocks under three separate
 * nodes, so each kind can be added at any time without mixing with the others. The node starts
 * inactive: SetBackSize sizes the ground and wakes it, and Clear puts it to sleep and empties the
 * three nodes, after which the view can be filled again. Both slides run through one helper that
 * marks the tween with this view, which is how Clear and destruction stop them.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Excavation;

/// <summary>The pit in which the blocks lie. It comes from the right and leaves to the left.</summary>
public sealed class WordsExcavationFieldView : UiComponent
{
    const float Away = 1200, SlideTime = 0.4f, LineWidth = 34;

    /// <summary>The last word is coloured and read before its grid leaves.</summary>
    const float HideDelay = 1.3f, ShowDelay = HideDelay + 0.25f;

    static readonly Color s_pit = Color.Hex("7A5638"), s_floor = Color.Hex("F6E9D0");

    [Wired] internal Node m_emptyCellsContent = null!, m_linesContent = null!, m_fieldCellsContent = null!;
    [Wired] internal UiRect m_backRect = null!;

    public Node FieldCellsContent => m_fieldCellsContent;
    public UiRect BackRect => m_backRect;

    internal Node Build() => new("Field", active: false, rect: UiRect.Box(0, 0))
    {
        this,
        Kit.Box(m_backRect = UiRect.Box(0, 0), s_pit, Kit.CardCorner),
        (m_emptyCellsContent = new("Floor", rect: UiRect.Box(0, 0))),
        (m_linesContent = new("Lines", rect: UiRect.Box(0, 0))),
        (m_fieldCellsContent = new("Blocks", rect: UiRect.Box(0, 0))),
    };

    public void SetBackSize(Vector2 size) => (m_backRect.SizeDelta, Node.ActiveSelf) = (size, true);

    /// <summary>What is seen where a block was.</summary>
    public void AddEmptyCell(Vector2 position, Vector2 size) => m_emptyCellsContent.Add(Kit.Box(UiRect.Box(size.X - 10, size.Y - 10, position.X, position.Y), s_floor, 26));

    /// <summary>Through the letters of a word. Nothing of it is drawn yet.</summary>
    public UILine AddLine(IEnumerable<Vector2> points, Color color)
    {
        var line = new UILine { Points = [.. points], Color = color, Width = LineWidth, EndRatio = 0, RaycastTarget = false };
        m_linesContent.Add(new Node("Line", rect: UiRect.Box(0, 0)) { line });
        return line;
    }

    public Task PlayShowAnimation(CancellationToken token)
    {
        // Placed at the start before the delay runs, so the pit waits off to the right. The wait
        // is 1.3 + 0.25 = 1.55 s, while a grid leaving at the same time moves from 1.3 to 1.7 s,
        // so the two overlap for 0.15 s.
        Rect.AnchoredPosition = new(Away, 0);
        return Slide(0, ShowDelay, TweenEase.OutCubic, token);
    }

    public Task PlayHideAnimation(CancellationToken token) => Slide(-Away, HideDelay, TweenEase.InCubic, token);

    public void Clear()
    {
        // The owner may clear its grids after their nodes are gone, and then there is nothing left
        // to touch.
        if (IsDestroyed) return;
        Tweens.Kill(this);
        Node.ActiveSelf = false;
        // The children are copied before the loop, so that destroying one can't upset the
        // enumeration.
        foreach (var content in (Node[])[m_emptyCellsContent, m_linesContent, m_fieldCellsContent])
            foreach (var part in content.Children.ToArray()) part.Destroy();
    }

    protected override void OnDestroyed() => Tweens.Kill(this);

    Task Slide(float x, float delay, TweenEase ease, CancellationToken token) =>
        Rect.MoveTo(new Vector2(x, 0), SlideTime).SetDelay(delay).SetEase(ease).SetId(this).WaitAsync(token);
}
