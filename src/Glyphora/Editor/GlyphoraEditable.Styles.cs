namespace Halvane;

// Commands for styles. A style is named by an exemplar, any modifier of its type, or by that type; which modifier and which markup stand for it
// is the text component's to say. With nothing selected, a command is about what is typed next.
partial class GlyphoraEditable
{
    public bool HasPendingTypingStyles => styleEdits.HasAnyForTyping;

    /// <summary>
    /// Gives the selection a style. With nothing selected, what is typed next gets it: also before the first letter of a heading, a link or a bold word and behind
    /// the last one, where it would be plain.
    /// </summary>
    /// <param name="exemplar">Any modifier of the style's type.</param>
    /// <param name="rule">The markup that is to stand for it; null for the text's own.</param>
    /// <param name="parameter">As in the tag, where a comma parts two values, and one that has a comma stands in quotes. Of a link, just the address.</param>
    public void ApplyStyle(BaseModifier? exemplar, ParseRule? rule = null, string? parameter = null)
    {
        if (!BeginEdit()) return;
        var (start, end) = edits.ResolveRange(Selection);
        if (Selection.IsCollapsed) SetTypingStyle(exemplar, rule, parameter, apply: true);
        else SetStyle(exemplar, rule, start, end, on: true, parameter);
    }

    /// <summary>
    /// Takes a style off that all of the selection has, whatever its parameter, or else puts it on. For one of several colours or headings there is a
    /// <see cref="ReferencedStyle"/>.
    /// </summary>
    /// <returns>Whether the style is on afterwards: a heading stays bold.</returns>
    public bool ToggleStyle(BaseModifier? exemplar, string? parameter = null) => ToggleStyle(exemplar, null, parameter);

    public bool ToggleStyle(BaseModifier? exemplar, ParseRule? explicitRule, string? parameter)
    {
        if (exemplar is null || !BeginEdit()) return IsStyleActive(exemplar);
        if (Selection.IsCollapsed) return ToggleTypingStyle(exemplar, explicitRule, parameter);
        using (markupView.Leave())
        {
            var (first, last) = StyledSelection;
            SetStyle(exemplar, explicitRule, SelectionStart, SelectionEnd, on: !IsOn(), parameter);
            return IsOn();

            // A link has a color that can't be taken off, but another one can be put on.
            bool IsOn() => string.IsNullOrEmpty(parameter) ? IsRangeFullyStyled(exemplar, first, last) : styleEdits.IsFullyRemovable(exemplar, first, last);
        }
    }

    /// <summary>Takes off one of several styles of a type, or puts it on in place of the others.</summary>
    internal bool ToggleOneStyle(BaseModifier? exemplar, ParseRule? rule, string? parameter)
    {
        if (exemplar is null || !BeginEdit()) return IsOneStyleActive(exemplar, rule, parameter);
        if (IsOneStyleActive(exemplar, rule, parameter)) return ToggleStyle(exemplar, rule, parameter);
        var style = new WantedStyle(exemplar, rule, styleEdits.Written(exemplar, rule, parameter), IsOnlyOne: true);
        if (Selection.IsCollapsed) styleEdits.SetForTyping(style);
        else PutOn(style, SelectionStart, SelectionEnd);
        return IsOneStyleActive(exemplar, rule, parameter);
    }

    /// <summary>What tells which styles the selection has. Who selects a line by going down, or a word by its keys, selects white space behind it, too, which shows none.</summary>
    internal (int Start, int End) StyledSelection
    {
        get
        {
            var (start, end) = (SelectionStart, SelectionEnd);
            while (start < end - 1 && IsWhiteSpace(end - 1)) end--;
            while (start < end - 1 && IsWhiteSpace(start)) start++;
            return (start, end);

            bool IsWhiteSpace(int place) => ViewText.GetCodepointAt(place) is var c && (c == ' ' || UnicodeData.IsMandatoryBreakChar(c));
        }
    }

    /// <summary>Leaves plain text: links and headings go, too.</summary>
    public void ClearFormatting()
    {
        if (!BeginEdit()) return;
        if (Selection.IsCollapsed) ClearTypingStyles();
        else SetStyle(null, null, SelectionStart, SelectionEnd, on: false);
    }

    /// <summary>
    /// Gives a range a style and selects it, or takes a style off it: without an exemplar, all of them. What only has the style among others, as an underlined
    /// link or a bold heading, stays as it is.
    /// </summary>
    public void SetStyle(BaseModifier? exemplar, ParseRule? explicitRule, int start, int end, bool on, string? parameter = null)
    {
        if (!BeginEdit()) return;
        if (on && exemplar is not null) PutOn(new(exemplar, explicitRule, styleEdits.Written(exemplar, explicitRule, parameter)), start, end);
        else if (!on) EditStyles(start, end, (first, last) => styleEdits.Remove(exemplar, first, last));
    }

    void PutOn(WantedStyle style, int start, int end) => EditStyles(start, end, (first, last) =>
    {
        if (styleEdits.Add(style, first, last)) StoreSelection(new(first, last), SelectionEvents.Style);
    });

    void EditStyles(int start, int end, Action<int, int> edit)
    {
        (start, end) = (markupView.ToDocument(Math.Clamp(start, 0, CodepointCount)), markupView.ToDocument(Math.Clamp(end, 0, CodepointCount)));
        if (start >= end) return;
        using (markupView.Leave())
        {
            (start, end) = styleEdits.WithWholeNames(start, end);
            edit(start, end);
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

    /// <summary>
    /// Puts in the tag of an object, like a sprite; where the text has none for it, just the character that stands for objects, which shows nothing. A formula
    /// has no tag of this kind: use <see cref="InsertMarkupText"/>.
    /// </summary>
    public void InsertObject<T>(string? parameter = null) where T : BaseModifier
    {
        TryResolveExemplar(typeof(T), out _, out var rule);
        if (CompositeParseRule.FindLeaf<TagParseRule>(rule)?.SelfClosing(parameter) is { } tag) InsertMarkupText(tag, EditReasons.Style);
        else InsertText(UnicodeData.ObjectReplacementCharacterString);
    }

    /// <summary>Whether no code point of a range of the text without markup lacks a style; with a rule, also that markup and that parameter.</summary>
    public bool IsRangeFullyStyled(BaseModifier? exemplar, int start, int end, ParseRule? rule = null, string? parameter = null) =>
        styleEdits.IsFullyStyled(exemplar, start, end, rule, styleEdits.Written(exemplar, rule, parameter));

    public void SetTypingStyle(BaseModifier? exemplar, ParseRule? rule, string? parameter, bool apply)
    {
        if (exemplar is not null) styleEdits.SetForTyping(new(exemplar, rule, styleEdits.Written(exemplar, rule, parameter), apply));
    }

    public bool ToggleTypingStyle(BaseModifier? exemplar, ParseRule? rule, string? parameter)
    {
        frame.SettleCaretStyles();
        return exemplar is not null && styleEdits.ToggleForTyping(exemplar, rule, styleEdits.Written(exemplar, rule, parameter));
    }

    /// <summary>What is typed next has none of the styles around the caret.</summary>
    public void ClearTypingStyles() => styleEdits.ClearForTyping(markupView.ToDocument(CaretPosition));
}
