namespace Halvane;

/// <summary>A style that a part of a text is to have, or not to have.</summary>
/// <param name="IsOfDeleted">Nobody asked for it, but what was just deleted had it.</param>
/// <param name="IsOnlyOne">It takes the place of other styles of its type, as one heading of another.</param>
readonly record struct WantedStyle(
    BaseModifier Exemplar, ParseRule? Rule, string? Parameter, bool Apply = true, bool IsOfDeleted = false, bool IsOnlyOne = false);

/// <summary>
/// What an editor's commands for styles do to its document: each change is a step to undo. With nothing selected, the styles are kept for what is
/// typed next. Places are those of the document, which has no markup.
/// </summary>
sealed class StyleEdits(GlyphoraEditable editor)
{
    readonly List<WantedStyle> forTyping = [];

    /// <summary>Where typing with the same wishes would go on; -1 when they are new.</summary>
    int typedEnd = -1;

    /// <summary>Further styles are about to change, and only all together tell whether their markers can stand where they do.</summary>
    bool isUnsettled;

    public bool HasAnyForTyping => forTyping.Count > 0;

    /// <summary>Whether typing goes on at a place with styles that end there.</summary>
    public bool GoesOnAt(int position) => HasAnyForTyping && position == typedEnd;

    AttributedDocument Document => editor.Document;

    public ParseRule? RuleOf(in WantedStyle style) => style.Rule ?? editor.TextComponent?.FindWrapRule(style.Exemplar);

    /// <summary>A parameter from a caller, as the markup wants it: of a link it is the address, whatever stands in that.</summary>
    public string? Written(BaseModifier? exemplar, ParseRule? rule, string? parameter)
    {
        if (exemplar is not LinkModifier || string.IsNullOrEmpty(parameter) || parameter[0] == ParameterTokenizer.GroupSeparator) return parameter;
        var bindings = SourceMarkup.FindStyleBindings(editor.TextComponent);
        rule ??= editor.TextComponent?.FindWrapRule(exemplar);
        return bindings.Find(style => style.Modifier is LinkModifier && style.Rule == rule) is { Rule: not null } link ? link.Written(parameter) : parameter;
    }

    public string EffectiveParameterOf(in WantedStyle style) =>
        SourceAnnotation.EffectiveOf(style.Parameter, RuleOf(style) is { } rule ? editor.InputParser?.ReadBack(rule, style.Parameter) : null);

    public bool IsFullyStyled(BaseModifier? exemplar, int start, int end, ParseRule? rule, string? parameter) => IsFullyStyled(start, end, style =>
        style.modifier.MatchesStyle(exemplar) && (rule is null || style.rule == rule && (style.parameter ?? "") == (parameter ?? "")))
        || rule is null && start < end && Document.Tables.FindAround(new(start, end)) is { } table && Document.Annotations[table.First].modifier.MatchesStyle(exemplar);

    /// <summary>Whether no code point of a range lacks a style that <see cref="Remove"/> would take off.</summary>
    public bool IsFullyRemovable(BaseModifier exemplar, int start, int end) => IsFullyStyled(start, end, style => IsRemovedWith(exemplar, style.modifier));

    bool IsFullyStyled(int start, int end, Predicate<SourceAnnotation> isMeant)
    {
        var (covered, goesAroundThings) = (start, false);
        foreach (ref readonly var style in Document.Annotations)
        {
            if (!style.IsStyle || !isMeant(style)) continue;
            goesAroundThings |= style.IsTextOnly && style.Overlaps(start, end);
            PassOver(style.start);
            if (style.start <= covered) covered = Math.Max(covered, style.end);
        }
        if (goesAroundThings) PassOver(end);
        return start < end && covered >= end;

        // Between two bold lines, the line end shows no style. Nor can a picture in a link have that.
        void PassOver(int to)
        {
            while (covered < to && Document.Text.GetCodepointAt(covered) is var c
                && (start < covered && UnicodeData.IsMandatoryBreakChar(c) || goesAroundThings && c == UnicodeData.ObjectReplacementCharacter)) covered++;
        }
    }

