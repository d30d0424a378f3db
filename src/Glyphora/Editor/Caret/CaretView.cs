using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>Where an editor's caret is drawn, and that it stays in view.</summary>
sealed class CaretView(GlyphoraEditable editor)
{
    const float ScrollMargin = 5;

    CaretGeometry? geometry;

    /// <summary>The caret that was last scrolled into view. While it stays there, the user may scroll away from it.</summary>
    TextSelection? revealed;

    /// <summary>The caret of a text that was opened at another place, which stays in view until the caret moves.</summary>
    TextSelection? caretAtOpening;

    /// <summary>The caret was last seen in the viewport, and stays there when the text gets another size. Scrolling a long text lays that out anew, too.</summary>
    bool wasInView;

    /// <summary>Editing has just begun, wherever the field is: a form may send the user to one that he has missed.</summary>
    bool isBeginning;
    float fontSize;

    /// <summary>False after a selection that isn't to be scrolled to, like that of the whole text.</summary>
    public bool FollowsSelection { get; set; } = true;

    /// <summary>A program has just selected a range, or undone an edit, which is to be seen whoever has the focus.</summary>
    public bool ShowsRange { get; set; }

    public CaretGeometry Geometry =>
        geometry is { } known && known.Text == editor.TextComponent ? known : geometry = new(editor.TextComponent!);

    /// <summary>Where the caret is seen: in what is being composed, if anything is.</summary>
    public Rect VisibleRect => Composition is { IsActive: true, InsertionCodepoint: var place }
        ? Geometry.CalculateCaretRect(editor.TextComponent!.ViewToWindowCodepoint(place) + Composition.CursorCodepointOffset, CaretAffinity.Downstream)
        : editor.CaretRectAt(editor.CaretPosition);

    CompositionOverlay Composition => editor.CompositionOverlay;

    /// <summary>The next update scrolls to the caret, wherever the user has scrolled.</summary>
    public void Forget() => (revealed, isBeginning) = (null, true);

    /// <summary>The next update leaves the view where it is, unless the caret has moved by then.</summary>
    public void Stay() => (revealed, isBeginning) = (Caret, false);

    /// <summary>Somebody writes or moves the caret, and sees where, even if it stays in its place, as before a character that is deleted, or at the end of the text.</summary>
    public void ShowAgain() => revealed = null;

    /// <summary>As <see cref="Forget"/>, but a text stays at the place where it was opened: a window may get its size only after that.</summary>
    public void OnResized()
    {
        if (caretAtOpening != Caret) Forget();
    }

    TextSelection Caret => TextSelection.Caret(Composition.IsActive ? Composition.Caret : editor.CaretPosition, editor.Selection.Affinity);

    public void Update(GlyphoraBase text)
    {
        var caret = Caret;
        // Until the window follows, what is drawn of a long text doesn't stand where that was scrolled to.
        var isLaidOut = IsLaidOut(text) && (!text.IsWindowed || text.Window!.CoversViewport());
        if (text.Viewport.TakeOpening()) (revealed, caretAtOpening, wasInView) = (caret, caret, false);
        else if (caret != caretAtOpening) caretAtOpening = null;
        var reveals = FollowsSelection && (ShowsRange
            || editor.IsActive && (caret != revealed || wasInView && MayMoveCaret(text) && !IsInView(text)));
        fontSize = text.FontSize;
        if (reveals && !editor.Selectable.IsDragging)
        {
            // Far away in a long text it is only roughly known where the caret is; the next layout tells exactly.
            if (isLaidOut) text.Viewport.RevealPart(ShowsRange ? FindSelected(text) : VisibleRect, ScrollMargin);
            else text.ScrollToCodepoint(editor.CaretPosition);
        }
        else if (isBeginning && editor.IsActive) text.Viewport.ShowField();
        isBeginning = false;
        ShowsRange &= !isLaidOut;
        revealed = FollowsSelection && (isLaidOut || !reveals) ? caret : null;
        Draw(text);
        wasInView = IsInView(text);
    }

    /// <summary>Whether another layout may do that: a long text is also laid out anew when it is scrolled, and an empty one when its form is.</summary>
    bool MayMoveCaret(GlyphoraBase text) => editor.CodepointCount > 0 && (!text.IsWindowed || fontSize != text.FontSize);

    /// <summary>Somebody may have scrolled, and isn't taken back.</summary>
    public void FollowScroll(GlyphoraBase text)
    {
        if (!text.IsProcessing) wasInView = IsInView(text);
    }

    public void Draw(GlyphoraBase text)
    {
        FollowScroll(text);
        if (editor.CaretRenderer is not { IsDestroyed: false } renderer) return;
        renderer.Enabled = editor.IsActive && editor.Selection.IsCollapsed && Composition.HasCursor && IsLaidOut(text);
        if (renderer.Enabled) renderer.SetCaretPosition(VisibleRect);
    }

    /// <summary>From the start of the selection to its end, or only the end if there is no room for both.</summary>
    Rect FindSelected(GlyphoraBase text)
    {
        if (!text.ContainsRenderedCodepoint(editor.SelectionStart)) return VisibleRect;
        var (start, end, seen) = (editor.CaretRectAt(editor.SelectionStart), VisibleRect, text.ViewportRect);
        var both = Rect.FromMinMax(Vector2.Min(start.Position, end.Position), Vector2.Max(start.Position + start.Size, end.Position + end.Size));
        return both.Width <= seen.Width && both.Height <= seen.Height ? both : end;
    }

    bool IsInView(GlyphoraBase text) => editor.IsActive && IsLaidOut(text) && (text.ViewportRect, VisibleRect) is var (seen, caret)
        && seen.YMin <= caret.YMin && caret.YMax <= seen.YMax && seen.XMin <= caret.X && caret.X <= seen.XMax;

    bool IsLaidOut(GlyphoraBase text) => text.ContainsRenderedCodepoint(Composition.IsActive ? Composition.InsertionCodepoint : editor.CaretPosition);
}
