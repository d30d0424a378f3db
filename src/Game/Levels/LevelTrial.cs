using System.Text.RegularExpressions;
using Zarnock.Engine.Platform;
using Zarnock.Game.Board;
using Zarnock.Game.Ui.Tags;

namespace Zarnock.Game.Levels;

/// <summary>
/// Plays a level through without a board, as soon as it is read: whether there is a letter to find, whether the keyboard has each of them, and
/// whether all that covers them opens. Content from outside would otherwise stop the player's way at a level that nobody can solve.
/// </summary>
sealed class LevelTrial
{
    /// <summary>Far more than the board has room for. Much longer ones would take minutes to begin.</summary>
    const int LongestText = 500, LongestMask = 5000;

    readonly string m_text;
    readonly bool[] m_isSolved;

    /// <summary>By the letters' places: how many neighbours must be found, and after how many moves a plate breaks.</summary>
    readonly int[] m_locks, m_foundNeighbours, m_plates;
    readonly int[] m_wordOf;
    readonly Dictionary<int, Func<bool>> m_curtains = [];
    readonly HashSet<char> m_foundLetters = [];
    int m_moves;

    LevelTrial(string text, string mask, List<TagParseData> tags)
    {
        m_text = text.ToLowerInvariant();
        m_isSolved = [.. mask.Select(static letter => letter != LevelVariant.EncryptedSymbol)];
        (m_locks, m_foundNeighbours, m_plates, m_wordOf) = (new int[text.Length], new int[text.Length], new int[text.Length], new int[text.Length]);
        for (var (place, word) = (0, 0); place < text.Length; place++) m_wordOf[place] = text[place] == ' ' ? word++ : word;
        foreach (var group in tags.GroupBy(static tag => tag.Tag)) Cover(group.Key, group.First(), group);
    }

    /// <summary>Says why nobody could play a text under a mask; null when it can be played.</summary>
    /// <param name="allowsSolved">It may just be read.</param>
    public static string? FindObstacle(SystemLanguage language, string text, string mask, bool allowsSolved)
    {
        if (text == "" || text.Length > LongestText || mask.Length > LongestMask) return "its text is empty or endless";
        var tags = mask.Contains(LevelVariant.TagMarker) ? TagParseUtils.ParseTags(mask, out mask) : [];
        if (mask.Length != text.Length || mask.Index().Any(letter => letter.Item == ' ' != (text[letter.Index] == ' '))) return "its mask belongs to another text";
        if (!AlphabetProvider.HasAlphabet(language)) return $"nobody has a keyboard of {language}";
        var hidden = text.Where((_, place) => mask[place] == LevelVariant.EncryptedSymbol).ToArray();
        if (hidden.Length == 0) return allowsSolved ? null : "there is nothing to find";
        var keys = AlphabetProvider.GetAlphabet(language);
        foreach (var letter in hidden)
            if (!keys.Contains(char.ToLowerInvariant(letter)) || !AlphabetProvider.ContainsInLanguage(letter, language)) return $"there is no key for \"{letter}\"";
        if (tags.Find(static tag => tag.Tag == LevelTags.Cards) is { } cards && !HasCards(cards, hidden)) return "its deck lacks a card";
        return new LevelTrial(text, mask, tags).IsSolvable() ? null : "what covers its letters never opens";
    }

    static bool HasCards(TagParseData tag, char[] hidden)
    {
        var cards = tag.Parameters.Values.FirstOrDefault("").ToLowerInvariant().CountBy(static letter => letter).ToDictionary();
        return hidden.CountBy(char.ToLowerInvariant).All(letter => cards.GetValueOrDefault(letter.Key) >= letter.Value);
    }

