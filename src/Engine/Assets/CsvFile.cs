using System.Text;

namespace Zarnock.Engine.Assets;

/// <summary>Tables as text: values between commas, in quotes where they hold commas, quotes or line breaks.</summary>
public static class CsvFile
{
    /// <summary>A row with the line of the file that it begins on.</summary>
    public readonly record struct Row(int Line, string[] Values);

    /// <summary>With every value in quotes.</summary>
    public static string Write(IEnumerable<string[]> rows) =>
        string.Concat(rows.Select(static row => string.Join(',', row.Select(static value => $"\"{value.Replace("\"", "\"\"")}\"")) + '\n'));

    /// <summary>Empty lines are left out.</summary>
    /// <exception cref="FormatException">A quote is never closed; the message names the line.</exception>
    public static List<Row> Read(string text)
    {
        var rows = new List<Row>();
        var values = new List<string>();
        var value = new StringBuilder();
        int line = 1, start = 1, quote = 0;
        for (var i = 0; i < text.Length; i++)
        {
            var c = text[i];
            if (c == '\n') line++;
            if (quote > 0)
            {
                if (c != '"') value.Append(c);
                else if (i + 1 < text.Length && text[i + 1] == '"') value.Append(text[++i]);
                else quote = 0;
            }
            else if (c == '"') quote = line;
            else if (c == ',') EndValue();
            else if (c == '\n') EndRow();
            else if (c != '\r') value.Append(c);
        }
        if (quote > 0) throw new FormatException($"The quote of line {quote} is never closed.");
        EndRow();
        return rows;

        void EndValue()
        {
            values.Add(value.ToString());
            value.Clear();
        }

        void EndRow()
        {
            EndValue();
            if (values.Count > 1 || values[0] != "") rows.Add(new(start, [.. values]));
            values.Clear();
            start = line;
        }
    }
}
