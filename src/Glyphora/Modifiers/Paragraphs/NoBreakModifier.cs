/*
 * Each range is held together once the text is shaped, while a line may still end at either side
 * of it.
 */
namespace Halvane;

/// <summary>Keeps text together like one word.</summary>
public class NoBreakModifier : RangeCollectingModifier
{
    private protected override void ApplyRange(GlyphoraBuffers buffers, TextRange range)
    {
        buffers.KeepTogether(range);
        // An edge that already has a kind of break keeps it.
        foreach (var edge in (ReadOnlySpan<int>)[range.start, range.End])
            if (buffers.breakOpportunities[edge] == LineBreakType.None) buffers.breakOpportunities[edge] = LineBreakType.Optional;
    }
}
