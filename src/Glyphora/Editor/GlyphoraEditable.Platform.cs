/*
 * Answers an input system's questions by carrying places between three counts: UTF-16 indices of
 * ViewText, its code points, and the rendered text that markupView maps to. Indices that come in
 * are clamped to the text and become code points; geometry, word ranges and text direction then
 * need the rendered place, and answers go back through CharAt. Rectangles are worked out in local
 * space and end in CaretRectToScreen. Apart from SelectCharRange, which stores a selection, the
 * methods only query.
 */
using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

// What the platform asks about the text. It counts in UTF-16 units and in pixels of the screen.
partial class GlyphoraEditable
{
    enum Granularity { Character, Word }

    /// <summary>
    /// TokenizerQuery casts a plain number to this, so the order is part of the contract: 0 is
    /// NextBoundary, 4 is IsInsideUnit.
    /// </summary>
    enum TokenQuestion { NextBoundary, IsBoundary, UnitStart, UnitEnd, IsInsideUnit }

    internal bool HasLayout => moves.Lines.Length > 0;

    /// <summary>
    /// Both ends of the text count. In "a😀b" 0, 1, 3 and 4 are boundaries, while 2 lies within the
    /// surrogate pair and gets snapped away.
    /// </summary>
    internal bool IsCharBoundary(int charIndex) => charIndex >= 0 && charIndex <= CharCount && ViewText.SnapToPairBoundary(charIndex) == charIndex;

    internal int CharToCodepointIndex(int charIndex) => ViewText.CharToCodepointIndex(Math.Clamp(charIndex, 0, CharCount));

    internal void GetCharSelection(out int charStart, out int charLength)
    {
        charStart = CharAt(SelectionStart);
        // Both ends are converted before subtracting, as a length in code points would be too
        // short: one selected emoji is 1 code point but 2 chars.
        charLength = CharAt(SelectionEnd) - charStart;
    }

    internal int CopyCharRangeTo(int charStart, int charLength, Span<char> destination)
    {
        charStart = Math.Clamp(charStart, 0, CharCount);
        // A negative length, or a start at the end of the text, leaves nothing to copy and gives
        // 0.
        var count = Math.Min(Math.Min(charLength, CharCount - charStart), destination.Length);
        return count > 0 ? ViewText.CopyChars(charStart, count, destination) : 0;
    }

    internal void SelectCharRange(int charStart, int charLength)
    {
        // Ignored while composing. As Input, the change doesn't discard the styles chosen for
        // typing.
        if (!IsComposing) StoreSelection(CharRangeToSelection(charStart, charLength), SelectionEvents.Input);
    }

    /// <summary>The foot of the caret that is seen, and its height.</summary>
    internal void GetInputCaretScreenGeometry(out Vector2 position, out float lineHeight) =>
        position = CaretRectToScreen(caretView.VisibleRect, out lineHeight);

    /// <summary>The rectangle of a range on its first line, at least a pixel wide.</summary>
    internal bool TryGetFirstScreenRectForCharRange(int charStart, int charLength, out Rect rect)
    {
        rect = default;
        if (TextComponent is null) return false;
        TextComponent.ReadNow(withLines: true);
        var range = CharRangeToSelection(charStart, charLength);
        // Where a line wraps, one position is both the end of a line and the start of the next:
        // Downstream takes the latter, Upstream below the former.
        var from = CaretRectToScreen(caretView.Geometry.CalculateCaretRect(markupView.ToRendered(range.Start), CaretAffinity.Downstream), out var height);
        var end = Math.Min(range.End, moves.LineEnd(range.Start, CaretAffinity.Downstream));
        var to = end > range.Start ? CaretRectToScreen(caretView.Geometry.CalculateCaretRect(markupView.ToRendered(end), CaretAffinity.Upstream), out _) : from;
        // In right-to-left text the end lies left of the start: from 120 to 80 gives X 80 and
        // width 40. An empty range has both at one place and gets width 1.
        rect = new(Math.Min(from.X, to.X), from.Y, Math.Max(1, Math.Abs(to.X - from.X)), height);
        return height > 0;
    }

    /// <summary>-1 before the text is laid out.</summary>
    internal int ClosestCharIndexAtScreenPoint(Vector2 point) =>
        TextComponent is { Buffers: not null } text && text.HitTestCaret(point, text.Canvas?.EventCamera) is >= 0 and var hit
            ? CharAt(markupView.InsertionAtRendered(hit))
            : -1;

