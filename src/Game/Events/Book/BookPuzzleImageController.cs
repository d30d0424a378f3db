/*
 * Covers a chapter's picture with a grid of pieces and fills them as the score grows. Init builds
 * the pieces from the marks and must come first; SetProgress then jumps to a score, and
 * PlayProgressAnimation returns a sequence that moves there. Both take their shares from SharesOf.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events;

/// <summary>The pieces that cover the picture of a chapter: one for each of its marks, opening one after another.</summary>
public sealed class BookPuzzleImageController : UiComponent
{
    internal float m_corner = 28;
    internal Color m_pieceColor = Kit.Sky, m_numberColor = Kit.SoftInk;
    readonly List<PartPuzzleImage> m_puzzleList = [];

    /// <summary>In rows; the pieces of a last row that isn't full are wider.</summary>
    public void Init(IReadOnlyList<PositionMarkData> marks)
    {
        foreach (var piece in m_puzzleList) piece.Node.Destroy();
        m_puzzleList.Clear();
        // The row length is the square root of the count, rounded up: 7 marks give rows of 3, 3
        // and 1, the last piece spanning the full width. Max keeps Chunk from getting 0 when there
        // are no marks.
        var rows = marks.Chunk(Math.Max((int)Math.Ceiling(Math.Sqrt(marks.Count)), 1)).ToArray();
        foreach (var (y, row) in rows.Index())
        {
            foreach (var (x, mark) in row.Index())
            {
                // Anchors grow upwards while rows are read downwards, so y is flipped: of three
                // rows, the first lies between 2/3 and 1.
                var (cell, corner) = (new Vector2(1f / row.Length, 1f / rows.Length), new Vector2(x, rows.Length - 1 - y));
                m_puzzleList.Add(AddPiece(corner * cell, (corner + Vector2.One) * cell));
                m_puzzleList[^1].Init(mark);
            }
        }
    }

    public void SetProgress(int score)
    {
        foreach (var (piece, share) in SharesOf(score)) piece.SetProgress(share);
    }

    public Sequence PlayProgressAnimation(int newScore)
    {
        var sequence = new Sequence();
        // Pieces that would not advance are left out, so a lower or equal score gives an empty
        // sequence.
        foreach (var (piece, share) in SharesOf(newScore).Where(next => next.Share > next.Piece.Progress)) sequence.Append(piece.PlayProgressAnimation(share));
        return sequence;
    }

    /// <summary>
    /// Marks hold running totals and must rise. With marks 10 and 30, a score of 20 fills the first
    /// piece and half of the second, (20 - 10) / (30 - 10).
    /// </summary>
    IEnumerable<(PartPuzzleImage Piece, float Share)> SharesOf(int score) => m_puzzleList.Select((piece, i) =>
    {
        var before = i > 0 ? m_puzzleList[i - 1].Value : 0;
        return (piece, score >= piece.Value ? 1 : Math.Clamp((score - before) / (float)(piece.Value - before), 0, 1));
    });

    PartPuzzleImage AddPiece(Vector2 min, Vector2 max)
    {
        // Slack for rounding, as a product of fractions may end just short of 1.
        const float Edge = 0.999f;
        var (left, bottom, right, top) = (min.X == 0, min.Y == 0, max.X > Edge, max.Y > Edge);
        // Only corners that are also corners of the whole picture are rounded.
        var corners = new Corners(Round(top && left), Round(top && right), Round(bottom && right), Round(bottom && left));
        var piece = new PartPuzzleImage();
        Node.Add(new Node("Piece", rect: new UiRect { AnchorMin = min, AnchorMax = max, SizeDelta = new(2) })
        {
            piece,
            (piece.m_group = new CanvasGroup()),
            new Shape { Color = m_pieceColor, Corners = corners, BorderWidth = 4, BorderColor = Kit.CardColor, RaycastTarget = false },
            new Node("Fill", rect: UiRect.Fill(12, 12, 12, 12)) { (piece.m_fill = new Image { Color = Kit.Gold.WithAlpha(0.55f), RaycastTarget = false }) },
            Kit.Text("", Rect.Height / 9, out piece.m_scoreText, FontWeight.ExtraBold, m_numberColor),
        });
        return piece;

        float Round(bool isOuter) => isOuter ? m_corner : 0;
    }
}
