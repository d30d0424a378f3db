namespace Halvane;

/// <summary>Shows text in small letters.</summary>
public class LowercaseModifier : LetterCaseModifier
{
    private protected override byte Case => Lower;
}
