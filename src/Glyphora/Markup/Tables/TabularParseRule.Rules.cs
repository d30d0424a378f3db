/*
 * Turns the commands that stand between table rows into horizontal rules and spacing on the
 * TableBuilder. MatchTableCommand hands ReadRule the commands it doesn't know itself, and takes
 * the text up to the returned index out of view; the starting index coming back means that the
 * command stays text. A rule is stored with the count of finished rows, so it lies above the row
 * that comes next. Rules have to be added in reading order, because the spacing of a new one
 * depends on the last one in the list.
 */
using System.Globalization;

namespace Halvane;

partial class TabularParseRule
{
    // All in em.
    const float DoubleRuleSep = 0.2f;
    const float HeavyRuleWidth = 0.08f;
    const float LightRuleWidth = 0.05f;
    const float CmidRuleWidth = 0.03f;
    const float AboveRuleSep = 0.172f;
    const float BelowRuleSep = 0.2795f;
    const float CmidRuleKern = 0.5f;
    const float DefaultAddSpace = 0.5f;

    static bool IsRuleCommand(ReadOnlySpan<char> name) =>
        name is "hline" or "cline" or "toprule" or "midrule" or "bottomrule" or "cmidrule";

    /// <summary>Reads a command that stands between rows; returns its own place when it is none, or lacks an argument.</summary>
    int ReadRule(TableBuilder table, ReadOnlySpan<char> name, ReadOnlySpan<char> text, int index)
    {
        var end = index + 1 + name.Length;
        switch (name)
        {
            case "hline" or "hdashline":
                AddLine(table, dashed: name is "hdashline");
                // The optional argument is passed over without being used.
                return SkipOptional(text, end);

            case "hhline":
                if (!groups.TryRead(text, end, out var start, out var stop, out end)) return index;
                AddLine(table, dashed: false);
                // An equals sign asks for a double line. The second AddLine finds the first at the
                // same row and so puts 0.2 em between them; the column pattern itself isn't used.
                if (text[start..stop].Contains('=')) AddLine(table, dashed: false);
                return end;

            case "cline" or "cdashline":
                if (!groups.TryRead(text, end, out start, out stop, out end)) return index;
                // With a range that can't be read, the command is still taken out, but no rule is
                // added.
                if (TryReadColumnRange(text[start..stop], out var first, out var last))
                    table.rules.Add(new() { row = table.rows.Count, firstColumn = first, lastColumn = last, thickness = float.NaN, dashed = name is "cdashline" });
                return SkipOptional(text, end);

            case "toprule":
                // ReadOptionalEm moves end behind the width, so it has to run before end is
                // returned.
                AddSpacedLine(table, ReadOptionalEm(text, ref end, HeavyRuleWidth), 0, BelowRuleSep);
                return end;
            case "midrule":
                AddSpacedLine(table, ReadOptionalEm(text, ref end, LightRuleWidth), AboveRuleSep, BelowRuleSep);
                return end;
            case "bottomrule":
                AddSpacedLine(table, ReadOptionalEm(text, ref end, HeavyRuleWidth), AboveRuleSep, 0);
                return end;
            case "addlinespace":
                // Zero thickness leaves only the space, 0.5 em unless the command names another.
                AddSpacedLine(table, 0, ReadOptionalEm(text, ref end, DefaultAddSpace), 0);
                return end;

            case "specialrule":
                Span<float> lengths = stackalloc float[3];
                // Thickness, space above and space below, in this order. The rule is added only
                // after all three are read, so a missing group leaves the table as it was.
                foreach (ref var length in lengths)
                {
                    if (!groups.TryRead(text, end, out start, out stop, out end)) return index;
                    length = LatexSyntax.ReadEm(text[start..stop], 0);
                }
                AddSpacedLine(table, lengths[0], lengths[1], lengths[2]);
                return end;

            case "cmidrule":
                return ReadPartialRule(table, text, end) is var next && next >= 0 ? next : index;

            case "morecmidrules":
                return end;

            case "endfirsthead" or "endhead" or "endfoot" or "endlastfoot":
                // At group depth 0 MatchTableCommand has already ended an open row, so the
                // section's last row is counted here. The end of the marker is also where the next
                // section starts.
                table.EndSection(name switch
                {
                    "endfirsthead" => LongtableSection.FirstHead,
                    "endhead" => LongtableSection.Head,
                    "endfoot" => LongtableSection.Foot,
                    _ => LongtableSection.LastFoot,
                }, end, results);
                return end;

            // Colours aren't shown.
            case "rowcolor" or "arrayrulecolor":
                // One optional argument may stand before the group and two behind it; without the
                // group the command stays text.
                return groups.TryRead(text, SkipOptional(text, end), out _, out _, out end) ? SkipOptional(text, SkipOptional(text, end)) : index;

            case "noalign" or "label":
                // The group goes with its command unread, so a rule written inside it isn't drawn.
                return groups.TryRead(text, end, out _, out _, out end) ? end : index;

            default:
                return index;
        }
    }

