/*
 * Writes the case that a subclass names over its ranges, and lets the channel exchange the
 * codepoints in the buffer once the text is spelled, so later stages work with the exchanged
 * letters.
 */
namespace Halvane;

/// <summary>Shows text in other letters, one for each. The text itself stays as it is, and of nested ranges the inner one decides.</summary>
public abstract class LetterCaseModifier : PooledAttributeModifier<byte>
{
    private protected const byte Upper = 1, Lower = 2;

    private protected abstract byte Case { get; }

    protected sealed override string AttributeKey => AttributeKeys.LetterCase;
    private protected sealed override AttributeChannel CreateChannel() => new Channel();

    protected override void OnApply(in RangeApplyContext context) => attribute!.FillRange(context.Segment.Range, Case);

    sealed class Channel : AttributeChannel<byte>
    {
        protected override void ListenToStages(TextProcessor processor, GlyphoraMeshGenerator generator) =>
            Listen(processor.Spelled, OnSpelled, ModifierTurn.SpellCase);

        /// <summary>
        /// Simple mappings give one codepoint for one, so indices into the other per-character data
        /// stay valid. A letter without such a mapping, like ß in upper case, stays itself, and so
        /// does a character whose value is 0.
        /// </summary>
        void OnSpelled()
        {
            var letters = buffers!.codepoints.Span;
            for (var i = 0; i < letters.Length; i++)
                letters[i] = ValueAt(i) switch
                {
                    Upper => UnicodeData.GetSimpleUppercase(letters[i]),
                    Lower => UnicodeData.GetSimpleLowercase(letters[i]),
                    _ => letters[i],
                };
        }
    }
}
