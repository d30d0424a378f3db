namespace Halvane;

/// <summary>The annotations of a document at one moment, in their order, and its markup if it was just read from that.</summary>
sealed class AttributedDocumentState
{
    public AttributedDocumentState(SourceAnnotation[] annotations, string? source)
    {
        (this.annotations, this.source) = (annotations, source);
        // At an earlier moment, one may have had the range of another that now is longer.
        SourceAnnotation.Sort(annotations);
    }

    public const int BytesPerAnnotation = 80;

    public readonly SourceAnnotation[] annotations;
    public readonly string? source;
}