    int SkipOptional(ReadOnlySpan<char> text, int index)
    {
        groups.TryReadOptional(text, index, out _, out _, out index);
        return index;
    }

    float ReadOptionalEm(ReadOnlySpan<char> text, ref int index, float standard) =>
        groups.TryReadOptional(text, index, out var start, out var end, out index) ? LatexSyntax.ReadEm(text[start..end], standard) : standard;

    static void AddLine(TableBuilder table, bool dashed)
    {
        var row = table.rows.Count;
        // Looked up before the new rule is added, or it would find itself. Of two \hline in a row,
        // the first gets 0 and the second 0.2 em.
        var spaceAbove = table.LastRuleAt(row) ? DoubleRuleSep : 0;
        // A last column of -1 means the full width; LastRuleIsPartialAt tells partial rules by a
        // value from 0 up.
        table.rules.Add(new() { row = row, lastColumn = -1, thickness = float.NaN, spaceAbove = spaceAbove, dashed = dashed, takesSpace = true });
    }

    static void AddSpacedLine(TableBuilder table, float thickness, float spaceAbove, float spaceBelow) => table.rules.Add(new()
    {
        row = table.rows.Count, lastColumn = -1, thickness = thickness, spaceAbove = spaceAbove, spaceBelow = spaceBelow, takesSpace = true,
    });

    /// <summary>«\cmidrule[w](lr){2-3}»; -1 when it can't be read. Several on one row share their space.</summary>
    int ReadPartialRule(TableBuilder table, ReadOnlySpan<char> text, int end)
    {
        var thickness = ReadOptionalEm(text, ref end, CmidRuleWidth);
        ReadOnlySpan<char> trim = default;
        var open = LatexSyntax.SkipSpaces(text, end);
        if (open < text.Length && text[open] == '(')
        {
            var length = text[open..].IndexOf(')');
            if (length < 0) return -1;
            // Holds the opening bracket and what follows, without the closing one. Only the
            // letters l and r are looked for in it, and each shortens its side by the fixed 0.5
            // em.
            trim = text.Slice(open, length);
            end = open + length + 1;
        }
        if (!groups.TryRead(text, end, out var start, out var stop, out end)) return -1;
        // Unlike the -1 above, this takes the command out, though without a rule.
        if (!TryReadColumnRange(text[start..stop], out var first, out var last)) return end;

        // For \cmidrule{1-2}\cmidrule{3-4} the first brings 0.172 em above and 0.2795 em below;
        // the second finds it here, adds 0 and takes no space.
        var sharesSpace = table.LastRuleIsPartialAt(table.rows.Count);
        table.rules.Add(new()
        {
            row = table.rows.Count, firstColumn = first, lastColumn = last, thickness = thickness,
            trimStart = trim.Contains('l') ? CmidRuleKern : 0, trimEnd = trim.Contains('r') ? CmidRuleKern : 0,
            spaceAbove = sharesSpace ? 0 : AboveRuleSep, spaceBelow = sharesSpace ? 0 : BelowRuleSep, takesSpace = !sharesSpace,
        });
        return end;
    }

    /// <summary>«2-3» or «2»; columns are written from 1 and counted from 0.</summary>
    internal static bool TryReadColumnRange(ReadOnlySpan<char> text, out int first, out int last)
    {
        (first, last) = (0, 0);
        var dash = text.IndexOf('-');
        // «2-3» and «3-2» both give 1 and 2, «2» gives 1 and 1, and a 0 is held at column 0. «-3»
        // fails on its empty first half. The upper end isn't checked against the table's columns.
        if (!TryReadColumn(dash < 0 ? text : text[..dash], out var a) || !TryReadColumn(dash < 0 ? text : text[(dash + 1)..], out var b)) return false;
        (first, last) = (Math.Max(0, Math.Min(a, b) - 1), Math.Max(0, Math.Max(a, b) - 1));
        return true;
    }

    /// <summary>
    /// Digits only: a sign or a number too large for an int fails. Spaces around it are trimmed
    /// first, since this style allows none.
    /// </summary>
    static bool TryReadColumn(ReadOnlySpan<char> text, out int column) =>
        int.TryParse(text.Trim(), NumberStyles.None, CultureInfo.InvariantCulture, out column);
}
