using System.Runtime.CompilerServices;

namespace Halvane;

/// <summary>What a rule found: content, the markup around it and what a modifier needs to know. Ends are exclusive; -1 is nowhere.</summary>
public struct ParsedRange
{
    public int start;
    public int end;
    public int openStart;
    public int openEnd;

    /// <summary>
    /// An empty closing markup at a real place means that the text ended before the markup did. Only what has a line for itself, as a heading, ends with that.
    /// </summary>
    public int closeStart;
    public int closeEnd;

    public string? parameter;
    public string? label;
    internal string? defaultParameter;
    internal ModifierParameterMode parameterMode;

    /// <summary>Takes the place of self-closing markup in the text.</summary>
    public string? insertString;

    /// <summary>What takes the place of the markup is only there to part a block from the lines around it.</summary>
    internal BlockEdge edge;

    /// <summary>The rule that found this, where another one reports it.</summary>
    public ParseRule? sourceRule;

    /// <summary>By this the range is known again in the next text; without it, by its place.</summary>
    public string? matchKey;
    public RangeChannel? channel;

    /// <summary>Handed to the modifier with the range.</summary>
    public object? payload;

    /// <summary>Content between an opening and a closing markup.</summary>
    public ParsedRange(int openStart, int openEnd, int closeStart, int closeEnd, string? parameter = null)
    {
        (start, end) = (openEnd, closeStart);
        (this.openStart, this.openEnd, this.closeStart, this.closeEnd) = (openStart, openEnd, closeStart, closeEnd);
        this.parameter = parameter;
    }

    /// <summary>Content without markup.</summary>
    public ParsedRange(int start, int end, string? parameter = null)
    {
        (this.start, this.end) = (start, end);
        openStart = openEnd = closeStart = closeEnd = -1;
        this.parameter = parameter;
    }

    /// <summary>Markup that a text takes the place of.</summary>
    public static ParsedRange SelfClosing(int openStart, int openEnd, string insertString, string? parameter = null, string? label = null) =>
        new(openStart, openEnd, openEnd, openEnd, parameter) { start = openStart, end = openStart, insertString = insertString, label = label };

    public readonly bool HasMarkup => openStart >= 0;
    public readonly bool IsSelfClosing => insertString is not null;
    public readonly bool IsRemovableMarkup => HasMarkup && !IsSelfClosing;

    public readonly ModifierParameters Parameters
    {
        get
        {
            var parameters = parameterMode == ModifierParameterMode.OpaquePrimary
                ? ModifierParameters.OpaquePrimary(parameter, defaultParameter)
                : ModifierParameters.Positional(parameter, defaultParameter);
            return label is null ? parameters : parameters.WithLabel(label);
        }
    }

    /// <summary>The same, where they say more than their text does by itself: defaults, a label, or a value that counts as a whole.</summary>
    internal readonly StrongBox<ModifierParameters>? FullParameters =>
        parameterMode is ModifierParameterMode.Positional && defaultParameter is null && label is null ? null : new(Parameters);

    public void SetDefaultParameter(string? value) => defaultParameter = value;

    /// <summary>The parameter is one value, whatever separators it holds; these follow it.</summary>
    public void SetOpaquePrimary(string? value) => (defaultParameter, parameterMode) = (value, ModifierParameterMode.OpaquePrimary);
}
