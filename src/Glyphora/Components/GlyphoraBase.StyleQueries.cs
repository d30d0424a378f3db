using System.Diagnostics.CodeAnalysis;

namespace Halvane;

// Questions about the styles that apply, and simple styles without the work of building them. Only the text's own styles are ever changed.
partial class GlyphoraBase
{
    LiveStyles StylesInEffect
    {
        get
        {
            EnsureAttributeParserCreated();
            return new(this);
        }
    }

    /// <summary>The modifier of an identity in the styles that apply.</summary>
    internal BaseModifier? FindModifierNode(StateNodeId node)
    {
        foreach (var style in StylesInEffect)
            if (ModifierGraph.FindNode(style.Modifier, node) is { } found) return found;
        return null;
    }

    /// <summary>The first modifier of a type in the styles that apply, however deep in them.</summary>
    public BaseModifier? GetModifier(Type? modifierType) =>
        TryGetStyle(modifierType, out var style) ? CompositeModifier.FindLeaf(style.Modifier, modifierType) : null;

    public T? GetModifier<T>() where T : BaseModifier => (T?)GetModifier(typeof(T));

    public bool TryGetModifier<T>([NotNullWhen(true)] out T? modifier) where T : BaseModifier => (modifier = GetModifier<T>()) is not null;

    public bool TryGetModifier<T>([NotNullWhen(true)] out T? modifier, [NotNullWhen(true)] out Style? style) where T : BaseModifier
    {
        modifier = TryGetStyle(typeof(T), out style) ? (T?)CompositeModifier.FindLeaf(style.Modifier, typeof(T)) : null;
        return modifier is not null;
    }

    /// <summary>Fills a list with all modifiers of a type.</summary>
    /// <param name="results">Filled anew.</param>
    /// <param name="includeChildren">Whether to look below those that were found.</param>
    public int GetModifiers<T>(List<T> results, bool includeChildren = false) where T : BaseModifier
    {
        results.Clear();
        foreach (var style in StylesInEffect) Collect(style.Modifier);
        return results.Count;

        void Collect(BaseModifier? modifier)
        {
            if (modifier is T found) results.Add(found);
            if (modifier is T && !includeChildren) return;
            for (var i = 0; i < modifier?.Children?.Count; i++) Collect(modifier.Children[i]);
        }
    }

    public bool HasModifier(Type? modifierType) => TryGetStyle(modifierType, out _);
    public bool HasModifier<T>() where T : BaseModifier => HasModifier(typeof(T));

    /// <summary>The first style in effect with a modifier of a type.</summary>
    public bool TryGetStyle(Type? modifierType, [NotNullWhen(true)] out Style? style) => TryGetStyle(modifierType, ofWholeText: false, out style);

    public bool TryGetStyle<T>([NotNullWhen(true)] out Style? style) where T : BaseModifier => TryGetStyle(typeof(T), out style);

    /// <summary>As <see cref="TryGetStyle(Type, out Style)"/>, for styles of the whole text.</summary>
    public bool TryGetWholeTextStyle(Type? modifierType, [NotNullWhen(true)] out Style? style) => TryGetStyle(modifierType, ofWholeText: true, out style);

    public bool TryGetWholeTextStyle<T>([NotNullWhen(true)] out Style? style) where T : BaseModifier => TryGetWholeTextStyle(typeof(T), out style);

    /// <summary>An empty text has no ranges that a modifier could be applied to, but a caret stands in it.</summary>
    internal TValue ValueWhileEmpty<TModifier, TValue>(ParameterDescriptor<TModifier, TValue> parameter, TValue otherwise) where TModifier : BaseModifier =>
        TryGetWholeTextStyle<TModifier>(out var style) && CompositeModifier.FindLeaf(style.Modifier, typeof(TModifier)) is TModifier modifier
            ? parameter.CascadeFrom(modifier, style.Modifier == modifier ? ModifierParameters.Default(style.DefaultParameter) : default)
            : otherwise;

