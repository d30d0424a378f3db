namespace Halvane;

/// <summary>Gives spaces, punctuation and marks the script of the text around them.</summary>
public static class GlyphoraScriptBurst
{
    public static void Resolve(ReadOnlySpan<int> codePoints, UnicodeTables tables, Span<UnicodeScript> scripts)
    {
        for (var i = 0; i < codePoints.Length; i++) scripts[i] = tables.GetScript(codePoints[i]);
        var carried = UnicodeScript.Unknown;
        for (var i = 0; i < codePoints.Length; i++) Carry(ref carried, ref scripts[i]);
        carried = UnicodeScript.Unknown;
        for (var i = codePoints.Length - 1; i >= 0; i--) Carry(ref carried, ref scripts[i]);
    }

    static void Carry(ref UnicodeScript carried, ref UnicodeScript script)
    {
        if (script is not (UnicodeScript.Common or UnicodeScript.Inherited)) carried = script;
        else if (carried is not UnicodeScript.Unknown) script = carried;
    }
}
