namespace Halvane;

/// <summary>Letters of any script, and the digits 0 to 9.</summary>
[TypeGroup("Filtering"), TypeDescription("Letters and digits only")]
public sealed class AlphanumericFilter : InputFilterBase
{
    public override bool Allows(in EditProposal proposal) => AllCodepoints(proposal.Inserted, IsAlphanumeric);

    internal static bool IsAlphanumeric(int codepoint) => codepoint is >= '0' and <= '9' || IsOfLetter(codepoint);

    /// <summary>Many scripts write vowels and accents as signs of their own, and some need a joiner between two letters.</summary>
    internal static bool IsOfLetter(int codepoint) => UnicodeData.IsLetter(codepoint)
        || UnicodeData.GetGeneralCategory(codepoint) is GeneralCategory.Mn or GeneralCategory.Mc
        || codepoint is UnicodeData.ZeroWidthJoiner or UnicodeData.ZeroWidthNonJoiner;
}

/// <summary>Letters of any script, spaces, hyphens and apostrophes. A full stop is none of them: "John F. Kennedy" needs a filter of your own.</summary>
[TypeGroup("Filtering"), TypeDescription("Letters, spaces, hyphens and apostrophes")]
public sealed class NameFilter : InputFilterBase
{
    public override bool Allows(in EditProposal proposal) =>
        AllCodepoints(proposal.Inserted, static c => c is ' ' or '\'' or '-' or UnicodeData.RightSingleQuotationMark || AlphanumericFilter.IsOfLetter(c));
}

/// <summary>What can be part of an address. Whether it is a whole one is for a validator to say.</summary>
[TypeGroup("Filtering"), TypeDescription("The characters of an e-mail address")]
public sealed class EmailFilter : InputFilterBase
{
    public override KeyboardType PreferredKeyboardType => KeyboardType.EmailAddress;

    public override bool Allows(in EditProposal proposal)
    {
        var hasAtSign = DocumentContains(proposal, '@');
        var previous = proposal.ReplacedRange.start > 0 ? proposal.Document.GetCodepointAt(proposal.ReplacedRange.start - 1) : -1;
        foreach (var c in proposal.Inserted)
        {
            var isAllowed = c switch
            {
                '.' => previous is not (-1 or '@'),
                '@' => previous != -1 && !hasAtSign,
                _ => char.IsAsciiLetterOrDigit(c) || c is '%' or '+' or '-' or '_',
            };
            if (!isAllowed) return false;
            (previous, hasAtSign) = (c, hasAtSign || c == '@');
        }
        return true;
    }
}
