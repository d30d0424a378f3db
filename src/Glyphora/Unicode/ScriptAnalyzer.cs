namespace Halvane;

/// <summary>One script for each code point of a text, with its arguments checked.</summary>
public sealed class ScriptAnalyzer(UnicodeDataProvider dataProvider)
{
    readonly UnicodeTables tables = (dataProvider ?? throw new ArgumentNullException(nameof(dataProvider))).Tables;

    public void Analyze(ReadOnlySpan<int> codePoints, Span<UnicodeScript> result)
    {
        if (result.Length < codePoints.Length) throw new ArgumentException("Result buffer too small", nameof(result));
        GlyphoraScriptBurst.Resolve(codePoints, tables, result);
    }
}
