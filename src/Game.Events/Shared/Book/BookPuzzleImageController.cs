using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Palette;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Shared;

/// <summary>The pieces that cover the picture of a chapter: one for each of its marks, opening one after another.</summary>
public sealed class BookPuzzleImageController : UiComponent
{
    internal float m_corner = 28;
    internal Color m_pieceColor = Kit.Sky, m_fillColor = Kit.Gold, m_numberColor = Kit.Ink;
    readonly List<PartPuzzleImage> m_puzzleList = [];

    /// <param name="settings">How the picture is cut, and in which order it opens. Without them it is a grid.</param>
    public void Init(IReadOnlyList<PositionMarkData> marks, BookPageSettingsData? settings = null)
    {
        foreach (var piece in m_puzzleList) piece.Node.Destroy();
        m_puzzleList.Clear();
        foreach (var (place, mark) in BookPuzzleRoots.Cut(marks.Count, settings).Zip(marks))
        {
            m_puzzleList.Add(AddPiece(place));
            m_puzzleList[^1].Init(mark);
        }
    }

    public void SetProgress(int score)
    {
        foreach (var (piece, share) in SharesOf(score)) piece.SetProgress(share);
    }

    public Sequence PlayProgressAnimation(int newScore)
    {
        var sequence = new Sequence();
        foreach (var (piece, share) in SharesOf(newScore).Where(next => next.Share > next.Piece.Progress)) sequence.Append(piece.PlayProgressAnimation(share));
        return sequence;
    }

    IEnumerable<(PartPuzzleImage Piece, float Share)> SharesOf(int score) => m_puzzleList.Select((piece, i) =>
    {
        var before = i > 0 ? m_puzzleList[i - 1].Value : 0;
        return (piece, score >= piece.Value ? 1 : Math.Clamp((score - before) / (float)(piece.Value - before), 0, 1));
    });

    PartPuzzleImage AddPiece(Rect place)
    {
        const float Edge = 0.001f;
        var (left, bottom, right, top) = (place.XMin < Edge, place.YMin < Edge, place.XMax > 1 - Edge, place.YMax > 1 - Edge);
        var corners = new Corners(Round(top && left), Round(top && right), Round(bottom && right), Round(bottom && left));
        var piece = new PartPuzzleImage();
        Node.Add(new Node("Piece", rect: new UiRect { AnchorMin = place.Position, AnchorMax = place.Position + place.Size, SizeDelta = new(2) })
        {
            piece,
            (piece.m_group = new CanvasGroup()),
            new Shape { Color = m_pieceColor.WithAlpha(Kit.Veil), Corners = corners, BorderWidth = 4, BorderColor = Kit.CardColor, RaycastTarget = false },
            new Node("Fill", rect: UiRect.Fill(12, 12, 12, 12)) { (piece.m_fill = new Image { Color = m_fillColor.WithAlpha(0.55f), RaycastTarget = false }) },
            Kit.Text("", Rect.Height / 9, out piece.m_scoreText, FontWeight.ExtraBold, m_numberColor),
        });
        return piece;

        float Round(bool isOuter) => isOuter ? m_corner : 0;
    }
}
