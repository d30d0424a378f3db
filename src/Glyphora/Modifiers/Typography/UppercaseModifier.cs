namespace Halvane;

/// <summary>Shows text in capitals.</summary>
public class UppercaseModifier : LetterCaseModifier
{
    private protected override byte Case => Upper;
}
