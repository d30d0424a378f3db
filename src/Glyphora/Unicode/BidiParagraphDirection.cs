namespace Halvane;

/// <summary>The direction that paragraphs are given; <see cref="Auto"/> takes that of their first strong character.</summary>
public enum BidiParagraphDirection
{
    LeftToRight, RightToLeft, Auto,
}
