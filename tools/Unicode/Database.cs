namespace Zarnock.Tools.Unicode;

/// <summary>The text files of the Unicode database.</summary>
sealed class Database(string folder)
{
    public const int CodePoints = 0x110000;

    /// <summary>A line about a range of code points, both ends included.</summary>
    public readonly record struct Row(int First, int Last, string[] Values);

    public Version Version => new(Lines("Scripts").First()["# Scripts-".Length..^".txt".Length]);

    public IEnumerable<string> Lines(string file) => File.ReadLines(Path.Combine(folder, file + ".txt"));

    /// <summary>What holds for code points that a file doesn't list comes as rows too, before those that hold over them.</summary>
    public IEnumerable<Row> Rows(string file) =>
        from line in Lines(file).OrderBy(line => !line.StartsWith("# @missing:"))
        let fields = Fields(line.Replace("# @missing:", ""))
        where fields.Length > 1
        let range = fields[0].Split("..")
        select new Row(Hex(range[0]), Hex(range[^1]), fields[1..]);

    /// <summary>For each code point the number that an enumeration gives to its value.</summary>
    public byte[] Property<TEnum>(string file, string property) where TEnum : struct, Enum
    {
        var numbers = Numbers<TEnum>(property);
        var values = new byte[CodePoints];
        // Some files hold several properties and name them.
        foreach (var row in Rows(file).Where(row => file != "DerivedCoreProperties" || row.Values[0] == property))
            values.AsSpan(row.First..(row.Last + 1)).Fill(numbers[row.Values[^1]]);
        return values;
    }

    /// <summary>An enumeration's numbers by all the names that the database has for its values.</summary>
    public Dictionary<string, byte> Numbers<TEnum>(string property) where TEnum : struct, Enum
    {
        var known = Enum.GetValues<TEnum>().ToDictionary(value => Plain(value.ToString()), value => Convert.ToByte(value));
        var numbers = new Dictionary<string, byte>();
        foreach (var names in Lines("PropertyValueAliases").Select(Fields).Where(fields => fields[0] == property).Select(fields => fields[1..]))
            if (names.Select(Plain).FirstOrDefault(known.ContainsKey) is { } own)
                foreach (var name in names) numbers[name] = known[own];
        return numbers;

        static string Plain(string name) => name.Replace("_", "").ToLowerInvariant();
    }

    public static int Hex(string text) => Convert.ToInt32(text, 16);

    static string[] Fields(string line) => line.Split('#')[0].Split(';', StringSplitOptions.TrimEntries);
}
