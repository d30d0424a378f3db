using System.Diagnostics.CodeAnalysis;

namespace Halvane;

// Which styles apply at the caret: what a toolbar shows.
partial class GlyphoraEditable
{
    readonly List<BaseModifier> caretContextEntered = [], caretContextExited = [];
    List<BaseModifier> caretContextActive = [], caretContextPrevious = [];
    List<(string? Parameter, bool IsUniform)> caretContextParams = [], caretContextPreviousParams = [];

    /// <summary>The typing styles are others, which counts as a change.</summary>
    bool caretContextPendingDirty;

    public event Action<CaretContext>? CaretContextChanged;

    public IReadOnlyList<BaseModifier> ModifiersAtCaret => caretContextActive;

    /// <summary>Whether the text at the caret has a style.</summary>
    /// <param name="exemplar">Any modifier of its type.</param>
    public bool IsModifierActiveAtCaret(BaseModifier? exemplar) => IndexAtCaret(exemplar) >= 0;

    /// <summary>Whether what is typed next would have it.</summary>
    public bool IsStyleActive(BaseModifier? exemplar) => FindTypingStyle(exemplar)?.Apply ?? IsModifierActiveAtCaret(exemplar);

    public bool IsStyleActive(Type modifierType) => TryResolveExemplar(modifierType, out var exemplar, out _) && IsStyleActive(exemplar);
    public bool IsStyleActive<T>() where T : BaseModifier => IsStyleActive(typeof(T));

    /// <summary>False also where a style has different parameters in the selection.</summary>
    public bool TryGetStyleParameter(BaseModifier? exemplar, out string? parameter)
    {
        (parameter, var isKnown) = FindTypingStyle(exemplar) is { } pending ? (pending.Parameter, pending.Apply)
            : IndexAtCaret(exemplar) is >= 0 and var index ? caretContextParams[index] : (null, false);
        return isKnown;
    }

    public bool TryGetStyleParameter(Type modifierType, out string? parameter) =>
        TryGetStyleParameter(TryResolveExemplar(modifierType, out var exemplar, out _) ? exemplar : null, out parameter);

    public bool TryGetStyleParameter<T>(out string? parameter) where T : BaseModifier => TryGetStyleParameter(typeof(T), out parameter);

    /// <summary>The text's first modifier of a type, and its markup.</summary>
    bool TryResolveExemplar(Type modifierType, [NotNullWhen(true)] out BaseModifier? exemplar, out ParseRule? rule)
    {
        var style = TextComponent?.GetStylesOfType(modifierType).FirstOrDefault();
        (exemplar, rule) = (CompositeModifier.FindLeaf(style?.Modifier, modifierType), style?.Source as ParseRule);
        return exemplar is not null;
    }

    int IndexAtCaret(BaseModifier? exemplar) => caretContextActive.FindIndex(modifier => modifier.MatchesStyle(exemplar));

    void UpdateCaretContext()
    {
        (caretContextActive, caretContextPrevious) = (caretContextPrevious, caretContextActive);
        (caretContextParams, caretContextPreviousParams) = (caretContextPreviousParams, caretContextParams);
        caretContextActive.Clear();
        caretContextParams.Clear();
        if (FindProbe() is var (start, end)) Parser?.CollectModifiersCovering(start, end, caretContextActive, caretContextParams);

        CollectMissing(caretContextActive, caretContextPrevious, caretContextEntered);
        CollectMissing(caretContextPrevious, caretContextActive, caretContextExited);
        if (!caretContextPendingDirty && caretContextEntered.Count + caretContextExited.Count == 0
            && caretContextParams.SequenceEqual(caretContextPreviousParams)) return;
        caretContextPendingDirty = false;
        CaretContextChanged?.Invoke(new(caretContextActive, caretContextEntered, caretContextExited, Selection, IsComposing, this));

        static void CollectMissing(List<BaseModifier> these, List<BaseModifier> others, List<BaseModifier> missing)
        {
            missing.Clear();
            foreach (var modifier in these)
                if (!others.Exists(modifier.SignatureMatches)) missing.Add(modifier);
        }
    }

    /// <summary>The drawn code points that a style has to cover. What is typed at the edge of a style doesn't get it, so neither does the caret.</summary>
    (int Start, int End)? FindProbe()
    {
        var (start, end) = (DocumentToRendered(SelectionStart), DocumentToRendered(SelectionEnd));
        if (start != end) return (start, end);
        if (start < 1) return null;
        if (IsComposing || HasMarkupView && RenderedToDocument(start, MarkupViewStick.Before) == RenderedToDocument(start, MarkupViewStick.After))
            return (start - 1, start);
        return start < RenderedCodepointCount ? (start - 1, start + 1) : null;
    }
}
