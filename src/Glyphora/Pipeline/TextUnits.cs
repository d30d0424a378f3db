/*
 * Combines text units into a set of bits.
 */
namespace Halvane;

[Flags]
public enum TextUnits : byte
{
    None = 0,
    Cluster = 1,
    Word = 2,
    Line = 4,
    Paragraph = 8,
    Grouping = Word | Line | Paragraph,
    All = Cluster | Grouping,
}

public static class TextUnitsExtensions
{
    /// <summary>
    /// Shifts by the unit's value: Line is 2, so 1 &lt;&lt; 2 gives 4. Both enums must keep the
    /// same order.
    /// </summary>
    public static TextUnits Flag(this TextUnit unit) => (TextUnits)(1 << (int)unit);
    public static bool Has(this TextUnits units, TextUnit unit) => (units & unit.Flag()) != 0;
}
