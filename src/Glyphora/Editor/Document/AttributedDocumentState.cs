namespace Halvane;

/// <summary>The annotations of a document at one moment, and its markup if that was known.</summary>
sealed class AttributedDocumentState(SourceAnnotation[] annotations, string? source)
{
    const int BytesPerAnnotation = 80;

    public readonly SourceAnnotation[] annotations = annotations;
    public readonly string? source = source;

    public int EstimatedBytes => annotations.Length * BytesPerAnnotation;
}