    /// <summary>What can be filled in never has to wait: it covers nothing else.</summary>
    bool IsSolvable()
    {
        for (var hasMoved = true; hasMoved;)
        {
            hasMoved = false;
            for (var place = 0; place < m_text.Length; place++)
            {
                if (m_isSolved[place] || IsCovered(place)) continue;
                (m_isSolved[place], hasMoved) = (true, true);
                m_moves++;
                m_foundLetters.Add(m_text[place]);
                foreach (var neighbour in NeighboursOf(place)) m_foundNeighbours[neighbour]++;
            }
        }
        return Array.TrueForAll(m_isSolved, static isSolved => isSolved);
    }

    bool IsCovered(int place) => m_moves < m_plates[place] || m_curtains.GetValueOrDefault(m_wordOf[place])?.Invoke() == false
        || m_foundNeighbours[place] < m_locks[place] && NeighboursOf(place).Any(neighbour => !m_isSolved[neighbour]);

    /// <summary>Of all tags of a kind, those about the whole level count by their first.</summary>
    void Cover(string kind, TagParseData tag, IEnumerable<TagParseData> tags)
    {
        switch (kind)
        {
            case LevelTags.Lock:
                foreach (Match match in BlockerStaticProvider.LockerPattern.Matches(tag.Parameters.GetValueOrDefault("set", "")))
                    if (int.TryParse(match.Groups[1].ValueSpan, out var place) && place < m_text.Length && int.TryParse(match.Groups[2].ValueSpan, out var count))
                        Lock(place, count);
                break;
            case LevelTags.Plate:
                foreach (var plate in tags)
                    for (var place = 0; place < m_text.Length; place++)
                        if (m_wordOf[place] >= WordAt(plate.StartIndexResultText) && m_wordOf[place] <= WordAt(plate.EndIndexResultText))
                            m_plates[place] = plate.ReadNumber(1, WordBlockerGenerator.MostMoves) ?? 0;
                break;
            case LevelTags.Curtain when WordCurtainMechanicsGenerator.TypeOf(tag) == EWordCurtainType.Crystal:
                HangCrystals(WordCrystalCurtainGenerator.ParseParameters(tag.Parameters.GetValueOrDefault("v", "")));
                break;
            case LevelTags.Curtain:
                foreach (var (word, letters) in WordNumericCurtainGenerator.ParseParameters(tag.Parameters.GetValueOrDefault("v", "")))
                {
                    var awaited = letters.Where(letter => m_text.Index().Any(other => other.Item == letter && !m_isSolved[other.Index])).ToArray();
                    m_curtains.TryAdd(word, () => m_foundLetters.IsSupersetOf(awaited));
                }
                break;
        }
    }

    /// <summary>The board doesn't lay two locks side by side that both wait for both neighbours.</summary>
    void Lock(int place, int count)
    {
        if (count is 1 or 2 && (count == 1 || !NeighboursOf(place).Any(neighbour => m_locks[neighbour] == 2))) m_locks[place] = count;
    }

    /// <summary>As on the board, a word is a key or covered, but never both.</summary>
    void HangCrystals(List<CrystalWordCurtainData> curtains)
    {
        var taken = new HashSet<int>();
        foreach (var curtain in curtains)
        {
            int[] keys = [.. curtain.Keys.Select(static key => key.WordIndex).Where(word => !IsWordSolved(word) && taken.Add(word))];
            if (keys.Length > 0 && !IsWordSolved(curtain.WordIndex) && taken.Add(curtain.WordIndex)) m_curtains[curtain.WordIndex] = () => Array.TrueForAll(keys, IsWordSolved);
        }
    }

    bool IsWordSolved(int word) => !m_wordOf.Index().Any(place => place.Item == word && !m_isSolved[place.Index]);

    int WordAt(int place) => m_wordOf[Math.Clamp(place, 0, m_wordOf.Length - 1)];

    IEnumerable<int> NeighboursOf(int place)
    {
        if (place > 0 && m_text[place - 1] != ' ') yield return place - 1;
        if (place < m_text.Length - 1 && m_text[place + 1] != ' ') yield return place + 1;
    }
}
