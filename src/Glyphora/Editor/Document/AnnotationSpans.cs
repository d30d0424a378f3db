namespace Halvane;

/// <summary>What can be asked about the annotations of a text, as about a list.</summary>
static class AnnotationSpans
{
    public static bool Exists(this ReadOnlySpan<SourceAnnotation> all, Predicate<SourceAnnotation> isMeant)
    {
        foreach (ref readonly var one in all)
            if (isMeant(one)) return true;
        return false;
    }

    public static List<SourceAnnotation> FindAll(this ReadOnlySpan<SourceAnnotation> all, Predicate<SourceAnnotation> isMeant)
    {
        var found = new List<SourceAnnotation>();
        foreach (ref readonly var one in all)
            if (isMeant(one)) found.Add(one);
        return found;
    }
}