    bool TryGetStyle(Type? modifierType, bool ofWholeText, [NotNullWhen(true)] out Style? style)
    {
        foreach (var candidate in StylesInEffect)
            if ((!ofWholeText || IsWholeText(candidate)) && CompositeModifier.FindLeaf(candidate.Modifier, modifierType) is not null)
            {
                style = candidate;
                return true;
            }
        style = null;
        return false;
    }

    public IEnumerable<Style> GetStylesOfType(Type? modifierType)
    {
        foreach (var style in StylesInEffect)
            if (CompositeModifier.FindLeaf(style.Modifier, modifierType) is not null) yield return style;
    }

    public IEnumerable<Style> GetStylesOfType<T>() where T : BaseModifier => GetStylesOfType(typeof(T));

    /// <param name="signature">See <see cref="BaseModifier.Signature"/>.</param>
    /// <param name="style">The first style in effect with such a modifier.</param>
    public bool TryGetStyleBySignature(string? signature, [NotNullWhen(true)] out Style? style)
    {
        style = null;
        if (string.IsNullOrEmpty(signature)) return false;
        foreach (var candidate in StylesInEffect)
            if (candidate.Modifier?.Signature == signature)
            {
                style = candidate;
                return true;
            }
        return false;
    }

    /// <summary>The markup that gives a part of the text such a modifier, and nothing else.</summary>
    public ParseRule? ResolveWrapRule(BaseModifier? exemplar)
    {
        foreach (var style in StylesInEffect)
            if (style.Source is ParseRule { CanWrap: true } rule && exemplar?.SignatureMatches(style.Modifier) == true) return rule;
        return null;
    }

    /// <summary>As <see cref="ResolveWrapRule"/>, but a link is one whatever else its style brings along. A heading is no markup for bold.</summary>
    internal ParseRule? FindWrapRule(BaseModifier? exemplar)
    {
        if (ResolveWrapRule(exemplar) is { } own) return own;
        if (exemplar is not InteractiveModifierBase) return null;
        foreach (var style in StylesInEffect)
            if (style.Source is ParseRule { CanWrap: true } rule && style.Modifier.MatchesStyle(exemplar)) return rule;
        return null;
    }

    /// <summary>The modifier in effect that does what an exemplar would do, or else the exemplar.</summary>
    /// <param name="exemplar">Null for any.</param>
    /// <param name="rule">The markup that it belongs to, if that matters.</param>
    public BaseModifier? ResolveStyleModifier(BaseModifier? exemplar, ParseRule? rule = null)
    {
        foreach (var style in StylesInEffect)
            if ((rule is null || style.Source == rule)
                && (exemplar is null || exemplar.SignatureMatches(style.Modifier) || CompositeModifier.FindLeaf(style.Modifier, exemplar.GetType()) is not null))
                return style.Modifier;
        return exemplar;
    }

    public string? GetWholeTextParameter(Type? modifierType) => TryGetWholeTextStyle(modifierType, out var style) ? ReadParameter(style) : null;
    public string? GetWholeTextParameter<T>() where T : BaseModifier => GetWholeTextParameter(typeof(T));

    /// <summary>The language that the whole text is in, as a BCP 47 tag; without one it is the program's.</summary>
    public string? Language
    {
        get => GetWholeTextParameter<LanguageModifier>();
        set
        {
            if (string.IsNullOrEmpty(value)) ClearWholeText<LanguageModifier>();
            else SetWholeText<LanguageModifier>(value);
        }
    }

    /// <summary>Gives the whole text a modifier, or the one it has another parameter.</summary>
    /// <param name="modifierType">The type.</param>
    /// <param name="parameter">Its parameter.</param>
    /// <param name="create">Makes the modifier if the text has none.</param>
    public void SetWholeText(Type? modifierType, string? parameter, Func<BaseModifier?>? create)
    {
        if (modifierType is null || create is null) return;
        if (FindOwn(modifierType, IsWholeText) is { } style) WriteParameter(style, parameter);
        else if (create() is { } modifier && modifierType.IsInstanceOfType(modifier)) Styles.Add(Style.WholeText(modifier, parameter));
    }

