using static Halvane.EditAction;

namespace Halvane;

/// <summary>Where an editor's caret gets from a place: by characters, words, lines and pages. Concealed markup is no place for it.</summary>
sealed class CaretMoves(GlyphoraEditable editor, MarkupView view, CaretView caret)
{
    /// <summary>Baselines no farther apart are those of one row.</summary>
    const float SameRow = 1;

    /// <summary>Where the caret wants to be while it goes up and down through shorter lines; NaN for where it is.</summary>
    float desiredX = float.NaN;

    public ReadOnlySpan<TextLine> Lines => editor.TextComponent?.Buffers is { } buffers ? buffers.lines.Span : [];

    /// <summary>False before the text is shown: nobody knows its words and lines yet.</summary>
    public bool KnowsLines => editor.TextComponent is { IsRunning: true };

    /// <summary>The caret was put somewhere, or the text is another one.</summary>
    public void ForgetColumn() => desiredX = float.NaN;

    /// <summary>Moves the caret, or the end of the selection with it.</summary>
    public void Move(EditAction move, bool extend)
    {
        editor.History.BreakCoalescing();
        if (move is not (MoveUp or MoveDown or MovePageUp or MovePageDown)) ForgetColumn();
        if (move is not (MoveLeft or MoveRight or MoveDocStart or MoveDocEnd) && !KnowsLines) return;
        if ((move is not (MoveDocStart or MoveDocEnd) || view.IsShown) && !editor.frame.LayOutCaret()) return;
        var (focus, affinity) = (editor.CaretPosition, editor.Selection.Affinity);
        var target = move switch
        {
            MoveLeft or MoveRight => StepAside(isLeft: move is MoveLeft, byWord: false, extend),
            MoveWordLeft or MoveWordRight => StepAside(isLeft: move is MoveWordLeft, byWord: true, extend),
            MoveUp or MoveDown => StepLines(move is MoveUp ? -1 : 1),
            MovePageUp or MovePageDown => StepLines(move is MovePageUp ? -PageLineCount : PageLineCount),
            MoveLineStart => TextSelection.Caret(LineStart(focus, affinity)),
            MoveLineEnd => CaretAtLineEnd(LineEnd(focus, affinity), FindLine(focus, affinity)),
            _ => TextSelection.Caret(move is MoveDocStart ? 0 : editor.CodepointCount),
        };
        if (target is { } place)
        {
            if (extend) editor.TrySelect(place with { Anchor = editor.Selection.Anchor }, SelectionEvents.Extend);
            else editor.TrySelect(TextSelection.Caret(view.InsertionAt(place.Focus), place.Affinity), SelectionEvents.Move);
        }
        // Who has scrolled away comes back also where the caret can't go on.
        caret.ShowAgain();
        editor.MarkSelectionDirty();
    }

    public int PreviousCharacter(int position) => view.SnapOutOfConcealed(GraphemeNavigator.Previous(editor, position), backward: true);
    public int NextCharacter(int position) => view.SnapOutOfConcealed(GraphemeNavigator.Next(editor, position), backward: false);

    public int PreviousWord(int position) =>
        view.FromRendered(SelectionWordBreak.FindWordBoundaryPrevious(editor.TextComponent, view.ToRendered(position)), MarkupViewStick.Before);

    public int NextWord(int position) =>
        view.FromRendered(SelectionWordBreak.FindWordBoundaryNext(editor.TextComponent, view.ToRendered(position)), MarkupViewStick.After);

    /// <summary>From one line end to the next, however the line is wrapped. Concealed markup at its edges belongs to it.</summary>
    public (int Start, int End) Paragraph(int position)
    {
        var (start, end) = SelectionWordBreak.GetParagraphRange(editor.TextComponent, view.ToRendered(position));
        return (view.FromRendered(start, MarkupViewStick.After), view.FromRendered(end, MarkupViewStick.Before));
    }

    /// <summary>-1 while nothing is laid out.</summary>
    int FindLine(int position, CaretAffinity affinity) =>
        SelectionHitTest.FindLineAtCodepoint(view.ToRendered(position), Lines, upstream: affinity is CaretAffinity.Upstream);

    public int LineStart(int position, CaretAffinity affinity) =>
        FindLine(position, affinity) is >= 0 and var line ? view.FromRendered(Lines[line].range.start, MarkupViewStick.Before) : 0;

    public int LineEnd(int position, CaretAffinity affinity)
    {
        if (FindLine(position, affinity) is not (>= 0 and var index)) return editor.CodepointCount;
        ref readonly var line = ref Lines[index];
        var end = SelectionHitTest.LineCaretEnd(line, editor.TextComponent!.Buffers);
        return view.FromRendered(end, line.range.length > 0 && end == line.range.End ? MarkupViewStick.After : MarkupViewStick.Before);
    }

