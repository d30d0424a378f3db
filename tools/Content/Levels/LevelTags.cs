using System.Globalization;
using System.Text.RegularExpressions;
using Zarnock.Game.Ui.Tags;

namespace Zarnock.Tools.Content;

/// <summary>The tags that sayings may have: those of which <see cref="ModelBoard"/> knows what they ask of a player.</summary>
static class LevelTags
{
    public const string Color = "color", Lock = "lock", Plate = "block", Sticker = "hs", Fog = "fog", Blots = "blots", NoNumbers = "hide";

    const string Count = "n=[1-9][0-9]?", Nothing = "", Letter = "[A-Za-z]", Something = ".+";

    /// <summary>Patterns of what follows a tag's name and of what it encloses, and one that is right.</summary>
    static readonly Dictionary<string, (string Parameters, string Content, string Example)> s_forms = new()
    {
        [Color] = ("c=[0-9A-Fa-f]{6}", Something, "<color c=B0304A>roses</color>"),
        [Lock] = ("n=[12]", Letter, "<lock n=1>t</lock>"),
        [Plate] = (Count, Something, "<block n=5>lens</block>"),
        [Sticker] = (Nothing, $"{Letter}+", "<hs>en</hs>"),
        [Fog] = ("p=(100|[1-9][0-9]?)( dir=[01])?", Nothing, "<fog p=30 dir=1></fog>"),
        [Blots] = (Count, Nothing, "<blots n=2></blots>"),
        [NoNumbers] = (Count, Nothing, "<hide n=1></hide>"),
        ["ciphers"] = (@"set=(\[[0-9]{1,3}(-[0-9]{1,3})?\])+", Nothing, "<ciphers set=[10-49][77]></ciphers>"),
        ["use_zeros"] = (Nothing, Nothing, "<use_zeros></use_zeros>"),
        ["live"] = ("n=[1-5]", Nothing, "<live n=2></live>"),
    };

    public static IEnumerable<string> Names => s_forms.Keys;

    /// <summary>0 without such a parameter.</summary>
    public static int Number(this TagParseData tag, string name = "n") => int.Parse(tag.Parameters.GetValueOrDefault(name, "0"), CultureInfo.InvariantCulture);

    /// <summary>Tags stand in pairs and not in each other, and each has its form.</summary>
    public static string? FindMistake(string written)
    {
        var (rest, names) = (written, new HashSet<string>());
        while (rest.IndexOf('<') is >= 0 and var start)
        {
            var tag = Regex.Match(rest[start..], "^<([^ <>]+) ?([^<>]*)>([^<]*)</\\1>");
            if (!tag.Success) return $"The tag at \"{rest[start..]}\" is not closed by one of its name.";
            var name = tag.Groups[1].Value;
            if (!s_forms.TryGetValue(name, out var form)) return $"There is no tag \"{name}\", only {string.Join(", ", Names)}.";
            if (!Is(form.Parameters, tag.Groups[2]) || !Is(form.Content, tag.Groups[3])) return $"{tag.Value} should be like {form.Example}.";
            if (!names.Add(name) && form.Content == Nothing) return $"The tag \"{name}\" is about the whole level, and stands once.";
            rest = rest[(start + tag.Length)..];
        }
        return null;

        static bool Is(string pattern, Group text) => Regex.IsMatch(text.Value, $"^{pattern}$");
    }

    /// <summary>A mask with the tags of its saying, as the game reads it: there one tag lists the places of all locks.</summary>
    public static string PutInto(string mask, Saying saying)
    {
        foreach (var tag in saying.Tags.Where(tag => tag.Tag != Lock).Reverse())
        {
            var parameters = string.Concat(tag.Parameters.Select(parameter => $" {parameter.Key}={parameter.Value}"));
            mask = mask.Insert(tag.EndIndexResultText + 1, $"</{tag.Tag}>").Insert(tag.StartIndexResultText, $"<{tag.Tag}{parameters}>");
        }
        var locks = string.Concat(saying.Tags.Where(tag => tag.Tag == Lock).Select(tag => $"[{tag.StartIndexResultText}-{tag.Number()}]"));
        return locks == "" ? mask : $"<{Lock} set={locks}></{Lock}>{mask}";
    }
}
