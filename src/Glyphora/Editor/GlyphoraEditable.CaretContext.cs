using System.Diagnostics.CodeAnalysis;

namespace Halvane;

// Which styles apply at the caret: what a toolbar shows.
partial class GlyphoraEditable
{
    public event Action<CaretContext> CaretContextChanged { add => caretStyles.Changed += value; remove => caretStyles.Changed -= value; }

    public IReadOnlyList<BaseModifier> ModifiersAtCaret => caretStyles.Active;

    /// <summary>Whether the text at the caret has a style.</summary>
    /// <param name="exemplar">Any modifier of its type.</param>
    public bool IsModifierActiveAtCaret(BaseModifier? exemplar) => caretStyles.FindStyle(exemplar) is not null;

    /// <summary>Whether what is typed next would have it.</summary>
    public bool IsStyleActive(BaseModifier? exemplar) => styleEdits.FindForTyping(exemplar)?.Apply ?? IsModifierActiveAtCaret(exemplar);

    public bool IsStyleActive(Type modifierType) => TryResolveExemplar(modifierType, out var exemplar, out _) && IsStyleActive(exemplar);
    public bool IsStyleActive<T>() where T : BaseModifier => IsStyleActive(typeof(T));

    /// <summary>As <see cref="IsStyleActive(BaseModifier)"/>, for one of several styles of a type.</summary>
    /// <param name="exemplar">Any modifier of the type.</param>
    /// <param name="rule">The markup of the one that is meant; null for any.</param>
    /// <param name="parameter">Its parameter. Without one, only a heading has to have none, too.</param>
    internal bool IsOneStyleActive(BaseModifier? exemplar, ParseRule? rule, string? parameter)
    {
        if (exemplar is null) return false;
        parameter = styleEdits.Written(exemplar, rule, parameter);
        if (styleEdits.FindForTyping(exemplar) is { } wanted)
            return wanted.Apply && (rule is null || styleEdits.RuleOf(wanted) == rule) && IsMeant(styleEdits.EffectiveParameterOf(wanted), isUniform: true);
        var only = rule is null ? null : TextComponent?.ResolveStyleModifier(exemplar, rule);
        return caretStyles.FindStyle(exemplar, only) is var (found, isUniform) && IsMeant(found, isUniform);

        bool IsMeant(string? found, bool isUniform) => string.IsNullOrEmpty(parameter) && !exemplar.IsHeading()
            || isUniform && (found ?? "") == styleEdits.EffectiveParameterOf(new(exemplar, rule, parameter));
    }

    /// <summary>False also where a style has different parameters in the selection. What it tells can be given to <see cref="ApplyStyle{T}"/>.</summary>
    public bool TryGetStyleParameter(BaseModifier? exemplar, out string? parameter)
    {
        (parameter, var isKnown) = styleEdits.FindForTyping(exemplar) is { } pending ? (pending.Parameter, pending.Apply) : caretStyles.FindStyle(exemplar).GetValueOrDefault();
        if (exemplar is LinkModifier && parameter is not null) parameter = LinkModifier.Unescape(parameter);
        return isKnown;
    }

    public bool TryGetStyleParameter(Type modifierType, out string? parameter) =>
        TryGetStyleParameter(TryResolveExemplar(modifierType, out var exemplar, out _) ? exemplar : null, out parameter);

    public bool TryGetStyleParameter<T>(out string? parameter) where T : BaseModifier => TryGetStyleParameter(typeof(T), out parameter);

    /// <summary>The text's first modifier of a type, and its markup: if there is any, that which gives this style alone.</summary>
    bool TryResolveExemplar(Type modifierType, [NotNullWhen(true)] out BaseModifier? exemplar, out ParseRule? rule)
    {
        var style = TextComponent?.GetStylesOfType(modifierType)
            .MinBy(style => modifierType.IsInstanceOfType(style.Modifier) && style.Source is ParseRule { CanWrap: true } ? 0 : 1);
        exemplar = CompositeModifier.FindLeaf(style?.Modifier, modifierType);
        rule = TextComponent?.FindWrapRule(exemplar) ?? (exemplar is not null && style!.Modifier.IsMeantBy(exemplar) ? style.Source as ParseRule : null);
        return exemplar is not null;
    }
}