    /// <summary>The range that a command can style.</summary>
    public (int Start, int End) WithWholeNames(int start, int end)
    {
        if (editor.InputParser is not { HasDerivedRules: true } parser) return (start, end);
        var text = Document.Text;
        (start, end) = parser.WithWholeNames(text.ToString(), text.CodepointToCharIndex(start), text.CodepointToCharIndex(end));
        return (text.CharToCodepointIndex(start), text.CharToCodepointIndex(end));
    }

    public bool Add(in WantedStyle style, int start, int end, bool isTyped = false)
    {
        var (exemplar, parameter, isOnlyOne) = (style.Exemplar, style.Parameter, style.IsOnlyOne);
        // Code can't be begun by a command, but what is typed over a word in it goes on with it.
        if (editor.IsSecret || RuleOf(style) is not { } rule || !rule.CanWrap && !isTyped) return false;
        if (editor.TextComponent?.ResolveStyleModifier(style.Exemplar, rule) is not { Owner: not null } modifier) return false;

        (start, end) = Document.WithWholeObjects(start, end);
        (start, end) = Document.WithoutShownLineEnds(start, end);
        if (start >= end) return false;
        var (state, label) = (Document.CaptureState(), Document.Annotations.Find(IsReplacedWithLabel)?.Label);
        // One inside another, the two would be no markup at all with markers like "**", and of two colours the older might win.
        Document.RemoveStyles(start, end, IsReplaced);
        var left = start;
        // Markers like "~~" can't end behind a space, which has to wait for the next letter.
        if (start == typedEnd)
            while (left > 0 && Document.Text.GetCodepointAt(left - 1) == ' ') left--;
        // Colours around the one that goes on go along: left behind, they would be inside it.
        var isJoined = label is null && (IsInnermostSame((in other) => other.end == start) && Document.ExtendStylesEndingAt(start, end, IsOfKind)
            || left < start && IsInnermostSame((in other) => other.end == left) && Document.ExtendStylesEndingAt(left, end, IsOfKind)
            || IsInnermostSame((in other) => other.start == end) && Document.ExtendStylesStartingAt(end, start, IsOfKind));
        if (!isJoined && rule.CanWrap)
            Document.AddAnnotation(new SourceAnnotation
            {
                start = start, end = end, modifier = modifier, rule = rule, sourceRule = rule, parameter = parameter,
                fullParameters = editor.InputParser?.ReadBack(rule, parameter),
            }.WithLabel(label));
        // Around a link, another color would have no effect.
        Document.MoveOut(start, end, other => other.modifier != modifier && other.modifier.MatchesStyle(exemplar));
        Commit(start, end, state);
        return true;

        bool IsReplaced(SourceAnnotation other) => other.CanSplit
            && (other.modifier == modifier || (isOnlyOne || exemplar is LinkModifier) && exemplar.SignatureMatches(other.modifier));
        bool IsReplacedWithLabel(in SourceAnnotation other) => start <= other.start && other.end <= end && other.IsStyle && other.Label is not null && IsReplaced(other);
        bool IsOfKind(SourceAnnotation other) => other.modifier == modifier;
        bool IsInnermostSame(AnnotationSpans.Test touches) =>
            Document.Annotations.FindLast((in other) => touches(other) && other.IsStyle && other.modifier == modifier) is { } found && found.rule == rule
            && ((found.parameter ?? "") == (parameter ?? "") || found.EffectiveParameter == EffectiveParameterOf(new(exemplar, rule, parameter)));
    }

    /// <summary>
    /// Whether a style goes when an exemplar of some style is taken off. A link that is underlined and a heading that is bold stay what they are; but where
    /// nothing else is bold, the heading is what a command for bold has put on.
    /// </summary>
    bool IsRemovedWith(BaseModifier exemplar, BaseModifier? modifier) => modifier.IsMeantBy(exemplar)
        && (exemplar is InteractiveModifierBase || exemplar.GetType().IsInstanceOfType(modifier) || editor.TextComponent?.ResolveWrapRule(exemplar) is null);

