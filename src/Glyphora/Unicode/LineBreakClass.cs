namespace Halvane;

/// <summary>The line-breaking class of a character, by its short standard name. Stored in the property data: the order stays.</summary>
public enum LineBreakClass : byte
{
    Unknown, BK, CR, LF, CM, NL, SG, WJ, ZW, GL, SP, ZWJ, B2, BA, BB, HY, CB, CL, CP, EX, IN, NS, OP, QU, IS, NU, PO, PR, SY, AI, AL,
    CJ, EB, EM, H2, H3, HL, ID, JL, JV, JT, RI, SA, XX, AK, AP, AS, VF, VI, HH,
}
