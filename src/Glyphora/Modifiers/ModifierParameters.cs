namespace Halvane;

/// <summary>The parameter text of one range: what was written for it, the defaults behind that, and a label. Views strings, copies none.</summary>
public readonly partial struct ModifierParameters
{
    readonly ParameterSlice explicitValue;
    readonly ParameterSlice defaultValue;

    public ModifierParameters(string? explicitValue, string? defaultValue, ModifierParameterMode mode)
        : this(new(explicitValue, mode == ModifierParameterMode.OpaquePrimary), new(defaultValue, opaque: false), null) { }

    ModifierParameters(ParameterSlice explicitValue, ParameterSlice defaultValue, string? label)
    {
        this.explicitValue = explicitValue;
        this.defaultValue = defaultValue;
        Label = label;
    }

    public static ModifierParameters Explicit(string? value) => new(value, null, ModifierParameterMode.Positional);
    public static ModifierParameters Default(string? value) => new(null, value, ModifierParameterMode.Positional);
    public static ModifierParameters Positional(string? explicitValue, string? defaultValue) =>
        new(explicitValue, defaultValue, ModifierParameterMode.Positional);
    public static ModifierParameters OpaquePrimary(string? value, string? defaultValue) => new(value, defaultValue, ModifierParameterMode.OpaquePrimary);

    /// <summary>Names the range, as in &lt;wave #hero&gt;.</summary>
    public string? Label { get; }

    public bool HasExplicitTokens => !explicitValue.IsEmpty;
    public bool HasOpaquePrimary => explicitValue.IsOpaque;
    public string? PrimaryValue => explicitValue.IsOpaque ? explicitValue.Materialize() : null;

    /// <summary>The written text laid over the defaults.</summary>
    public string? ResolvedValue
    {
        get
        {
            if (defaultValue.IsEmpty) return explicitValue.Materialize();
            if (explicitValue.IsEmpty) return defaultValue.Materialize();
            return explicitValue.IsOpaque
                ? ParameterLayerResolver.ApplyOpaqueFirst(explicitValue.Span, defaultValue.Span)
                : ParameterLayerResolver.Apply(explicitValue.Span, defaultValue.Span);
        }
    }

    public ModifierParameters WithLabel(string? value) => new(explicitValue, defaultValue, value);

    /// <summary>
    /// For a value that is free text, with a number behind it: a comma before a space, or before anything else than the number, is one of the text, as in
    /// «Cast in Bergen, 1902». So is one between two numbers of an address.
    /// </summary>
    internal ModifierParameters WithCommasInText(bool isAddress = false)
    {
        if (explicitValue.IsOpaque) return this;
        var text = explicitValue.Span;
        ParameterTokenizer.Next(text[ParameterTokenizer.Next(text, ',', out var first)..], ',', out var next);
        var number = ParameterTokenizer.Decode(next, out _, out var isSet);
        var isOfText = next is [' ', ..] || isAddress && first is [.., >= '0' and <= '9'];
        return !isSet || !isOfText && ParameterReader.ParseInt(number, out _)
            ? this
            : new(new(ParameterTokenizer.Encode(ParameterTokenizer.Decode(text, out _, out _).ToString(), preserveEmpty: false), opaque: false), defaultValue, Label);
    }

    public ParameterReader GetReader() => new(explicitValue.IsOpaque ? default : explicitValue.Span, defaultValue.Span);

    /// <summary>One group of the parameters, for one part of a composite.</summary>
    /// <param name="index">The group.</param>
    /// <param name="unwrapGroup">Takes the parentheses off, for a part that has parts itself.</param>
    public ModifierParameters Child(int index, bool unwrapGroup)
    {
        if (index < 0) return default;
        return new(explicitValue.IsOpaque ? default : ChildSlice(explicitValue, index, unwrapGroup), ChildSlice(defaultValue, index, unwrapGroup), Label);
    }

    static ParameterSlice ChildSlice(ParameterSlice slice, int index, bool unwrapGroup)
    {
        var child = slice.Segment(index);
        return unwrapGroup ? child.Unwrap() : child;
    }
}
