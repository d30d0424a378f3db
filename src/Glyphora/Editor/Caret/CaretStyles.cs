namespace Halvane;

/// <summary>The styles at an editor's caret, or on all that is selected, and which of them weren't there before.</summary>
sealed class CaretStyles(GlyphoraEditable editor, MarkupView view)
{
    readonly List<BaseModifier> entered = [], exited = [];
    List<BaseModifier> active = [], previous = [];
    List<(string? Parameter, bool IsUniform)> parameters = [], previousParameters = [];

    bool areTypingStylesOthers;

    /// <summary>What the styles were last looked up for.</summary>
    (TextSelection Selection, int Version, bool IsComposing) found;

    public event Action<CaretContext>? Changed;

    /// <summary>Also when the caret has just moved, as for those who hear of that.</summary>
    public IReadOnlyList<BaseModifier> Active => FindCurrent().Modifiers;

    (TextSelection Selection, int Version, bool IsComposing) Present => (editor.Selection, editor.Version, editor.IsComposing);

    /// <summary>What is typed next gets other styles, which counts as a change.</summary>
    public void MarkTypingStylesChanged()
    {
        areTypingStylesOthers = true;
        editor.RequestSelectionUpdate();
    }

    /// <summary>Looks anew, and tells if anything has changed.</summary>
    public void Update()
    {
        if (!Find() && !areTypingStylesOthers) return;
        areTypingStylesOthers = false;
        Changed?.Invoke(new(active, entered, exited, editor.Selection, editor.IsComposing, editor));
    }

    bool Find()
    {
        (active, previous) = (previous, active);
        (parameters, previousParameters) = (previousParameters, parameters);
        active.Clear();
        parameters.Clear();
        Collect(active, parameters, IsDrawn);
        found = Present;
        CollectMissing(active, previous, entered);
        CollectMissing(previous, active, exited);
        // One heading in place of another is of the same type, and yet a change.
        return entered.Count + exited.Count > 0 || !parameters.SequenceEqual(previousParameters) || !active.SequenceEqual(previous);
    }

    /// <summary>Of a long text only a part is drawn; the selection may reach beyond that, and the caret may have been scrolled away.</summary>
    bool IsDrawn => editor.TextComponent is not { } text
        || text.ContainsRenderedCodepoint(editor.SelectionStart) && text.ContainsRenderedCodepoint(editor.SelectionEnd);

    void Collect(List<BaseModifier> modifiers, List<(string? Parameter, bool IsUniform)> values, bool isDrawn)
    {
        var isCaret = editor.Selection.IsCollapsed;
        // Where markup is shown, the caret may stand within that.
        if (isCaret && view.BetweenMarkup(editor.CaretPosition) == editor.CaretPosition)
            editor.Document.CollectBlockStyles(view.ToDocument(editor.CaretPosition), modifiers, values);
        // Tags that are selected along with their text have no styles.
        if (isDrawn && (isCaret || !view.IsShown))
        {
            if (FindProbe() is not var (from, to)) return;
            editor.Parser?.CollectModifiersCovering(from, to, modifiers, values, isCaret);
            // Behind a tag that is shown, the caret is also in what that begins.
            if (view.IsShown && isCaret && to == from + 1 && to < view.RenderedCount && IsMarkup(editor.SelectionStart - 1))
                editor.Parser?.CollectModifiersCovering(to, to + 1, modifiers, values);
            return;
        }
        var (start, end) = editor.StyledSelection;
        (start, end) = (view.ToDocument(start), view.ToDocument(end));
        if (start == end) (start, end) = (start - 1, end + 1);
        if (start >= 0 && end <= editor.Document.Text.CodepointCount) editor.Parser?.CollectModifiersCovering(editor.Document, start, end, modifiers, values, isCaret);
    }

    /// <summary>The drawn code points that a style has to cover. What is typed at the edge of a style doesn't get it, so neither does the caret.</summary>
    (int Start, int End)? FindProbe()
    {
        var (start, end) = editor.StyledSelection;
        (start, end) = (view.ToRendered(start), view.ToRendered(end));
        if (start != end) return (start, end);
        if (start < 1) return null;
        if (editor.IsComposing || view.IsShown && view.FromRendered(start, MarkupViewStick.Before) == view.FromRendered(start, MarkupViewStick.After))
            return (start - 1, start);
        return start < view.RenderedCount ? (start - 1, start + 1) : null;
    }

    bool IsMarkup(int position) => view.ToDocument(position) == view.ToDocument(position + 1);

    /// <summary>The parameter of a style and whether it is the same everywhere, or null without the style; also when the caret has just moved.</summary>
    /// <param name="exemplar">Any modifier of the style's type.</param>
    /// <param name="only">The text's own modifier, if only that will do.</param>
    public (string? Parameter, bool IsUniform)? FindStyle(BaseModifier? exemplar, BaseModifier? only = null)
    {
        var (modifiers, values) = FindCurrent();
        return modifiers.FindIndex(modifier => only is null ? modifier.MatchesStyle(exemplar) && !IsMark(modifier) : modifier == only) is >= 0 and var index ? values[index] : null;
    }

    (List<BaseModifier> Modifiers, List<(string? Parameter, bool IsUniform)> Parameters) FindCurrent()
    {
        if (editor.frame.IsSettled && found == Present) return (active, parameters);
        var (modifiers, values, isTextShown) = (new List<BaseModifier>(), new List<(string?, bool)>(), editor.frame.IsTextShown);
        // Another place may reveal other markup. Where that is shown which was just edited, and text that is being composed, only the layout tells.
        if (view.IsShown && IsDrawn || !isTextShown && (view.IsShown && editor.Selection.IsCollapsed || editor.IsComposing))
            isTextShown |= editor.frame.LayOutCaret();
        Collect(modifiers, values, isTextShown && IsDrawn);
        return (modifiers, values);
    }

    /// <summary>A program marks places with it, as words that are spelled wrong. No button has put it on, and what is typed beside it doesn't get it.</summary>
    bool IsMark(BaseModifier modifier) => editor.TextComponent?.GetStylesOfType(modifier.GetType())
        .Any(style => style.Modifier == modifier && style.Source is FixedRangeSource or MutableRangeSource) == true;

    static void CollectMissing(List<BaseModifier> these, List<BaseModifier> others, List<BaseModifier> missing)
    {
        missing.Clear();
        foreach (var modifier in these)
            if (!others.Exists(modifier.SignatureMatches)) missing.Add(modifier);
    }
}
