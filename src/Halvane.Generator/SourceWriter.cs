/*
 * Gathers generated text line by line, keeping the indentation depth from the braces it is given.
 */
using System.Text;

namespace Halvane.Generator;

/// <summary>Writes lines of C#, indented by their braces.</summary>
sealed class SourceWriter
{
    readonly StringBuilder text = new();
    int depth;

    public void Line(string line = "")
    {
        if (line.StartsWith("}")) depth--;
        if (line.Length > 0) text.Append(' ', depth * 4).Append(line);
        text.Append('\n');
        // Just a bare brace deepens the indentation, so a one-line body such as "try { x; }"
        // leaves it unchanged.
        if (line == "{") depth++;
    }

    public void Open(string header)
    {
        Line(header);
        Line("{");
    }

    public void Close(string end = "}") => Line(end);

    public override string ToString() => text.ToString();
}
