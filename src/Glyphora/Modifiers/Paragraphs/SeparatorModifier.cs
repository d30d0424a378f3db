namespace Halvane;

/// <summary>Its ranges part the items of a row. Lines end between items, and a separator at the end of a line is left out.</summary>
public class SeparatorModifier : RangeCollectingModifier
{
    protected override bool AllowEmptyRange => true;

    private protected override void ApplyRange(GlyphoraBuffers buffers, TextRange range) => buffers.segmentBreaks.Add(range);
}
