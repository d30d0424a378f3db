using Zarnock.Engine;

namespace Zarnock.Game.Ui.Tags;

/// <summary>Letters and words of a text.</summary>
public static class PellorTextUtils
{
    /// <summary>The letters of a text, in lower case, with how often each occurs: the most frequent first, then the one that comes first.</summary>
    public static IReadOnlyList<KeyValuePair<char, int>> GetDictionaryCountCharacters(string input, IReadOnlyCollection<char>? ignoreList = null)
    {
        var counts = new OrderedDictionary<char, int>();
        foreach (var symbol in input)
        {
            if (!char.IsLetter(symbol) || ignoreList is not null && ignoreList.Contains(symbol)) continue;
            var letter = char.ToLower(symbol);
            counts[letter] = counts.GetValueOrDefault(letter) + 1;
        }
        return [.. counts.OrderByDescending(count => count.Value)];
    }

    public static List<char> GetListMostEncounteredCharacters(string input, int count, IReadOnlyCollection<char>? ignoreList = null) =>
        [.. GetDictionaryCountCharacters(input, ignoreList).Take(count).Select(letter => letter.Key)];

    /// <summary>Breaks a long message into some of so many lines each; 0 keeps it whole.</summary>
    public static List<string> SplitMessage(string message, int maxLinesPerMessage)
    {
        var lines = message.Split('\n').Select(line => line + "\n");
        return [.. lines.Chunk(maxLinesPerMessage > 0 ? maxLinesPerMessage : int.MaxValue).Select(chunk => string.Concat(chunk))];
    }

    /// <summary>The words of a text in rows whose letters stay below a number. A longer word has a row of its own.</summary>
    public static List<List<string>> GetWords(string text, int maxSymbolsInRow = int.MaxValue)
    {
        List<List<string>> rows = [[]];
        var length = 0;
        foreach (var word in text.Split(' '))
        {
            length += word.Length;
            if (length >= maxSymbolsInRow)
            {
                rows.Add([]);
                length = word.Length;
            }
            rows[^1].Add(word);
        }
        return rows;
    }

    public static string GetString(IEnumerable<IEnumerable<string>> rows) => string.Concat(rows.Select(row => string.Join(' ', row)));

    public static string ShuffleSymbolsInWord(string word, RandomSource random)
    {
        var symbols = word.ToCharArray();
        for (var i = 0; i < symbols.Length - 1; i++)
        {
            var other = random.Range(0, symbols.Length);
            (symbols[i], symbols[other]) = (symbols[other], symbols[i]);
        }
        return new string(symbols);
    }

    public static void ShuffleSymbolsInWords(IList<string> words, RandomSource random)
    {
        for (var i = 0; i < words.Count; i++) words[i] = ShuffleSymbolsInWord(words[i], random);
    }

    public static void ShuffleSymbolsInWords(List<List<string>> rows, RandomSource random) => rows.ForEach(row => ShuffleSymbolsInWords(row, random));
}