    /// <summary>Without an exemplar, all of them; but a list item stays one when only some words of it are meant.</summary>
    public void Remove(BaseModifier? exemplar, int start, int end)
    {
        var state = Document.CaptureState();
        if (!Document.RemoveStyles(start, end, IsMeant)) return;
        ListNumbers.CountOn(Document, state.annotations, new(start, 0, 0));
        Commit(start, end, state);

        bool IsMeant(SourceAnnotation style) =>
            exemplar is null ? !style.BeginsLine || start <= style.start && style.end <= end : IsRemovedWith(exemplar, style.modifier);
    }

    /// <summary>Makes a list item plain text.</summary>
    public bool RemoveMarker(int lineStart)
    {
        var state = Document.CaptureState();
        if (Document.RemoveAnnotations(item => item.BeginsLine && item.start == lineStart) == 0) return false;
        ListNumbers.CountOn(Document, state.annotations, new(lineStart, 0, 0));
        Commit(lineStart, lineStart, state);
        return true;
    }

    /// <summary>
    /// Moves list items a level in or out, as far as they can go: those on several selected lines; inwards, one that the caret stands at the start of, and outwards
    /// the one around it. False where there is none.
    /// </summary>
    public bool MoveItems(int levels)
    {
        var (start, end) = (LineStart(editor.Selection.Start), editor.Selection.End);
        if (LineStart(end) == start)
        {
            if (levels < 0 && Document.Tables.FindAround(editor.Selection) is null && Document.FindItemAround(end) is { } item) start = item.start;
            else if (start != end && (start != editor.Selection.Start || Document.Text.GetCodepointAt(end) is not (0 or '\n'))) return false;
            end = start + 1;
        }
        if (ListLevels.Move(Document.Annotations, start, end, levels) is not { } list) return false;
        var state = Document.CaptureState();
        if (!Document.ChangeStyles(item => item.BeginsLine && list.Changes.ContainsKey(item.start), item => list.Changes[item.start])) return true;
        ListNumbers.CountOn(Document, state.annotations, new(start, 0, 0), bringsItems: true, list.Moved);
        Commit(start, editor.Selection.End, state);
        return true;

        int LineStart(int place)
        {
            while (place > 0 && Document.Text.GetCodepointAt(place - 1) != '\n') place--;
            return place;
        }
    }

    /// <summary>
    /// The wish that decides about a style. What is put on brings its parts along; what is taken off takes along all that has it as a part, but a part of that
    /// can be wanted by itself.
    /// </summary>
    public WantedStyle? FindForTyping(BaseModifier? style)
    {
        WantedStyle? takenOff = null;
        foreach (var wanted in forTyping)
        {
            if (!wanted.Exemplar.MatchesStyle(style) && !(wanted.Apply ? Applied(wanted).MatchesStyle(style) : IsRemovedWith(wanted.Exemplar, style))) continue;
            if (wanted.Apply) return wanted;
            takenOff ??= wanted;
        }
        return takenOff;
    }

    BaseModifier? Applied(in WantedStyle wanted) => editor.TextComponent?.ResolveStyleModifier(wanted.Exemplar, RuleOf(wanted));

    /// <param name="goesOn">What is typed next belongs to what was typed before.</param>
    public void SetForTyping(WantedStyle style, bool goesOn = false)
    {
        forTyping.RemoveAll(wanted => IsRemovedWith(style.Exemplar, wanted.Exemplar));
        forTyping.Add(style);
        typedEnd = -1;
        if (!goesOn) editor.History.BreakCoalescing();
        editor.caretStyles.MarkTypingStylesChanged();
    }

    /// <summary>Those styles at a range of the text that are meant, but none of whole lines.</summary>
    List<WantedStyle> FindStyles(int start, int end, AnnotationSpans.Test isMeant) => Document.Annotations
        .FindAll((in style) => style is { IsStyle: true, BeginsLine: false, modifier: not null } && isMeant(style), start, end)
        .ConvertAll(static style => new WantedStyle(style.modifier!, style.rule, style.parameter));

    /// <summary>The styles that what is typed over a range has anyway: those that it begins with, and those that begin in it and go on behind.</summary>
    public List<WantedStyle> FindReplaced(int start, int end) =>
        FindStyles(start, end, (in style) => style.Overlaps(start, end) && (style.start <= start || style.end > end) && FindForTyping(style.modifier) is null);

