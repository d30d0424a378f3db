namespace Halvane;

/// <summary>A styled part of a text that is copied or pasted, in UTF-16 units.</summary>
public readonly struct ClipboardSpan
{
    public ClipboardSpan(
        int offset, int length, BaseModifier modifier, ParseRule rule, string? parameter = null, bool isAtomic = false, string? sourceToken = null)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(offset);
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(length);
        ArgumentNullException.ThrowIfNull(modifier);
        ArgumentNullException.ThrowIfNull(rule);
        (Offset, Length, Modifier, Rule, Parameter, IsAtomic) = (offset, length, modifier, rule, parameter, isAtomic);
        SourceToken = sourceToken ?? rule.SourceToken;
    }

    public int Offset { get; }
    public int Length { get; }
    public BaseModifier Modifier { get; }
    public ParseRule Rule { get; }

    /// <summary>Names the markup: for a tag, its name.</summary>
    public string? SourceToken { get; }

    public string? Parameter { get; }

    /// <summary>The name that links find it by.</summary>
    public string? Label { get; init; }

    /// <summary>It was a part of a longer one: beside the rest, it goes on with that.</summary>
    internal bool IsPart { get; init; }

    /// <summary>It is an object in the text, not text with a style.</summary>
    public bool IsAtomic { get; }

    public int End => Offset + Length;
    public string Signature => Modifier.Signature;

    /// <summary>The same in another place.</summary>
    internal ClipboardSpan At(int start, int end) => new(start, end - start, Modifier, Rule, Parameter, IsAtomic, SourceToken) { Label = Label, IsPart = IsPart };
}
