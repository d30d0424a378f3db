using System.Collections.Concurrent;
using System.Reflection;

namespace Zarnock.Tools.Content;

/// <summary>The words that a player may think of. Those of a lower group come to mind sooner.</summary>
sealed class WordList
{
    public sealed record Word(string Text, int Group);

    readonly ILookup<string, Word> m_byShape;
    readonly ConcurrentDictionary<string, Word[]> m_ofShape = new();
    readonly Dictionary<int, Word[]> m_ofLength;

    WordList(Word[] words)
    {
        m_byShape = words.ToLookup(word => ShapeOf(word.Text));
        m_ofLength = words.GroupBy(word => word.Text.Length).ToDictionary(group => group.Key, group => group.ToArray());
    }

    public static WordList English { get; } = Load("en");

    /// <summary>All words whose letters repeat in the same places as those of <paramref name="text"/>.</summary>
    public Word[] OfShape(string text) => m_ofShape.GetOrAdd(ShapeOf(text), shape => [.. m_byShape[shape]]);

    public Word[] OfLength(int length) => m_ofLength.GetValueOrDefault(length, []);

    static WordList Load(string language)
    {
        using var file = Assembly.GetExecutingAssembly().GetManifestResourceStream($"words.{language}.txt")!;
        var groups = new StreamReader(file).ReadToEnd().Split("\n\n").Skip(1);
        return new([.. groups.SelectMany((group, index) => group.Split([' ', '\n'], StringSplitOptions.RemoveEmptyEntries).Select(word => new Word(word, index)))]);
    }

    /// <summary>"that" is "abca".</summary>
    static string ShapeOf(string text) => string.Concat(text.Select(letter => (char)('a' + text.Distinct().ToList().IndexOf(letter))));
}
