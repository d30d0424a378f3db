namespace Halvane;

/// <summary>The annotations of a document at one moment, and its markup if it was just read from that.</summary>
sealed class AttributedDocumentState(SourceAnnotation[] annotations, string? source)
{
    public const int BytesPerAnnotation = 80;

    public readonly SourceAnnotation[] annotations = annotations;
    public readonly string? source = source;
}