    /// <summary>In a paragraph that runs from right to left, left is onwards.</summary>
    TextSelection? StepAside(bool isLeft, bool byWord, bool extend)
    {
        var selection = editor.Selection;
        var isBack = isLeft != (FindLine(selection.Focus, selection.Affinity) is >= 0 and var line && Lines[line].IsRtl);
        if (!extend && !selection.IsCollapsed) return TextSelection.Caret(isBack ? selection.Start : selection.End);
        if (byWord) return TextSelection.Caret(isBack ? PreviousWord(selection.Focus) : NextWord(selection.Focus));
        if (!extend && TryLeaveStyle(isBack)) return null;

        var stick = isBack ? MarkupViewStick.Before : MarkupViewStick.After;
        var from = view.Snap(selection.Focus, stick);
        return TextSelection.Caret(view.Snap(isBack ? PreviousCharacter(from) : NextCharacter(from), stick));
    }

    /// <summary>At the edge of a style that typing would go on with, an arrow may leave that first: see <see cref="GlyphoraEditable.ArrowKeyEscapesFormatting"/>.</summary>
    bool TryLeaveStyle(bool isBack)
    {
        if (!editor.ArrowKeyEscapesFormatting || editor.ReadOnly || view.IsShown || !editor.Document.Annotations.Exists(EndsHere)) return false;
        editor.ClearTypingStyles();
        return true;

        bool EndsHere(in SourceAnnotation style) =>
            style.IsStyle && (isBack ? style.start : style.end) == editor.CaretPosition && editor.styleEdits.FindForTyping(style.modifier)?.Apply == true;
    }

    /// <summary>Beyond the first line lies the start of the text, beyond the last its end.</summary>
    TextSelection? StepLines(int count)
    {
        if (!HasLine(count)) LayOutLine(count);
        var line = FindLine(editor.CaretPosition, editor.Selection.Affinity);
        if (line < 0) return null;
        var x = float.IsNaN(desiredX) ? editor.CaretRectAt(editor.CaretPosition).X - caret.Geometry.TextRect.X : desiredX;
        var target = editor.TextComponent!.Buffers!.layoutBlocks.count > 0 ? StepRows(line, count, x) : Math.Clamp(line + count, 0, Lines.Length - 1);
        if (target == line)
            return TextSelection.Caret(count < 0 ? view.FromRendered(0, MarkupViewStick.Before) : view.FromRendered(view.RenderedCount, MarkupViewStick.After));

        desiredX = x;
        var rendered = SelectionHitTest.FindCodepointAtX(editor.TextComponent!, target, desiredX, Lines, out var isUpstream);
        return TextSelection.Caret(view.FromRendered(rendered, MarkupViewStick.Before), isUpstream ? CaretAffinity.Upstream : CaretAffinity.Downstream);
    }

    /// <summary>In a table the next line of the text stands beside this one: finds the nearest of those below or above, so many times.</summary>
    int StepRows(int line, int count, float x)
    {
        for (var direction = Math.Sign(count); count != 0; count -= direction)
        {
            var (from, next) = (Lines[line].baseline, -1);
            for (var i = 0; i < Lines.Length; i++)
            {
                if (WayTo(i) < SameRow) continue;
                if (next < 0 || WayTo(i) < WayTo(next) - SameRow || WayTo(i) < WayTo(next) + SameRow && Aside(i) < Aside(next)) next = i;
            }
            if (next < 0) break;
            line = next;

            float WayTo(int other) => (Lines[other].baseline - from) * direction;
        }
        return line;

        float Aside(int other) => Math.Max(0, Math.Max(Lines[other].boxLeft - x, x - Lines[other].boxLeft - Lines[other].boxWidth));
    }

    bool HasLine(int count) => (uint)(FindLine(editor.CaretPosition, editor.Selection.Affinity) + count) < (uint)Lines.Length;

    /// <summary>Of a long text only what is around the view is laid out: scrolls to a line that the caret is to get to, if there may be one.</summary>
    void LayOutLine(int count)
    {
        if (editor.TextComponent is not { IsWindowed: true } text || text.ContainsRenderedCodepoint(count < 0 ? 0 : editor.CodepointCount)) return;
        if (editor.CaretRectAt(editor.CaretPosition) is not { Height: > 0 } rect) return;
        text.RevealLocalSpan(rect with { Y = rect.Y - count * rect.Height });
        editor.frame.LayOutCaret();
    }

    /// <summary>Where a line was wrapped, its end is also the start of the next: the caret stays with the one it came to.</summary>
    TextSelection CaretAtLineEnd(int position, int line) =>
        TextSelection.Caret(position, FindLine(position, CaretAffinity.Downstream) > line ? CaretAffinity.Upstream : CaretAffinity.Downstream);

    /// <summary>One line of the old page stays in view.</summary>
    int PageLineCount => editor.TextComponent is { } text && editor.CaretRectAt(editor.CaretPosition).Height is > 0 and var height
        ? (int)Math.Clamp(text.ViewportRect.Height / height - 1, 1, Math.Max(1, Lines.Length))
        : 1;
}