    /// <summary>1 for left to right, 2 for right to left, 0 when it isn't known.</summary>
    internal int WritingDirectionAtCharIndex(int charIndex)
    {
        if (TextComponent?.Buffers is not { bidiLevels.count: > 0 and var count } buffers) return 0;
        // The place behind the last character has no level of its own, so it takes that of the
        // last one.
        return buffers.IsRtlLevelAt(Math.Clamp(markupView.ToRendered(CharToCodepointIndex(charIndex)), 0, count - 1)) ? 2 : 1;
    }

    /// <param name="charIndex">The place.</param>
    /// <param name="granularity">0 asks about characters, 1 about words.</param>
    /// <param name="direction">0 is forward.</param>
    /// <param name="action">A <see cref="TokenQuestion"/>.</param>
    /// <returns>A place, or 1 for yes and 0 for no; -1 for a question that there is no answer to.</returns>
    internal int TokenizerQuery(int charIndex, int granularity, int direction, int action)
    {
        var (text, isForward, question) = (TextComponent, direction == 0, (TokenQuestion)action);
        var (position, place) = (CharToCodepointIndex(charIndex), markupView.ToRendered(CharToCodepointIndex(charIndex)));
        // False at both ends of the text, which therefore always count as boundaries.
        var isInside = place > 0 && place < markupView.RenderedCount;
        if ((Granularity)granularity is Granularity.Character)
        {
            // One step back and one forward returns to a boundary, but overshoots from within a
            // character: if one spans 3 to 5, position 4 goes to 3, then 5.
            var isBoundary = !isInside || moves.NextCharacter(moves.PreviousCharacter(position)) <= position;
            // On a boundary the direction chooses the unit: forward the character behind it,
            // backward the one before.
            return question switch
            {
                TokenQuestion.NextBoundary => CharAt(isForward ? moves.NextCharacter(position) : moves.PreviousCharacter(position)),
                TokenQuestion.IsBoundary => isBoundary ? 1 : 0,
                TokenQuestion.UnitStart => CharAt(isBoundary && isForward ? position : moves.PreviousCharacter(position)),
                TokenQuestion.UnitEnd => CharAt(isBoundary && !isForward ? position : moves.NextCharacter(position)),
                TokenQuestion.IsInsideUnit => isInside ? 1 : 0,
                _ => -1,
            };
        }
        if ((Granularity)granularity is not Granularity.Word) return -1;
        // This range is in rendered places, so its ends are compared with place and mapped back
        // before CharAt.
        var (start, end) = SelectionWordBreak.GetWordRange(text, place);
        return question switch
        {
            TokenQuestion.NextBoundary => CharAt(isForward ? moves.NextWord(position) : moves.PreviousWord(position)),
            TokenQuestion.IsBoundary => !isInside || place == start || place == end ? 1 : 0,
            TokenQuestion.UnitStart => CharAt(markupView.FromRendered(start, MarkupViewStick.Before)),
            TokenQuestion.UnitEnd => CharAt(markupView.FromRendered(end, MarkupViewStick.After)),
            TokenQuestion.IsInsideUnit => isInside && start < end ? 1 : 0,
            _ => -1,
        };
    }

    internal int CharAt(int position) => ViewText.CodepointToCharIndex(Math.Clamp(position, 0, CodepointCount));

    TextSelection CharsToSelection(int charStart, int charEnd)
    {
        return new(PositionOf(charStart), PositionOf(charEnd));

        int PositionOf(int charIndex) => CharToCodepointIndex(ViewText.SnapToPairBoundary(Math.Clamp(charIndex, 0, CharCount)));
    }

    internal TextSelection CharRangeToSelection(int charStart, int charLength)
    {
        charStart = Math.Clamp(charStart, 0, CharCount);
        // Limiting the length to what is left keeps the sum from overflowing: with 10 chars, start
        // 8 and a huge length give 8 to 10.
        return CharsToSelection(charStart, charStart + Math.Clamp(charLength, 0, CharCount - charStart));
    }

    Vector2 CaretRectToScreen(Rect caret, out float height)
    {
        var foot = Selectable.LocalToScreen(new Vector2(caret.X, caret.YMin));
        // Measured between two screen points, so that scaling counts; a caret lower than a pixel
        // takes the font size instead.
        height = Math.Abs(Selectable.LocalToScreen(new Vector2(caret.X, caret.YMax)).Y - foot.Y);
        if (height < 1) height = TextComponent!.CurrentFontSize;
        return foot;
    }
}