    /// <summary>
    /// What is typed over a styled word, or in it, has its styles to the last letter, also where markers like "~~" can't say that of a space or a bracket before it. That goes
    /// without saying where they go on behind it. Of two colours, the inner one is seen.
    /// </summary>
    public void KeepForTyping(List<WantedStyle> ofReplaced, int behind)
    {
        foreach (var style in ofReplaced.GroupBy(static style => style.Exemplar.Signature, static (_, all) => all.Last()))
            if (!Document.Annotations.Exists((in other) => style.Exemplar.SignatureMatches(other.modifier) && other.parameter == style.Parameter
                && other.start < behind && behind < other.end)) SetForTyping(style, goesOn: true);
    }

    /// <summary>The styles that end with a range, the inner ones first: of those that are put on, the last is the outermost.</summary>
    public List<WantedStyle> FindEnding(int start, int end) =>
        [.. FindStyles(start, end, (in style) => style.start <= start && start < end && style.end == end).Select(static style => style with { IsOfDeleted = true }).Reverse()];

    /// <summary>What is typed next has the styles of what was just deleted, unless somebody has asked for others.</summary>
    public void KeepForTyping(List<WantedStyle> ofDeleted)
    {
        if (forTyping.RemoveAll(static style => style.IsOfDeleted) + ofDeleted.Count == 0) return;
        forTyping.AddRange(ofDeleted.FindAll(style => FindForTyping(style.Exemplar) is null));
        typedEnd = -1;
        editor.caretStyles.MarkTypingStylesChanged();
    }

    /// <summary>What is typed next goes outside the markup that is shown at a place, and keeps the styles that the caret has in it.</summary>
    public void KeepForTyping(int position)
    {
        foreach (var style in FindStyles(position, position, (in style) => style.start == position || style.end == position))
            if (FindForTyping(style.Exemplar) is null && editor.IsModifierActiveAtCaret(style.Exemplar)) SetForTyping(style);
    }

    /// <returns>Whether the style is on for what is typed next.</returns>
    public bool ToggleForTyping(BaseModifier exemplar, ParseRule? rule, string? parameter)
    {
        var (isBrought, isOn) = (IsBroughtAlong(exemplar), !editor.IsStyleActive(exemplar));
        if (isBrought)
        {
            if (string.IsNullOrEmpty(parameter)) return true;
            isOn = !forTyping.Exists(wanted => wanted.Apply && IsRemovedWith(exemplar, wanted.Exemplar));
        }
        SetForTyping(new(exemplar, rule, parameter, isOn));
        // What the text around the caret and the other wishes give anyway needs none.
        var wish = forTyping[^1];
        forTyping.RemoveAt(forTyping.Count - 1);
        if (isBrought || isOn != editor.IsStyleActive(exemplar)) forTyping.Add(wish);
        return isOn;
    }

    /// <summary>Whether what is typed next has a style because it goes on with a link or a heading.</summary>
    bool IsBroughtAlong(BaseModifier exemplar)
    {
        var position = editor.markupView.ToDocument(editor.CaretPosition);
        return forTyping.Exists(wanted => wanted.Apply && IsBroughtBy(wanted.Exemplar)) || Document.Annotations.Exists((in style) =>
            style.IsStyle && style.start < position && position < style.end && IsBroughtBy(style.modifier) && FindForTyping(style.modifier) is not { Apply: false });

        bool IsBroughtBy(BaseModifier? modifier) => modifier.MatchesStyle(exemplar) && !IsRemovedWith(exemplar, modifier);
    }

    /// <summary>What is typed next has none of the styles around a place.</summary>
    public void ClearForTyping(int position)
    {
        forTyping.Clear();
        foreach (var style in FindStyles(position, position, (in style) =>
            style.start < position && position < style.end || editor.HasMarkupView && editor.IsModifierActiveAtCaret(style.modifier)))
            SetForTyping(style with { Apply = false });
        editor.caretStyles.MarkTypingStylesChanged();
    }

    public void DiscardForTyping()
    {
        if (!HasAnyForTyping) return;
        forTyping.Clear();
        editor.caretStyles.MarkTypingStylesChanged();
    }

