namespace Halvane;

/// <summary>Says how a part of a document looks that comes without markup.</summary>
/// <param name="start">The first code point of the document.</param>
/// <param name="end">The code point behind the last one.</param>
/// <param name="spans">Gets what applies. Its places count in UTF-16 from the part's start.</param>
/// <param name="protectedRanges">Gets the places where no rule may find anything.</param>
delegate void RenderAttributeCollector(int start, int end, List<AttributeSpan> spans, List<(int Start, int End)> protectedRanges);
