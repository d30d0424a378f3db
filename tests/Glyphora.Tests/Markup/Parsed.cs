/*
 * Runs a set of rules over one source in the constructor and keeps the outcome for the tests to
 * read. MarkupRules walks the source and hands ranges to the Visitor, which records them in Found
 * and collects their edits; Clean is set from these once the walk is over. Ranges hold source
 * positions, so Content maps both ends through Clean before cutting the text.
 */
namespace Halvane.Tests.Markup;

/// <summary>A text after its rules: what is shown, and the ranges as "content" or "content=parameter", in the order of the rules' reports.</summary>
sealed class Parsed
{
    /// <summary>
    /// Passed by reference as a struct, but it holds references, so its additions reach the
    /// constructor's list and Found.
    /// </summary>
    readonly struct Visitor(Parsed parsed, List<MarkupEdit> edits) : IMarkupVisitor
    {
        public void Visit(ParseRule rule, PooledList<ParsedRange> ranges, bool isUnfinished)
        {
            foreach (ref readonly var range in ranges.buffer.Span)
            {
                MarkupEdit.Add(range, edits);
                // A range that names its own source rule is listed under that one rather than
                // under the rule that reported it.
                parsed.Found.Add((range.sourceRule ?? rule, range));
            }
        }
    }

    public List<(ParseRule Rule, ParsedRange Range)> Found { get; } = [];
    public CleanText Clean { get; } = new();
    public string Text => Clean.Span.ToString();
    public MarkupRules Rules { get; } = new();

    public Parsed(string source, params ParseRule[] rules)
    {
        var edits = new List<MarkupEdit>();
        var visitor = new Visitor(this, edits);
        Rules.Prepare(rules);
        Rules.Walk(source, ref visitor);
        Clean.Set(source, edits);
    }

    /// <summary>Line and paragraph breaks are shown as / and ¶.</summary>
    public string Ranges => string.Join("; ", Found.Where(found => !found.Range.IsSelfClosing || found.Range.start < found.Range.end)
        .Select(found => Describe(found.Range)));

    public string Content(in ParsedRange range) => Readable(Text[Clean.SourceCharToCleanChar(range.start)..Clean.SourceCharToCleanChar(range.end)]);

    string Describe(ParsedRange range) => Content(range) + (range.Parameters.ResolvedValue is { } value ? "=" + value : "");

    public static string Readable(string text) => text.Replace('\u2028', '/').Replace('\u2029', '¶');
}