    public void SetWholeText<T>(string? parameter = null) where T : BaseModifier, new() => SetWholeText(typeof(T), parameter, static () => new T());

    /// <returns>Whether there was one.</returns>
    public bool ClearWholeText(Type? modifierType) => modifierType is not null && FindOwn(modifierType, IsWholeText) is { } style && Styles.Remove(style);
    public bool ClearWholeText<T>() where T : BaseModifier => ClearWholeText(typeof(T));

    /// <returns>Whether the text has the modifier now.</returns>
    public bool ToggleWholeText(Type? modifierType, string? parameter, Func<BaseModifier?>? create)
    {
        if (modifierType is null || ClearWholeText(modifierType)) return false;
        SetWholeText(modifierType, parameter, create);
        return true;
    }

    public bool ToggleWholeText<T>(string? parameter = null) where T : BaseModifier, new() =>
        ToggleWholeText(typeof(T), parameter, static () => new T());

    /// <summary>Makes a markup mean a modifier, beside any markup that means one of its kind already.</summary>
    public Style? EnsureStyleFor(BaseModifier? modifier, ParseRule? rule) => EnsureStyleFor(modifier?.GetType(), rule, () => modifier);
    public Style? EnsureStyleFor<T>(ParseRule? rule) where T : BaseModifier, new() => EnsureStyleFor(typeof(T), rule, static () => new T());

    Style? EnsureStyleFor(Type? modifierType, ParseRule? rule, Func<BaseModifier?> create)
    {
        if (modifierType is null || rule is null) return null;
        if (FindOwn(modifierType, static style => style.Source is ParseRule) is not { } style)
        {
            if (create() is not { } modifier) return null;
            Styles.Add(style = Style.FromSource(rule, modifier));
        }
        else if (style.Source is CompositeParseRule composite)
        {
            if (!composite.Rules.Any(nested => AreEquivalent(nested, rule))) composite.Rules.Add(rule);
        }
        else if ((ParseRule)style.Source! is var previous && !AreEquivalent(previous, rule))
        {
            var both = new CompositeParseRule();
            both.Rules.Add(rule);
            // A rule belongs to one owner at a time.
            style.Source = null;
            both.Rules.Insert(0, previous);
            style.Source = both;
        }
        return style;

        static bool AreEquivalent(ParseRule? a, ParseRule b) =>
            a == b || a?.Identity is { } identity && identity.Equals(b.Identity, StringComparison.OrdinalIgnoreCase);
    }

    Style? FindOwn(Type modifierType, Func<Style, bool> isWanted)
    {
        for (var i = 0; i < styles?.Count; i++)
            if (modifierType.IsInstanceOfType(styles[i].Modifier) && isWanted(styles[i])) return styles[i];
        return null;
    }

    static bool IsWholeText(Style style) => style.Source is null or FixedRangeSource { IsWholeText: true };

    static string? ReadParameter(Style style) => style.Source is FixedRangeSource source ? source.Entries[0].Parameter : style.DefaultParameter;

    static void WriteParameter(Style style, string? parameter)
    {
        if (ReadParameter(style) == parameter) return;
        if (style.Source is FixedRangeSource source) source.Entries.Replace(0, source.Entries[0] with { Parameter = parameter });
        else style.DefaultParameter = parameter;
    }

    /// <summary>The styles that apply, without those that are switched off.</summary>
    struct LiveStyles(GlyphoraBase text)
    {
        readonly IReadOnlyList<Style> all = text.RuntimeStyles.Styles;
        int index = -1;

        public readonly Style Current => all[index];
        public readonly LiveStyles GetEnumerator() => this;

        public bool MoveNext()
        {
            while (++index < all.Count)
                if (all[index].Enabled) return true;
            return false;
        }
    }
}
