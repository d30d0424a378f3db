namespace Halvane;

/// <summary>
/// How wide the lines of a piece of text are: the first one, which goes on from the text before, the last one, which is still open at
/// the end, and the widest.
/// </summary>
public record struct LineWidthSummary
{
    public double first;

    /// <summary>0 when the piece ends with a line.</summary>
    public double last;

    public double max;
    public bool hasBreak;

    public static LineWidthSummary Segment(double width, bool endsLine) =>
        new() { first = width, last = endsLine ? 0 : width, max = width, hasBreak = endsLine };

    public static LineWidthSummary Join(in LineWidthSummary left, in LineWidthSummary right) => new()
    {
        first = left.hasBreak ? left.first : left.first + right.first,
        last = right.hasBreak ? right.last : left.last + right.last,
        max = Math.Max(Math.Max(left.max, right.max), left.last + right.first),
        hasBreak = left.hasBreak || right.hasBreak,
    };
}
