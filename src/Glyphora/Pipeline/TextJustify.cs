namespace Halvane;

/// <summary>What is widened to fill a justified line. Automatic: the spaces, or all characters where there are none.</summary>
public enum TextJustify : byte
{
    Auto, InterWord, InterCharacter, None,
}
