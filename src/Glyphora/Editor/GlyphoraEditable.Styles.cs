namespace Halvane;

// Commands for styles. A style is named by an exemplar, any modifier of its type, or by that type; which modifier and which markup stand for it
// is the text component's to say. With nothing selected, a command is about what is typed next.
partial class GlyphoraEditable
{
    /// <summary>A style that typed text is to have, or not to have.</summary>
    readonly record struct TypingStyle(BaseModifier Exemplar, ParseRule? Rule, string? Parameter, bool Apply);

    readonly List<TypingStyle> pendingTypingStyles = [];

    public bool HasPendingTypingStyles => pendingTypingStyles.Count > 0;

    public void ApplyStyle(BaseModifier? exemplar, ParseRule? rule = null, string? parameter = null)
    {
        if (!BeginEdit()) return;
        var (start, end) = ResolveRange(Selection);
        if (Selection.IsCollapsed) SetTypingStyle(exemplar, rule, parameter, apply: true);
        else SetStyle(exemplar, rule, start, end, on: true, parameter);
    }

    /// <returns>Whether the style is on afterwards.</returns>
    public bool ToggleStyle(BaseModifier? exemplar, string? parameter = null) => ToggleStyle(exemplar, null, parameter);

    public bool ToggleStyle(BaseModifier? exemplar, ParseRule? explicitRule, string? parameter)
    {
        if (exemplar is null || !BeginEdit()) return IsStyleActive(exemplar);
        if (Selection.IsCollapsed) return ToggleTypingStyle(exemplar, explicitRule, parameter);
        using (LeaveMarkupView())
        {
            var (start, end) = (SelectionStart, SelectionEnd);
            SetStyle(exemplar, explicitRule, start, end, on: !IsRangeFullyStyled(exemplar, start, end), parameter);
            return IsRangeFullyStyled(exemplar, start, end);
        }
    }

    public void ClearFormatting()
    {
        if (!BeginEdit()) return;
        if (Selection.IsCollapsed) ClearTypingStyles();
        else SetStyle(null, null, SelectionStart, SelectionEnd, on: false);
    }

    /// <summary>Gives a range a style and selects it, or takes a style off it: without an exemplar, all of them.</summary>
    public void SetStyle(BaseModifier? exemplar, ParseRule? explicitRule, int start, int end, bool on, string? parameter = null)
    {
        if (!BeginEdit()) return;
        (start, end) = (markupView.ToDocument(Math.Clamp(start, 0, CodepointCount)), markupView.ToDocument(Math.Clamp(end, 0, CodepointCount)));
        if (start >= end) return;
        using (LeaveMarkupView())
        {
            if (!on) RemoveStyleAnnotations(exemplar, start, end);
            else if (exemplar is not null && AddStyleAnnotation(new(exemplar, explicitRule, parameter, true), start, end))
                StoreSelection(new(start, end), SelectionEvents.Style);
        }
    }

    public void ApplyStyleRange(BaseModifier? exemplar, ParseRule? rule, int start, int end, string? parameter = null) =>
        SetStyle(exemplar, rule, start, end, on: true, parameter);

    // By type. Each does nothing where the text has no style with such a modifier.

    public void ApplyStyle<T>(string? parameter = null) where T : BaseModifier
    {
        if (TryResolveExemplar(typeof(T), out var exemplar, out var rule)) ApplyStyle(exemplar, rule, parameter);
    }

    public bool ToggleStyle<T>(string? parameter = null) where T : BaseModifier =>
        TryResolveExemplar(typeof(T), out var exemplar, out var rule) && ToggleStyle(exemplar, rule, parameter);

    public void SetStyle<T>(int start, int end, bool on, string? parameter = null) where T : BaseModifier
    {
        if (TryResolveExemplar(typeof(T), out var exemplar, out var rule)) SetStyle(exemplar, rule, start, end, on, parameter);
    }

    public void ApplyStyleRange<T>(int start, int end, string? parameter = null) where T : BaseModifier => SetStyle<T>(start, end, on: true, parameter);
    public void RemoveStyleRange<T>(int start, int end) where T : BaseModifier => SetStyle<T>(start, end, on: false);

    /// <summary>Puts in the tag of an object, like a sprite; where the text has none for it, just the character that stands for objects.</summary>
    public void InsertObject<T>(string? parameter = null) where T : BaseModifier
    {
        TryResolveExemplar(typeof(T), out _, out var rule);
        if (CompositeParseRule.FindLeaf<TagParseRule>(rule)?.SelfClosing(parameter) is { } tag) InsertMarkupText(tag, EditReasons.Style);
        else InsertText(UnicodeData.ObjectReplacementCharacterString);
    }

    /// <summary>Whether no code point of a range of the text without markup lacks a style; with a rule, also that markup and that parameter.</summary>
    public bool IsRangeFullyStyled(BaseModifier? exemplar, int start, int end, ParseRule? rule = null, string? parameter = null)
    {
        var covered = start;
        foreach (ref readonly var style in document.Annotations)
            if (style.start <= covered && style.IsStyle && style.modifier.MatchesStyle(exemplar)
                && (rule is null || style.rule == rule && (style.parameter ?? "") == (parameter ?? ""))) covered = Math.Max(covered, style.end);
        return start < end && covered >= end;
    }

