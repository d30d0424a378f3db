namespace Halvane;

/// <summary>How a character takes part in the ordering of mixed-direction text. Stored in the property data: the order stays.</summary>
public enum BidiClass : byte
{
    LeftToRight, RightToLeft, ArabicLetter, EuropeanNumber, EuropeanSeparator, EuropeanTerminator, ArabicNumber, CommonSeparator,
    NonspacingMark, BoundaryNeutral, ParagraphSeparator, SegmentSeparator, WhiteSpace, OtherNeutral, LeftToRightEmbedding,
    LeftToRightOverride, RightToLeftEmbedding, RightToLeftOverride, PopDirectionalFormat, LeftToRightIsolate, RightToLeftIsolate,
    FirstStrongIsolate, PopDirectionalIsolate,
}
