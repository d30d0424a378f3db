/*
 * Gives callers one object to ask about a code point and passes each question unchanged to the
 * UnicodeTables built from the bytes given to the constructor. Those bytes are parsed during
 * construction, so data with a wrong signature throws InvalidDataException there and not at the
 * first lookup.
 */
namespace Halvane;

/// <summary>Answers what a character is. There is one for the whole program: <see cref="UnicodeData.Provider"/>.</summary>
public sealed class UnicodeDataProvider(byte[] data)
{
    /// <summary>
    /// Also the way to properties without a forwarding method here, such as word break, joining
    /// group, East Asian width and paired brackets.
    /// </summary>
    public UnicodeTables Tables { get; } = new(data);

    public BidiClass GetBidiClass(int codePoint) => Tables.GetBidiClass(codePoint);
    public JoiningType GetJoiningType(int codePoint) => Tables.GetJoiningType(codePoint);
    public UnicodeScript GetScript(int codePoint) => Tables.GetScript(codePoint);
    public LineBreakClass GetLineBreakClass(int codePoint) => Tables.GetLineBreakClass(codePoint);
    public GeneralCategory GetGeneralCategory(int codePoint) => Tables.GetGeneralCategory(codePoint);
    public GraphemeClusterBreak GetGraphemeClusterBreak(int codePoint) => Tables.GetGraphemeClusterBreak(codePoint);
    public IndicConjunctBreak GetIndicConjunctBreak(int codePoint) => Tables.GetIndicConjunctBreak(codePoint);
    public bool IsExtendedPictographic(int codePoint) => Tables.IsExtendedPictographic(codePoint);
    public bool IsEmojiPresentation(int codePoint) => Tables.IsEmojiPresentation(codePoint);
    public bool IsEmojiModifierBase(int codePoint) => Tables.IsEmojiModifierBase(codePoint);
    public bool IsDefaultIgnorable(int codePoint) => Tables.IsDefaultIgnorable(codePoint);
    /// <summary>
    /// Allocates a new array on each call, so a caller can change the result without touching the
    /// tables.
    /// </summary>
    public UnicodeScript[] GetScriptExtensions(int codePoint) => Tables.GetScriptExtensions(codePoint);
    public int GetSimpleUppercase(int codePoint) => Tables.GetSimpleUppercase(codePoint);
    public int GetSimpleLowercase(int codePoint) => Tables.GetSimpleLowercase(codePoint);
    public int GetSimpleTitlecase(int codePoint) => Tables.GetSimpleTitlecase(codePoint);
}
