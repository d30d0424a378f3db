using System.Diagnostics.CodeAnalysis;

namespace Halvane;

// Which styles apply at the caret: what a toolbar shows.
partial class GlyphoraEditable
{
    readonly CaretStyles caretStyles = new();

    /// <summary>What is typed next gets other styles, which counts as a change.</summary>
    bool caretContextPendingDirty;

    public event Action<CaretContext>? CaretContextChanged;

    public IReadOnlyList<BaseModifier> ModifiersAtCaret => caretStyles.Active;

    /// <summary>Whether the text at the caret has a style.</summary>
    /// <param name="exemplar">Any modifier of its type.</param>
    public bool IsModifierActiveAtCaret(BaseModifier? exemplar) => caretStyles.Has(exemplar);

    /// <summary>Whether what is typed next would have it.</summary>
    public bool IsStyleActive(BaseModifier? exemplar) => styleEdits.FindForTyping(exemplar)?.Apply ?? IsModifierActiveAtCaret(exemplar);

    public bool IsStyleActive(Type modifierType) => TryResolveExemplar(modifierType, out var exemplar, out _) && IsStyleActive(exemplar);
    public bool IsStyleActive<T>() where T : BaseModifier => IsStyleActive(typeof(T));

    /// <summary>False also where a style has different parameters in the selection.</summary>
    public bool TryGetStyleParameter(BaseModifier? exemplar, out string? parameter)
    {
        (parameter, var isKnown) = styleEdits.FindForTyping(exemplar) is { } pending ? (pending.Parameter, pending.Apply) : caretStyles.ParameterOf(exemplar);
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

    internal void MarkCaretContextChanged()
    {
        caretContextPendingDirty = true;
        RequestSelectionUpdate();
    }

    void UpdateCaretContext()
    {
        if (!caretStyles.Update(Parser, FindProbe()) && !caretContextPendingDirty) return;
        caretContextPendingDirty = false;
        CaretContextChanged?.Invoke(new(caretStyles.Active, caretStyles.Entered, caretStyles.Exited, Selection, IsComposing, this));
    }

    /// <summary>The drawn code points that a style has to cover. What is typed at the edge of a style doesn't get it, so neither does the caret.</summary>
    (int Start, int End)? FindProbe()
    {
        var (start, end) = (DocumentToRendered(SelectionStart), DocumentToRendered(SelectionEnd));
        if (start != end) return (start, end);
        if (start < 1) return null;
        if (IsComposing || HasMarkupView && RenderedToDocument(start, MarkupViewStick.Before) == RenderedToDocument(start, MarkupViewStick.After))
            return (start - 1, start);
        return start < markupView.RenderedCount ? (start - 1, start + 1) : null;
    }
}
