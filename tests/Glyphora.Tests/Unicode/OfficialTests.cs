/*
 * Runs the line, word, grapheme and bidi algorithms over the Unicode test files, which are
 * embedded in the test assembly and compressed with Brotli. ReadLines unpacks a file line by line.
 * The boundary tests write what they found in the notation of the file and compare it with the
 * line, while the bidi tests compare levels in CheckLevels. Mismatches are gathered in a list, and
 * AssertNone reports them together at the end, so one failure does not hide the next.
 */
using System.Globalization;
using System.IO.Compression;

namespace Halvane.Tests.Unicode;

/// <summary>The test files that come with the Unicode standard, whole.</summary>
public sealed class OfficialTests
{
    static readonly UnicodeTables tables = UnicodeData.Provider.Tables;

    /// <summary>
    /// The file knows only break or no break, so optional and mandatory breaks count alike.
    /// </summary>
    [Fact]
    public void Lines_break_where_the_standard_says() => CheckBoundaries("LineBreakTest",
        text => [.. new LineBreakAlgorithm().GetBreakOpportunities(text).Select(type => type != LineBreakType.None)]);

    [Fact]
    public void Words_end_where_the_standard_says() => CheckBoundaries("WordBreakTest", text =>
    {
        // One entry more than the text has characters: one before each character and one for the
        // end.
        var breaks = new bool[text.Length + 1];
        GlyphoraWordBurst.Resolve(text, tables, new WordBreakProperty[text.Length], breaks);
        return breaks;
    });

    [Fact]
    public void Characters_end_where_the_standard_says() =>
        CheckBoundaries("GraphemeBreakTest", text => new GraphemeBreaker(UnicodeData.Provider).GetBreakOpportunities(text));

    static void CheckBoundaries(string file, Func<int[], bool[]> find)
    {
        var wrong = new List<string>();
        foreach (var line in ReadLines(file))
        {
            // Marks and hex numbers take turns, as in "÷ 0061 × 0062 ÷", so the code points stand
            // at the odd places.
            var parts = line.Split(' ');
            var text = parts.Where((_, i) => i % 2 == 1).Select(ParseHex).ToArray();
            var found = find(text);
            // Character i stands at part 2 * i + 1. For the line above, found is true, false,
            // true; the last mark has no character after it, and TrimEnd takes away the space that
            // it leaves.
            var result = string.Concat(found.Select((isBreak, i) => (isBreak ? "÷ " : "× ") + (i < text.Length ? parts[2 * i + 1] + " " : ""))).TrimEnd();
            if (result != line) wrong.Add($"{line}   but found   {result}");
        }
        AssertNone(wrong);
    }

    [Fact]
    public void Every_order_of_classes_gets_the_levels_of_the_standard()
    {
        // One character of each class, by its short name.
        var samples = new Dictionary<string, int>
        {
            ["L"] = 'a', ["R"] = 0x5D0, ["AL"] = 0x627, ["EN"] = '1', ["ES"] = '+', ["ET"] = '$', ["AN"] = 0x660, ["CS"] = ',', ["NSM"] = 0x300,
            ["BN"] = 0xAD, ["B"] = 0x2029, ["S"] = '\t', ["WS"] = ' ', ["ON"] = '!', ["LRE"] = 0x202A, ["RLE"] = 0x202B, ["PDF"] = 0x202C,
            ["LRO"] = 0x202D, ["RLO"] = 0x202E, ["LRI"] = 0x2066, ["RLI"] = 0x2067, ["FSI"] = 0x2068, ["PDI"] = 0x2069,
        };
        // The order matters: the place of a direction here is its bit in the second field of a
        // case. A field of 3 has bits 0 and 1 set and so asks for Auto and LeftToRight.
        BidiParagraphDirection[] directions = [BidiParagraphDirection.Auto, BidiParagraphDirection.LeftToRight, BidiParagraphDirection.RightToLeft];
        var engine = new BidiEngine();
        var wrong = new List<string>();
        var levels = "";
        foreach (var line in ReadLines("BidiTest"))
        {
            // What is expected stands once above the cases that share it.
            if (line.StartsWith("@Levels:")) levels = line["@Levels:".Length..].Trim();
            if (line[0] == '@') continue;
            var parts = line.Split(';');
            var text = parts[0].Split(' ').Select(name => samples[name]).ToArray();
            for (var i = 0; i < directions.Length; i++)
                if ((int.Parse(parts[1]) >> i & 1) != 0) CheckLevels(engine.Process(text, directions[i]), levels, $"{parts[0]} {directions[i]}", wrong);
        }
        AssertNone(wrong);
    }

    [Fact]
    public void Mixed_text_gets_the_levels_of_the_standard()
    {
        var engine = new BidiEngine();
        var wrong = new List<string>();
        foreach (var line in ReadLines("BidiCharacterTest"))
        {
            var parts = line.Split(';');
            var text = parts[0].Split(' ').Select(ParseHex).ToArray();
            var result = engine.Process(text, int.Parse(parts[1]));
            // A wrong base level ends the test at once, unlike wrong levels, which are gathered.
            Assert.Equal(int.Parse(parts[2]), result.paragraphs[0].baseLevel);
            CheckLevels(result, parts[3], $"{parts[0]} {parts[1]}", wrong);
        }
        AssertNone(wrong);
    }

    /// <summary>Levels marked x belong to characters that the standard takes out.</summary>
    static void CheckLevels(BidiResult result, string expected, string name, List<string> wrong)
    {
        var levels = expected.Split(' ');
        // The lengths must agree before the loop, which reads result.levels by the index of the
        // expected ones. The array may be read only up to levelsLength.
        Assert.Equal(levels.Length, result.levelsLength);
        for (var i = 0; i < levels.Length; i++)
        {
            if (levels[i] == "x" || levels[i] == result.levels[i].ToString()) continue;
            // One entry shows both whole lists, so the first difference is enough and the method
            // returns.
            wrong.Add($"{name}: {expected}   but found   {string.Join(' ', result.levels.Take(result.levelsLength))}");
            return;
        }
    }

    /// <summary>
    /// Shows the first 20 mismatches at most, but counts them all.
    /// </summary>
    static void AssertNone(List<string> wrong) => Assert.True(wrong.Count == 0, $"{wrong.Count} wrong:\n{string.Join('\n', wrong.Take(20))}");

    static int ParseHex(string text) => int.Parse(text, NumberStyles.HexNumber);

    /// <summary>
    /// An iterator: nothing is opened or checked until the caller asks for the first line, and the
    /// streams are closed when its loop ends.
    /// </summary>
    static IEnumerable<string> ReadLines(string file)
    {
        using var packed = typeof(OfficialTests).Assembly.GetManifestResourceStream(file + ".txt")!;
        using var reader = new StreamReader(new BrotliStream(packed, CompressionMode.Decompress));
        // Reads past the heading and ties the test to one version of the data, so that a file of
        // another version fails here and not as a list of wrong results.
        Assert.Equal($"# {file}-17.0.0.txt", reader.ReadLine());
        while (reader.ReadLine() is { } line) yield return line;
    }
}
