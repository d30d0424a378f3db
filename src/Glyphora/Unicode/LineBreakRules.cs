using System.Runtime.CompilerServices;
using static Halvane.LineBreakClass;
using static Halvane.LineBreakType;

namespace Halvane;

/// <summary>
/// The rules for one boundary after the other, from left to right, named after those of UAX #14. A rule that looks far along
/// the text remembers what it found, so that no text costs more than its length.
/// </summary>
ref struct LineBreakRules(ReadOnlySpan<int> text, UnicodeTables tables)
{
    const ulong Marks = 1UL << (int)CM | 1UL << (int)ZWJ;
    const ulong MarksAndSpaces = Marks | 1UL << (int)SP;
    const ulong InsideNumber = Marks | 1UL << (int)IS | 1UL << (int)SY;
    const ulong AfterNumber = InsideNumber | 1UL << (int)CL | 1UL << (int)CP;
    const ulong HardBreaks = 1UL << (int)BK | 1UL << (int)CR | 1UL << (int)LF | 1UL << (int)NL;
    const ulong NumberOrWordStart = HardBreaks | 1UL << (int)NU | 1UL << (int)SP | 1UL << (int)OP;
    const ulong NumberOrBracketEnd = HardBreaks | 1UL << (int)NU | 1UL << (int)CL | 1UL << (int)CP;

    readonly ReadOnlySpan<int> text = text;
    (int Before, int From) spacesBehind;
    (int At, bool Answer) numberBehind;
    (int From, int To) numberAhead;
    (int At, int Count) flagsBehind;

    /// <summary>Most of any text: letters and digits, and the space after them.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static bool IsInsideWord(LineBreakClass a, LineBreakClass b) => a is AL or NU && b is AL or NU or SP;

    /// <summary>Most of the rest: a letter or digit after the space that follows another, or a comma.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static bool StartsNextWord(LineBreakClass beforeA, LineBreakClass a, LineBreakClass b) => a is SP && b is AL or NU && beforeA is AL or NU or IS;

    /// <summary>Whether a boundary depends on what stands any number of words later: one between a currency sign and a bracket does (LB25).</summary>
    public static bool LooksFarAhead(ReadOnlySpan<int> text, UnicodeTables tables)
    {
        var isAfterSign = false;
        foreach (var codePoint in text)
        {
            var type = tables.GetLineBreakClass(codePoint);
            if (isAfterSign && type is OP) return true;
            isAfterSign = type is PO or PR || isAfterSign && type is CM or ZWJ or SA;
        }
        return false;
    }

    /// <summary>Decides the boundary after code point i; a and b are the classes on its two sides.</summary>
    public LineBreakType Decide(int i, LineBreakClass a, LineBreakClass b)
    {
        if (IsInsideWord(a, b)) return None;

        // LB8a, LB9: a mark stays with what it marks, and nothing parts a joined emoji.
        if (a is ZWJ) return None;
        if (IsCombining(i + 1, b) && a is not (BK or CR or LF or NL or ZW or SP)) return None;

        // LB10: a mark with nothing to stand on is a letter.
        var at = BaseOf(i);
        var baseClass = Class(at);
        var isLooseMark = IsCombining(at, baseClass) || at != i && baseClass is BK or CR or LF or NL or ZW or SP;
        var left = isLooseMark ? AL : ResolveClass(baseClass);
        var right = ResolveClass(b);

        // LB4 to LB8: hard breaks and spaces.
        if (left is BK or LF or NL) return Mandatory;
        if (left is CR) return right is LF ? None : Mandatory;
        if (right is BK or CR or LF or NL or ZW or SP) return None;
        if (left is ZW || left is SP && ClassBeforeSpaces(at) is ZW) return Optional;

        // LB11 to LB14: word joiners, glue, closing and opening punctuation.
        if (right is WJ || left is WJ or GL) return None;
        if (right is GL && left is not (SP or BA or HY or HH)) return None;
        if (right is CL or CP or EX or SY || left is OP) return None;
        if (left is SP && ClassAt(IndexBeforeSpaces(at)) is OP) return None;

        // LB15c to LB17: decimal points, and what stays together across spaces.
        if (right is IS) return left is SP && ClassFrom(i + 2) is NU ? Optional : None;
        if (right is B2 && ClassAcrossSpaces(left, at) is B2) return None;
        if (right is NS && ClassAcrossSpaces(left, at) is CL or CP) return None;

        // LB15a, LB15b, LB18.
        if (left is SP) return IsQuotedAcrossSpaces(i) ? None : Optional;

        // LB19 to LB20: quotation marks and embedded objects.
        if (right is QU && !CanBreakBeforeQU(i, at)) return None;
        if (left is CB) return Optional;
        if (left is QU && !CanBreakAfterQU(i, at)) return None;
        if (right is CB) return Optional;

        // LB20a to LB22: hyphens, and what never starts a line.
        if (left is HY or HH && right is AL or HL && IsWordInitialHyphen(at)) return None;
        if (right is BA or HY or HH or NS or IN || left is BB) return None;
        if (left is SY && right is HL) return None;
        if (left is HY or HH && right is not HL && ClassAt(IndexBefore(at)) is HL) return None;

        // LB23 to LB30b: what holds words, numbers, syllables and emoji together.
        return IsWord(left, right)
            || IsNumber(i, at, left, right)
            || IsKoreanSyllable(left, right)
            || IsAksara(i, at, a, left, baseClass, right)
            || left is AL or HL or NU && right is OP && tables.GetEastAsianWidth(text[i + 1]) is not (EastAsianWidth.W or EastAsianWidth.F)
            || left is CP && right is AL or HL or NU
            || baseClass is RI && right is RI && CountFlagLetters(at) % 2 == 1
            || right is EM && (left is EB || IsReservedPictograph(text[at]))
            ? None : Optional;
    }

    /// <summary>LB1: classes without a rule of their own behave as letters, small kana as non-starters.</summary>
    static LineBreakClass ResolveClass(LineBreakClass type) => type switch
    {
        CM or SG or ZWJ or AI or SA or XX => AL,
        CJ => NS,
        _ => type,
    };

    static bool In(LineBreakClass type, ulong classes) => (classes >> (int)type & 1) != 0;

    readonly LineBreakClass Class(int index) => tables.GetLineBreakClass(text[index]);

    readonly LineBreakClass ClassAt(int index) => (uint)index < (uint)text.Length ? Class(index) : Unknown;

    readonly bool IsCombining(int index, LineBreakClass type) =>
        type is CM or ZWJ || type is SA && tables.GetGeneralCategory(text[index]) is GeneralCategory.Mn or GeneralCategory.Mc;

    /// <summary>The character that the marks up to an index stand on.</summary>
    readonly int BaseOf(int index)
    {
        while (index > 0 && IsCombining(index, Class(index))) index--;
        return index;
    }

    /// <summary>The last place before an index that holds none of the classes; -1 when there is none.</summary>
    readonly int IndexBefore(int index, ulong passed = Marks)
    {
        do index--;
        while (index >= 0 && In(Class(index), passed));
        return index;
    }

    int IndexBeforeSpaces(int index)
    {
        var found = index - 1;
        while (found >= 0 && In(Class(found), MarksAndSpaces))
            found = found > spacesBehind.Before && found < spacesBehind.From ? spacesBehind.Before : found - 1;
        spacesBehind = (found, index);
        return found;
    }

    readonly int IndexFrom(int index)
    {
        while (index < text.Length && In(Class(index), Marks)) index++;
        return index;
    }

    /// <summary>The class of the next character that is no mark; XX at the end of the text.</summary>
    readonly LineBreakClass ClassFrom(int index) => IndexFrom(index) is var found && found < text.Length ? ResolveClass(Class(found)) : XX;

    readonly LineBreakClass ClassBeforeSpaces(int index) => ClassAt(IndexBefore(index, 1UL << (int)SP));

    /// <summary>LB16, LB17: the class before any spaces; one letter right before the boundary is passed over too.</summary>
    LineBreakClass ClassAcrossSpaces(LineBreakClass left, int at) => left is SP or AL ? ClassAt(IndexBeforeSpaces(at)) : left;

    /// <summary>An opening quotation mark or bracket keeps what follows its spaces, a closing mark what goes before them.</summary>
    bool IsQuotedAcrossSpaces(int i)
    {
        if (IsQuote(i + 1, GeneralCategory.Pf)
            && ClassFrom(i + 2) is BK or CR or LF or NL or WJ or ZW or GL or SP or CL or CP or EX or QU or IS or SY or XX) return true;

        var opening = IndexBeforeSpaces(i);
        if (opening < 0 || Class(opening) is not OP && !IsQuote(opening, GeneralCategory.Pi)) return false;
        return opening == 0 || ClassAt(IndexBefore(opening)) is BK or CR or LF or NL or GL or SP or OP or QU or ZW or CB;
    }

    readonly bool IsQuote(int index, GeneralCategory side) => Class(index) is QU && tables.GetGeneralCategory(text[index]) == side;

    readonly bool IsEastAsian(int index) =>
        (uint)index < (uint)text.Length && tables.GetEastAsianWidth(text[index]) is EastAsianWidth.H or EastAsianWidth.W or EastAsianWidth.F;

    /// <summary>LB19a: between East Asian characters a line may end before an opening quotation mark...</summary>
    readonly bool CanBreakBeforeQU(int i, int at) => IsQuote(i + 1, GeneralCategory.Pi) && IsEastAsian(at) && IsEastAsian(IndexFrom(i + 2));

    /// <summary>...and after a closing one.</summary>
    readonly bool CanBreakAfterQU(int i, int at) => IsQuote(at, GeneralCategory.Pf) && IsEastAsian(i + 1) && IsEastAsian(IndexBefore(at));

    readonly bool IsWordInitialHyphen(int at) => at == 0 || Class(at - 1) is BK or CR or LF or NL or ZW or SP or CB or GL;

    /// <summary>LB23, LB23a, LB24, LB28, LB29.</summary>
    static bool IsWord(LineBreakClass left, LineBreakClass right) => left switch
    {
        AL or HL => right is AL or HL or NU or PR or PO,
        NU or PO or IS => right is AL or HL,
        PR => right is AL or HL or ID or EB or EM,
        ID or EB or EM => right is PO,
        _ => false,
    };

    /// <summary>LB25: digits with their separators, signs, units and brackets.</summary>
    bool IsNumber(int i, int at, LineBreakClass left, LineBreakClass right) => right switch
    {
        NU => left is NU or PO or PR or HY or IS || left is SY && ClassAt(IndexBefore(at, InsideNumber)) is NU,
        IS or SY => left is NU,
        PO or PR => ClassAt(IndexBefore(at + 1, AfterNumber)) is NU || left is CL or CP && IsNumberBehind(at),
        OP => left is PO or PR && IsNumberAhead(i + 2),
        _ => false,
    };

    /// <summary>A digit stands before, with no space or opening bracket in between.</summary>
    bool IsNumberBehind(int at)
    {
        var index = at - 1;
        while (index >= numberBehind.At && !In(Class(index), NumberOrWordStart)) index--;
        numberBehind = (at, index < numberBehind.At ? numberBehind.Answer : Class(index) is NU);
        return numberBehind.Answer;
    }

    /// <summary>The bracket that opens before an index holds a digit.</summary>
    bool IsNumberAhead(int index)
    {
        if (index < numberAhead.From || index > numberAhead.To)
        {
            numberAhead = (index, index);
            while (numberAhead.To < text.Length && !In(Class(numberAhead.To), NumberOrBracketEnd)) numberAhead.To++;
        }
        return ClassAt(numberAhead.To) is NU;
    }

    /// <summary>LB26, LB27.</summary>
    static bool IsKoreanSyllable(LineBreakClass left, LineBreakClass right) => left switch
    {
        JL => right is JL or JV or H2 or H3 or PO,
        JV or H2 => right is JV or JT or PO,
        JT or H3 => right is JT or PO,
        PR => right is JL or JV or JT or H2 or H3,
        _ => false,
    };

    /// <summary>LB28a: the written syllables of Brahmic scripts.</summary>
    readonly bool IsAksara(int i, int at, LineBreakClass a, LineBreakClass left, LineBreakClass baseClass, LineBreakClass right)
    {
        if (left is AP && (right is AK or AS || IsDottedCircle(i + 1))) return true;
        if (right is VF or VI && (left is AK or AS || IsDottedCircle(at))) return true;
        if (left is VI && right is AK or AS && ClassAt(IndexBefore(at)) is AK or AS or VI) return true;
        if (a is VI && IndexBefore(i) is var before && (ClassAt(before) is AK or AS || IsDottedCircle(before))) return true;

        // A vowel sign belongs to the next syllable when that one ends in a virama.
        return a is CM && baseClass is AK or AS && right is AK or AS
            && IsBrahmicForLB28a(tables.GetScript(text[i])) && ClassFrom(i + 2) is VF or VI
            && !(at > 0 && In(Class(at - 1), Marks) && ClassAt(IndexBefore(at)) is VF or VI);
    }

    readonly bool IsDottedCircle(int index) => (uint)index < (uint)text.Length && text[index] == UnicodeData.DottedCircle;

    static bool IsBrahmicForLB28a(UnicodeScript script) => script is UnicodeScript.Tibetan or UnicodeScript.TaiLe or UnicodeScript.Buginese
        or UnicodeScript.NewTaiLue or UnicodeScript.Balinese or UnicodeScript.Sundanese or UnicodeScript.KayahLi or UnicodeScript.Javanese
        or UnicodeScript.Batak or UnicodeScript.Mandaic or UnicodeScript.Takri or UnicodeScript.Modi or UnicodeScript.Makasar
        or UnicodeScript.Nandinagari;

    /// <summary>LB30a: two flag letters make a flag. Counts those that end at an index.</summary>
    int CountFlagLetters(int at)
    {
        var count = 1;
        var index = IndexBefore(at);
        while (ClassAt(index) is RI && index != flagsBehind.At)
        {
            count++;
            index = IndexBefore(index);
        }
        if (ClassAt(index) is RI) count += Math.Max(flagsBehind.Count, 1);
        flagsBehind = (at, count);
        return count;
    }

    /// <summary>LB30b: a code point kept free for an emoji to come takes skin tones already.</summary>
    readonly bool IsReservedPictograph(int codePoint) =>
        tables.IsExtendedPictographic(codePoint) && tables.GetGeneralCategory(codePoint) is GeneralCategory.Cn;
}
