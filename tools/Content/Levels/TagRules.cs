using System.Globalization;
using System.Text.RegularExpressions;
using Zarnock.Game.Levels;
using Zarnock.Game.Ui.Tags;

namespace Zarnock.Tools.Content;

/// <summary>How the tags of sayings are written: those of which <see cref="ModelBoard"/> knows what they ask of a player.</summary>
static class TagRules
{
    const string Count = "n=[1-9][0-9]?", Nothing = "", Letter = "[A-Za-z]", Something = ".+", Word = "[A-Za-z]{3,}";

    /// <summary>Patterns of what follows a tag's name and of what it encloses, and one that is right.</summary>
    static readonly Dictionary<string, (string Parameters, string Content, string Example)> s_forms = new()
    {
        [LevelTags.Color] = ("c=[0-9A-Fa-f]{6}", Something, "<color c=B0304A>roses</color>"),
        [LevelTags.Lock] = ("n=[12]", Letter, "<lock n=1>t</lock>"),
        [LevelTags.Plate] = (Count, Something, "<block n=5>lens</block>"),
        [LevelTags.Sticker] = (Nothing, $"{Letter}+", "<hs>en</hs>"),
        [LevelTags.Bomb] = (Count, Letter, "<bomb n=8>t</bomb>"),
        [LevelTags.Curtain] = ("(l=[a-z]{1,3})?", Word, "<curtain>lens</curtain> or <curtain l=oa>lens</curtain>"),
        [LevelTags.Key] = ("n=[1-3]( for=[2-3])?", Word, "<key n=1>door</key>"),
        [LevelTags.Sheets] = (Nothing, Nothing, "<cipher_list></cipher_list>"),
        [LevelTags.Cards] = (Nothing, Nothing, "<cards></cards>"),
        [LevelTags.Fog] = ("p=(100|[1-9][0-9]?)( dir=[01])?", Nothing, "<fog p=30 dir=1></fog>"),
        [LevelTags.Blots] = (Count, Nothing, "<blots n=2></blots>"),
        [LevelTags.NoNumbers] = (Count, Nothing, "<hide n=1></hide>"),
        [LevelTags.Picture] = (Nothing, "[A-Za-z]{2,}( [A-Za-z]{2,})*", "<pic>paper boat</pic>"),
        [LevelTags.Ciphers] = (@"set=(\[[0-9]{1,3}(-[0-9]{1,3})?\])+", Nothing, "<ciphers set=[10-49][77]></ciphers>"),
        [LevelTags.UseZeros] = (Nothing, Nothing, "<use_zeros></use_zeros>"),
        [LevelTags.Mistakes] = ("n=[1-5]", Nothing, "<live n=2></live>"),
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
        return FindCurtainMistake(TagParseUtils.ParseTags(written));

        static bool Is(string pattern, Group text) => Regex.IsMatch(text.Value, $"^{pattern}$");
    }

    /// <summary>The curtain that a key opens, counted from 0.</summary>
    public static int CurtainIndex(this TagParseData key) => Math.Max(key.Number("for") - 1, 0);

    /// <summary>What opens a curtain of numbers; empty for one of keys.</summary>
    public static string Letters(this TagParseData curtain) => curtain.Parameters.GetValueOrDefault("l", "");

    /// <summary>A mask with the tags of its saying, as the game reads it: there one tag lists all locks, one all bombs, and one all curtains.</summary>
    public static string PutInto(string mask, Saying saying, PlayerModel.Result solution)
    {
        var curtains = saying.TagsOf(LevelTags.Curtain);
        var lists = List(LevelTags.Lock, "set", Places(LevelTags.Lock, static tag => tag.Number()))
            + List(LevelTags.Bomb, "set1", Places(LevelTags.Bomb, tag => BombMoves(mask, saying, tag)))
            + List(LevelTags.Curtain, curtains is [var first, ..] && first.Letters() != "" ? "t=index v" : "t=crystal v", string.Concat(curtains.Select(Describe)))
            + List(LevelTags.Sheets, "l", saying.TagsOf(LevelTags.Sheets) is [] ? "" : string.Join(',', ModelBoard.WriteSheets(mask)))
            + List(LevelTags.Cards, "set", saying.TagsOf(LevelTags.Cards) is [] ? "" : Deck.Stack(saying, solution));
        foreach (var tag in saying.Tags.Where(tag => tag.Tag is not (LevelTags.Lock or LevelTags.Bomb or LevelTags.Curtain or LevelTags.Key or LevelTags.Sheets or LevelTags.Cards))
            .Reverse())
        {
            var parameters = string.Concat(tag.Parameters.Select(parameter => $" {parameter.Key}={parameter.Value}"));
            mask = mask.Insert(tag.EndIndexResultText + 1, $"</{tag.Tag}>").Insert(tag.StartIndexResultText, $"<{tag.Tag}{parameters}>");
        }
        return lists + mask;

        static string List(string tag, string parameter, string value) => value == "" ? "" : $"<{tag} {parameter}={value}></{tag}>";
        string Places(string name, Func<TagParseData, int> count) => string.Concat(saying.TagsOf(name).Select(tag => $"[{tag.StartIndexResultText}-{count(tag)}]"));

        string Describe(TagParseData curtain, int index)
        {
            var keys = saying.TagsOf(LevelTags.Key).Where(key => key.CurtainIndex() == index).Select(key => $"{key.WordIndex()}-{key.Number()}");
            return $"[{curtain.WordIndex()}-{(curtain.Letters() != "" ? curtain.Letters() : $"[{string.Join(',', keys)}]")}]";
        }
    }

    /// <summary>As many as the saying wants, but enough for whoever knows it and types it from its start, or from the bomb before.</summary>
    public static int BombMoves(string mask, Saying saying, TagParseData bomb)
    {
        var start = saying.TagsOf(LevelTags.Bomb).LastOrDefault(other => other.StartIndexResultText < bomb.StartIndexResultText)?.EndIndexResultText + 1 ?? 0;
        return Math.Max(bomb.Number(), mask[start..(bomb.EndIndexResultText + 1)].Count(letter => letter == LevelVariant.EncryptedSymbol));
    }

    /// <summary>Which word of its saying a tag begins in: one for each space before it.</summary>
    public static int WordIndex(this TagParseData tag) => tag.StartIndexResultText - tag.StartCellIndex;

    static string? FindCurtainMistake(List<TagParseData> tags)
    {
        var curtains = tags.FindAll(tag => tag.Tag == LevelTags.Curtain);
        var opened = tags.Where(tag => tag.Tag == LevelTags.Key).Select(CurtainIndex).Distinct().Order();
        var isOfNumbers = curtains.TrueForAll(curtain => curtain.Letters() != "");
        if (!isOfNumbers && curtains.Exists(curtain => curtain.Letters() != "")) return "The curtains of a saying open all by keys, or all by letters.";
        return opened.SequenceEqual(Enumerable.Range(0, isOfNumbers ? 0 : curtains.Count)) ? null : "Each key needs its curtain, and each curtain its letters or a key.";
    }
}
