using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Zarnock.Engine.Drawing;

/// <summary>
/// A shader file taken apart. It is GLSL with a few lines of its own, all beginning with <c>#pragma</c>:
/// <c>shader NAME</c>, <c>tag NAME VALUE</c>, <c>keyword NAME</c>, <c>property NAME DEFAULT</c>, <c>include FILE</c>,
/// <c>pass NAME</c>, and <c>vertex</c> and <c>fragment</c> where those stages begin. Text before them belongs to both stages.
/// </summary>
sealed partial class ShaderSource
{
    readonly StringBuilder m_common = new();
    /// <summary>
    /// The position is the file number in #line marks, so entries must keep their order. A file
    /// included twice is listed twice.
    /// </summary>
    readonly List<string> m_files = [];
    /// <summary>
    /// Where plain lines go now. Only the vertex and fragment lines move it.
    /// </summary>
    StringBuilder m_section;

    ShaderSource() => m_section = m_common;

    public string Name { get; private set; } = "";
    public Dictionary<string, string> Tags { get; } = [];
    public List<string> Keywords { get; } = [];
    public PropertyBlock Defaults { get; } = new();
    public List<Pass> Passes { get; } = [];

    public sealed record Pass(string Name)
    {
        public StringBuilder Vertex { get; } = new();
        public StringBuilder Fragment { get; } = new();
    }

    /// <exception cref="FormatException">Names the file and the line of a mistake.</exception>
    public static ShaderSource Parse(string file, string text, Func<string, string?> readInclude)
    {
        var source = new ShaderSource();
        source.Read(file, text, readInclude, 0);
        // Checked after the includes are read, so an included file may supply the name.
        if (source.Name == "") throw new FormatException($"{file}: the line \"#pragma shader NAME\" is missing.");
        if (source.Passes.Count == 0) throw new FormatException($"{file}: there is no \"#pragma vertex\" and \"#pragma fragment\".");
        return source;
    }

    /// <summary>The text of one stage for the compiler, with the keywords that are on.</summary>
    public string Compose(int pass, bool fragment, uint keywords)
    {
        // GLSL wants the version before anything else, so the defines follow it.
        var text = new StringBuilder("#version 330 core\n");
        // Bit i stands for Keywords[i], in the order of declaration: a mask of 5 defines the first
        // and the third.
        for (var i = 0; i < Keywords.Count; i++)
            if ((keywords & 1u << i) != 0) text.Append("#define ").Append(Keywords[i]).Append(" 1\n");
        // Lets the common text tell which stage it is compiled for.
        text.Append(fragment ? "#define FRAGMENT 1\n" : "#define VERTEX 1\n");
        // Both parts begin with a #line mark, so the lines added above don't shift the places in
        // messages.
        return text.Append(m_common).Append(fragment ? Passes[pass].Fragment : Passes[pass].Vertex).ToString();
    }

    /// <summary>Puts file names into a compiler's message, which knows files by their number.</summary>
    public string Explain(string message) => PlaceInFile().Replace(message.Trim(), m =>
        int.Parse(m.Groups[1].ValueSpan, CultureInfo.InvariantCulture) is var file && file < m_files.Count ? $"{m_files[file]}, line {m.Groups[2].Value}" : m.Value);

    // "0:12(5)", "0(12)" or "0:12", each with its own driver.
    [GeneratedRegex(@"\b(\d+)[:(](\d+)\)?(?:\(\d+\))?")]
    private static partial Regex PlaceInFile();

    void Read(string file, string text, Func<string, string?> readInclude, int depth)
    {
        var number = 0;
        var fileNumber = m_files.Count;
        m_files.Add(file);
        m_section.Append($"#line 1 {fileNumber}\n");
        foreach (var line in text.Split('\n'))
        {
            number++;
            var words = line.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
            if (words is not ["#pragma", ..])
            {
                m_section.Append(line).Append('\n');
                continue;
            }
            try
            {
                if (words is [_, "include", var name])
                {
                    // Ends a circle of includes. The first file has depth 0, so includes can nest
                    // nine deep.
                    if (depth > 8) throw new FormatException("files include each other");
                    Read(name, readInclude(name) ?? throw new FormatException($"there is no file \"{name}\""), readInclude, depth + 1);
                }
                else Apply(words);
            }
            catch (FormatException e) when (!e.Message.Contains("line ", StringComparison.Ordinal))
            {
                // Only a message without a place gets one. An error from an included file already
                // has its own and passes through the outer calls unchanged.
                throw new FormatException($"{file}, line {number}: {e.Message}", e);
            }
            m_section.Append($"#line {number + 1} {fileNumber}\n");
        }
    }

    void Apply(string[] words)
    {
        switch (words)
        {
            // A name may have several words; runs of blanks between them become one space.
            case [_, "shader", .. var name]: Name = string.Join(' ', name); break;
            // A later tag of the same name replaces the earlier one.
            case [_, "tag", var name, var value]: Tags[name] = value; break;
            case [_, "keyword", var keyword]: Keywords.Add(keyword); break;
            case [_, "property", var name, .. var values]: SetDefault(Shader.Id(name), values); break;
            case [_, "pass", .. var name]: Passes.Add(new Pass(string.Join(' ', name))); break;
            case [_, "vertex"]: m_section = CurrentPass.Vertex; break;
            case [_, "fragment"]: m_section = CurrentPass.Fragment; break;
            default: throw new FormatException($"\"{string.Join(' ', words)}\" is not understood");
        }
        // Compose takes the keywords as a uint, one bit for each.
        if (Keywords.Count > 32) throw new FormatException("a shader can have 32 keywords");
    }

    Pass CurrentPass
    {
        get
        {
            // A file with a single pass needs no pass line: its first stage line makes one.
            if (Passes.Count == 0) Passes.Add(new Pass("Default"));
            return Passes[^1];
        }
    }

    void SetDefault(int id, string[] values)
    {
        if (values is ["white" or "black" or "transparent"])
        {
            Defaults.SetTexture(id, values[0] switch { "white" => Texture.White, "black" => Texture.Black, _ => Texture.Transparent });
            return;
        }
        if (values is ["identity"])
        {
            Defaults.SetMatrix(id, System.Numerics.Matrix4x4.Identity);
            return;
        }
        var numbers = new float[values.Length];
        // Parsed without regard to the system's language, so "0.5" reads the same everywhere.
        for (var i = 0; i < values.Length; i++)
            if (!float.TryParse(values[i], CultureInfo.InvariantCulture, out numbers[i])) throw new FormatException($"\"{values[i]}\" is not a number");
        // "1 0 0 1" becomes a vector and "0.5" a float; any other count, none included, is an
        // error.
        if (numbers is [var x, var y, var z, var w]) Defaults.SetVector(id, new(x, y, z, w));
        else if (numbers is [var single]) Defaults.SetFloat(id, single);
        else throw new FormatException("a property has one number, four numbers, \"white\", \"black\", \"transparent\" or \"identity\"");
    }
}