    /// <summary>What is typed on the next line is no heading, unless somebody asks for one there. Bold and a chosen size go on.</summary>
    public void EndHeadings()
    {
        var position = editor.markupView.ToDocument(editor.CaretPosition);
        if (forTyping.RemoveAll(IsHeading) > 0) editor.caretStyles.MarkTypingStylesChanged();
        // Where the caret is seen to stand before the end of its tag, it would go on.
        if (editor.HasMarkupView && editor.MarkupVisibility is not MarkupVisibility.Raw)
            foreach (var heading in FindEnding(position - 1, position).FindAll(IsHeading)) SetForTyping(heading with { Apply = false, IsOfDeleted = false });
    }

    /// <summary>Whether a range has the end of a heading.</summary>
    public bool HasHeadingEnd(TextSelection range) => FindEnding(range.Start, range.End).Exists(IsHeading);

    /// <summary>What follows on a line that was joined to another is a part of that one's heading, or of none. Where nothing was left of the first, it stays what it is.</summary>
    /// <param name="start">Where the two were joined.</param>
    /// <param name="end">The end of what was typed there.</param>
    public void JoinHeadings(int start, int end)
    {
        if (Document.Tables.HasInside(start, end)) return;
        var (lineStart, lineEnd, state) = (start, end, Document.CaptureState());
        while (lineStart > 0 && !UnicodeData.IsMandatoryBreakChar(Document.Text.GetCodepointAt(lineStart - 1))) lineStart--;
        while (lineEnd < Document.Text.CodepointCount && !UnicodeData.IsMandatoryBreakChar(Document.Text.GetCodepointAt(lineEnd))) lineEnd++;
        if (lineStart == end || end == lineEnd) return;
        var first = Array.Find(state.annotations, style => style.start <= lineStart && style.end >= end && IsHeading(style));
        if (first.end > end) return;
        var isChanged = Document.RemoveStyles(first.modifier is null ? start : end, lineEnd + 1, IsHeading);
        isChanged |= first.modifier is not null && Document.ExtendStylesEndingAt(end, lineEnd, style => style.order == first.order);
        if (isChanged) Commit(end, end, state);
    }

    /// <summary>Whether one may begin, end or go on at a place.</summary>
    public bool HasHeadingAt(int start, int end) => Document.Annotations.Exists(static (in style) => style.modifier.IsHeading(), start, end);

    bool IsHeading(SourceAnnotation style) =>
        style is { IsStyle: true, BeginsLine: false, modifier: { } modifier } && IsHeading(new WantedStyle(modifier, style.rule, style.parameter));

    bool IsHeading(WantedStyle wanted) => wanted.Apply && Applied(wanted) is var style && style.IsHeading()
        && (style is CompositeModifier || EffectiveParameterOf(wanted) == EffectiveParameterOf(wanted with { Parameter = null }));

    /// <summary>Styles what was just typed. A style that is wanted stays so for more; one that was left stays behind by itself.</summary>
    public void ApplyToTyped(int start, int end)
    {
        if (start >= end) return;
        using (editor.markupView.Leave())
        {
            isUnsettled = true;
            try
            {
                foreach (var wanted in forTyping.ToArray()) ApplyToTyped(wanted with { Rule = RuleOf(wanted) }, start, end);
            }
            finally
            {
                isUnsettled = false;
            }
            // Needed even if no style has changed: what was typed may stand behind markers that need other neighbours.
            var (state, version) = (Document.CaptureState(), Document.Version);
            Document.SettleStyles();
            if (Document.Version != version) editor.edits.RecordStyles(start, end, state);
            forTyping.RemoveAll(static style => !style.Apply);
            typedEnd = end;
        }
        editor.caretStyles.MarkTypingStylesChanged();
    }

    void ApplyToTyped(in WantedStyle style, int start, int end)
    {
        if (!style.Apply) Remove(style.Exemplar, start, end);
        else if (style.Rule is not null && !IsFullyStyled(style.Exemplar, start, end, style.Rule, style.Parameter)) Add(style, start, end, isTyped: true);
    }

    void Commit(int start, int end, AttributedDocumentState stateBefore)
    {
        if (!isUnsettled) Document.SettleStyles();
        editor.edits.RecordStyles(start, end, stateBefore);
    }
}