    public void SetTypingStyle(BaseModifier? exemplar, ParseRule? rule, string? parameter, bool apply)
    {
        if (exemplar is null) return;
        pendingTypingStyles.RemoveAll(pending => pending.Exemplar.MatchesStyle(exemplar));
        pendingTypingStyles.Add(new(exemplar, rule, parameter, apply));
        MarkTypingStylesChanged();
    }

    public bool ToggleTypingStyle(BaseModifier? exemplar, ParseRule? rule, string? parameter)
    {
        if (exemplar is null) return false;
        var isOn = !IsStyleActive(exemplar);
        SetTypingStyle(exemplar, rule, parameter, isOn);
        // What the text around the caret gives anyway needs no wish.
        if (isOn == IsModifierActiveAtCaret(exemplar)) pendingTypingStyles.RemoveAt(pendingTypingStyles.Count - 1);
        return isOn;
    }

    /// <summary>What is typed next has none of the styles around the caret.</summary>
    public void ClearTypingStyles()
    {
        pendingTypingStyles.Clear();
        var position = markupView.ToDocument(CaretPosition);
        foreach (ref readonly var style in document.Annotations)
            if (style.IsStyle && style.start <= position
                && (style.start < position && position < style.end || HasMarkupView && IsModifierActiveAtCaret(style.modifier)))
                SetTypingStyle(style.modifier, style.rule, style.parameter, apply: false);
        MarkTypingStylesChanged();
    }

    TypingStyle? FindTypingStyle(BaseModifier? style)
    {
        foreach (var pending in pendingTypingStyles)
            if (pending.Exemplar.MatchesStyle(style) || style.MatchesStyle(pending.Exemplar)) return pending;
        return null;
    }

    void DiscardTypingStyles()
    {
        if (!HasPendingTypingStyles) return;
        pendingTypingStyles.Clear();
        MarkTypingStylesChanged();
    }

    void MarkTypingStylesChanged()
    {
        caretContextPendingDirty = true;
        RequestSelectionUpdate();
    }

    /// <summary>Styles what was just typed. A style that is wanted stays so for more; one that was left stays behind by itself.</summary>
    void ApplyPendingTypingStyles(TextSelection typed)
    {
        var (start, end) = (markupView.ToDocument(typed.Start), markupView.ToDocument(typed.End));
        if (start >= end) return;
        using (LeaveMarkupView())
        {
            foreach (var pending in pendingTypingStyles.ToArray())
            {
                var style = pending with { Rule = pending.Rule ?? TextComponent?.ResolveWrapRule(pending.Exemplar) };
                if (!style.Apply) RemoveStyleAnnotations(style.Exemplar, start, end);
                else if (style.Rule is not null && !IsRangeFullyStyled(style.Exemplar, start, end, style.Rule, style.Parameter))
                    AddStyleAnnotation(style, start, end, joinsNeighbour: true);
            }
            // Needed even if no style has changed: what was typed may stand behind markers that need other neighbours.
            var (state, version) = (document.CaptureState(), document.Version);
            document.SettleStyles();
            if (document.Version != version) RecordStyleEdit(start, end, state);
        }
        pendingTypingStyles.RemoveAll(static style => !style.Apply);
        MarkTypingStylesChanged();
    }

    bool AddStyleAnnotation(TypingStyle style, int start, int end, bool joinsNeighbour = false)
    {
        if ((style.Rule ?? TextComponent?.ResolveWrapRule(style.Exemplar)) is not { CanWrap: true } rule) return false;
        if (TextComponent?.ResolveStyleModifier(style.Exemplar, rule) is not { Owner: not null } modifier) return false;

        var state = document.CaptureState();
        // One inside another, the two would be no markup at all with markers like "**", and of two colours the older might win.
        document.RemoveStyles(start, end, other => other.modifier == modifier && other.CanSplit);
        if (!joinsNeighbour || !document.ExtendStylesEndingAt(start, end, IsSame) && !document.ExtendStylesStartingAt(end, start, IsSame))
            document.AddAnnotation(new() { start = start, end = end, modifier = modifier, rule = rule, sourceRule = rule, parameter = style.Parameter });
        CommitStyleEdit(start, end, state);
        return true;

        bool IsSame(SourceAnnotation other) => other.modifier == modifier && other.rule == rule && (other.parameter ?? "") == (style.Parameter ?? "");
    }

    void RemoveStyleAnnotations(BaseModifier? exemplar, int start, int end)
    {
        var state = document.CaptureState();
        if (document.RemoveStyles(start, end, style => exemplar is null || style.modifier.MatchesStyle(exemplar))) CommitStyleEdit(start, end, state);
    }

    void CommitStyleEdit(int start, int end, AttributedDocumentState stateBefore)
    {
        document.SettleStyles();
        RecordStyleEdit(start, end, stateBefore);
    }

    void RecordStyleEdit(int start, int end, AttributedDocumentState stateBefore)
    {
        undoStack.Record(new(start, "", "", Selection, end), stateBefore);
        ApplyShapeToDerivedState(new(start, 0, 0));
        MarkDocumentChanged(EditReasons.Style);
    }
}
