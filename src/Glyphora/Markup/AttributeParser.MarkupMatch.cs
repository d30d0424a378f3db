/*
 * Holds one find of a markup walk that leaves the parser's spans as they are.
 */
namespace Halvane;

partial class AttributeParser
{
    /// <summary>Markup as it stands in the source text.</summary>
    public readonly struct MarkupMatch(BaseModifier? modifier, ParseRule rule, in ParsedRange range)
    {
        public readonly BaseModifier? modifier = modifier;
        public readonly ParseRule rule = rule;
        public readonly ParsedRange range = range;

        /// <summary>
        /// The range's own sourceRule decides if there is one, otherwise the reporting rule.
        /// </summary>
        public bool IsComplete => (range.sourceRule ?? rule).IsCompleteMatch(range);
    }
}
