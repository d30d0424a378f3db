/*
 * Packs properties of all code points into one binary table. Bake gathers the sections: most first
 * spread a property of Database over an array with one entry for each code point, which Stretches
 * cuts into ranges of equal value. Record turns each range into bytes, and Section puts the count
 * before them. Nothing in the result names a section, so only its place in the list tells what it
 * holds.
 */
using Halvane;

namespace Zarnock.Tools.Unicode;

/// <summary>Writes what <see cref="UnicodeTables"/> reads: a signature, the offsets of the sections, and in each a count and its sorted records.</summary>
static class Blob
{
    public static byte[] Bake(Database database)
    {
        // A reader finds sections by position alone: moving, adding or removing one here must be
        // matched where the table is read.
        byte[][] sections =
        [
            Directions(database),
            Section(database.Rows("BidiBrackets").Select(row => Record(
                [row.First, Database.Hex(row.Values[0])], (byte)(row.Values[1] == "o" ? BidiPairedBracketType.Open : BidiPairedBracketType.Close)))),
            Valued(database.Property<UnicodeScript>("Scripts", "sc")),
            Valued(database.Property<LineBreakClass>("LineBreak", "lb"), (byte)LineBreakClass.XX),
            Flag(database, "emoji/emoji-data", "Extended_Pictographic"),
            Valued(database.Property<GeneralCategory>("extracted/DerivedGeneralCategory", "gc"), (byte)GeneralCategory.Cn),
            Valued(database.Property<EastAsianWidth>("EastAsianWidth", "ea")),
            Valued(database.Property<GraphemeClusterBreak>("auxiliary/GraphemeBreakProperty", "GCB")),
            Valued(database.Property<IndicConjunctBreak>("DerivedCoreProperties", "InCB")),
            ScriptExtensions(database),
            Flag(database, "DerivedCoreProperties", "Default_Ignorable_Code_Point"),
            Flag(database, "emoji/emoji-data", "Emoji_Presentation"),
            Flag(database, "emoji/emoji-data", "Emoji_Modifier_Base"),
            CaseMappings(database),
            Valued(database.Property<WordBreakProperty>("auxiliary/WordBreakProperty", "WB")),
        ];
        // Offsets count bytes from the start of the whole table. Signature and version take 8 and
        // the fifteen offsets 60, so the first section begins at 68. Records are filled up to four
        // bytes, which keeps each offset a multiple of four.
        var offsets = sections.Select((_, index) => 8 + 4 * sections.Length + sections.Take(index).Sum(section => section.Length));
        return [.. "GYLU"u8, .. Record([database.Version.Major, .. offsets]), .. sections.SelectMany(section => section)];
    }

    static byte[] Directions(Database database)
    {
        var classes = database.Property<BidiClass>("extracted/DerivedBidiClass", "bc");
        var types = database.Property<JoiningType>("extracted/DerivedJoiningType", "jt");
        var groups = database.Property<JoiningGroup>("extracted/DerivedJoiningGroup", "jg");
        // A range ends where any of the three values changes, and is left out only where all three
        // are 0.
        return Section(Stretches(at => (classes[at], types[at], groups[at]), missing: default)
            .Select(range => Record([range.First, range.Last], classes[range.First], types[range.First], groups[range.First])));
    }

    static byte[] ScriptExtensions(Database database)
    {
        var numbers = database.Numbers<UnicodeScript>("sc");
        var lists = new string?[Database.CodePoints];
        // The row for unlisted code points has "<script>" as its value, which is no script's name;
        // skipping it leaves them null and out of the section.
        foreach (var row in database.Rows("ScriptExtensions").Where(row => row.Values[0] != "<script>"))
            lists.AsSpan(row.First..(row.Last + 1)).Fill(row.Values[0]);
        return Section(
            from range in Stretches(at => lists[at], missing: null)
            let scripts = lists[range.First]!.Split(' ').Select(name => numbers[name]).Order().ToArray()
            select Record([range.First, range.Last], [(byte)scripts.Length, .. scripts]));
    }

    static byte[] CaseMappings(Database database) => Section(
        from row in database.Rows("UnicodeData")
        let cases = row.Values[11..14] // upper, lower, title
        where cases.Any(mapped => mapped != "")
        select Record([row.First, .. cases.Select(mapped => mapped == "" ? row.First : Database.Hex(mapped))]));

    static byte[] Flag(Database database, string file, string property)
    {
        var isSet = new bool[Database.CodePoints];
        foreach (var row in database.Rows(file).Where(row => row.Values[0] == property)) isSet.AsSpan(row.First..(row.Last + 1)).Fill(true);
        return Section(Stretches(at => isSet[at], missing: false).Select(range => Record([range.First, range.Last])));
    }

    /// <summary>
    /// A code point that is in no record has the value given as missing, so the reader must assume
    /// the same one.
    /// </summary>
    static byte[] Valued(byte[] values, byte missing = 0) =>
        Section(Stretches(at => values[at], missing).Select(range => Record([range.First, range.Last], values[range.First])));

    /// <summary>Cuts the code points wherever their value changes, and leaves out those that have none.</summary>
    static IEnumerable<(int First, int Last)> Stretches<T>(Func<int, T> valueAt, T missing)
    {
        for (int first = 0, end; first < Database.CodePoints; first = end)
        {
            var value = valueAt(first);
            // Runs on to the first different value, so ranges come out in ascending order, never
            // overlap and include both ends.
            for (end = first + 1; end < Database.CodePoints && Equals(valueAt(end), value);) end++;
            if (!Equals(value, missing)) yield return (first, end - 1);
        }
    }

    static byte[] Section(IEnumerable<byte[]> records)
    {
        // The records are made first because their count is written before them.
        byte[][] all = [.. records];
        return [.. Record([all.Length]), .. all.SelectMany(record => record)];
    }

    /// <summary>Numbers of four bytes, the lowest first, then single bytes filled up to four.</summary>
    static byte[] Record(int[] numbers, params byte[] bytes) =>
        [.. numbers.SelectMany(BitConverter.GetBytes), .. bytes, .. new byte[-bytes.Length & 3]];
}
