using System.Globalization;

namespace Halvane;

/// <summary>The digits 0 to 9, perhaps behind a minus and around a separator.</summary>
public abstract partial class NumberFilter : InputFilterBase
{
    [StateProperty(nameof(NotifyChanged))] bool allowNegative;

    /// <summary>The text may hold one of these, once.</summary>
    private protected abstract string Separators { get; }

    public override bool Allows(in EditProposal proposal)
    {
        if (proposal.Inserted.IsEmpty) return true;
        // Nothing goes before a minus.
        if (proposal.Document.GetCodepointAt(proposal.ReplacedRange.End) == '-') return false;
        var (separators, hasSeparator) = (Separators, false);
        foreach (var separator in separators) hasSeparator |= DocumentContains(proposal, separator);
        for (var i = 0; i < proposal.Inserted.Length; i++)
        {
            var c = proposal.Inserted[i];
            if (separators.Contains(c) && !hasSeparator) hasSeparator = true;
            else if (!char.IsAsciiDigit(c) && !(c == '-' && allowNegative && AcceptsLeadingSign(proposal, i, c))) return false;
        }
        return true;
    }
}

[TypeGroup("Filtering"), TypeDescription("A whole number")]
public sealed class IntegerFilter : NumberFilter
{
    public override KeyboardType PreferredKeyboardType => AllowNegative ? KeyboardType.NumbersAndPunctuation : KeyboardType.NumberPad;

    private protected override string Separators => "";
}

/// <summary>
/// A number with one point or comma. Thousands can't be parted: when somebody types 1,250.00, the point is refused, and 1,25000 stands there. So let a validator
/// say how many digits may follow, as two for an amount of money.
/// </summary>
[TypeGroup("Filtering"), TypeDescription("A number with a point or a comma")]
public sealed class DecimalFilter : NumberFilter
{
    public override KeyboardType PreferredKeyboardType => AllowNegative ? KeyboardType.NumbersAndPunctuation : KeyboardType.DecimalPad;

    private protected override string Separators => NumberFormatInfo.CurrentInfo.NumberDecimalSeparator is [not ('.' or ',') and var own, ..] ? ".," + own : ".,";
}
