namespace Halvane;

/// <summary>Gives spaces, punctuation and marks the script of the text around them.</summary>
public static class GlyphoraScriptBurst
{
    public static void Resolve(ReadOnlySpan<int> codePoints, UnicodeTables tables, Span<UnicodeScript> scripts)
    {
        var carried = UnicodeScript.Unknown;
        var lastWithout = -1;
        for (var i = 0; i < codePoints.Length; i++)
        {
            scripts[i] = tables.GetScript(codePoints[i]);
            Carry(ref carried, ref scripts[i]);
            if (carried is UnicodeScript.Unknown) lastWithout = i;
        }
        // What has no script before it takes the one after it.
        carried = UnicodeScript.Unknown;
        for (var i = Math.Min(lastWithout + 1, codePoints.Length - 1); i >= 0; i--) Carry(ref carried, ref scripts[i]);
    }

    static void Carry(ref UnicodeScript carried, ref UnicodeScript script)
    {
        if (script is not (UnicodeScript.Common or UnicodeScript.Inherited)) carried = script;
        else if (carried is not UnicodeScript.Unknown) script = carried;
    }
}
