namespace Halvane;

/// <summary>The ways between the UTF-16 units of markup and the code points that it shows. A place outside counts as the nearest end.</summary>
readonly struct SourceMap(int[] sourceViewToDocument, int[] documentToSourceViewInsertion)
{
    public int ToDocument(int sourceChar) => At(sourceViewToDocument, sourceChar);

    /// <summary>Where text goes that is typed at a place: outside the markup that begins or ends there.</summary>
    public int ToInsertion(int position) => At(documentToSourceViewInsertion, position);

    public static int At(int[] map, int index) => map[Math.Clamp(index, 0, map.Length - 1)];
}
