/*
 * Checks how letters get their cipher numbers, how numbers are drawn from ranges and which letters
 * belong to a language. Level builds a parsed EndlessLevelData from a text and its mask, in which
 * "#" hides a letter. GetSymbolsList then gives the symbols with their numbers, and Show writes
 * them as one line that can be compared.
 */
using Zarnock.Engine;
using Zarnock.Engine.Platform;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Tests.Levels;

public sealed class CipherTests
{
    /// <summary>
    /// ParseLevel has to come before the symbols are asked for, because the mask may still hold
    /// tags such as ciphers.
    /// </summary>
    static EndlessLevelData Level(string original, string encrypted, SystemLanguage language = SystemLanguage.English)
    {
        var level = new EndlessLevelData { LevelVariant = new() { LevelTextOriginal = original, LevelTextEncrypted = encrypted, KeyboardLanguage = language } };
        level.ParseLevel();
        return level;
    }

    /// <summary>
    /// Writes the symbol, its number and "?" if it is hidden: "o10?" is a hidden o with the number
    /// 10. A symbol without a number has -1, as "!-1".
    /// </summary>
    static string Show(IEnumerable<EncryptedSymbolData> symbols) => string.Join(" ", symbols.Select(s => $"{s.Symbol}{s.Index}{(s.Encrypted ? "?" : "")}"));

    /// <summary>If these numbers ever change, levels in progress change under the players' hands.</summary>
    [Theory]
    [InlineData("Good bread!", "G##d br#ad!", SystemLanguage.English, "g7 o10? o10? d18 b8 r11 e22? a9 d18 !-1")]
    [InlineData("Ещё раз", "Е#ё раз", SystemLanguage.Russian, "е21 щ14? ё-1 р4 а23 з24")]
    [InlineData("Good bread!", "<ciphers set=[10-12][20-21]>G##d</ciphers> br#ad!", SystemLanguage.English, "g-1 o11? o11? d-1 b-1 r-1 e21? a-1 d-1 !-1")]
    [InlineData("Good bread!", "<ciphers set=[7]x[>G##d</ciphers> br#ad!", SystemLanguage.English, "g-1 o7? o7? d-1 b-1 r-1 e10? a-1 d-1 !-1")]
    public void A_text_has_the_same_numbers_for_ever(string original, string encrypted, SystemLanguage language, string expected) =>
        Assert.Equal(expected, Show(Level(original, encrypted, language).GetSymbolsList()));

    [Theory]
    [InlineData("")]
    [InlineData("<ciphers set=[1-26]></ciphers>")]
    public void Each_letter_has_one_number_whatever_was_given(string tag)
    {
        const string Text = "The quick brown fox jumps over the lazy dog";
        // Hides all letters and leaves the spaces. The sentence uses the whole alphabet, so all 26
        // numbers have to be given out.
        var level = Level(Text, tag + string.Concat(Text.Select(symbol => symbol == ' ' ? ' ' : '#')));
        // Numbers that were fixed beforehand must be kept, and no other letter may get 7 or 1.
        var given = new Dictionary<string, int> { ["e"] = 7, ["z"] = 1 };
        // Letters come more than once in the sentence, and a repeated key would make ToDictionary
        // throw.
        var numbers = level.GetSymbolsList(given).DistinctBy(symbol => symbol.Symbol).ToDictionary(symbol => symbol.Symbol, symbol => symbol.Index);
        Assert.Equal((7, 1), (numbers["e"], numbers["z"]));
        // In order, the values are exactly 1 to 26: none is missing and none is used twice.
        Assert.Equal(Enumerable.Range(1, 26), numbers.Values.Order());
        // The length is counted in digits, and the largest number, 26, has two.
        Assert.Equal(2, level.MaxCipherLength);
    }

    [Fact]
    public void The_symbols_are_kept_until_a_new_board_asks()
    {
        var level = Level("abc", "ab#");
        var symbols = level.GetSymbolsList();
        Assert.Same(symbols, level.GetSymbolsList());
        // Forcing an update builds a new list, while the plain call above hands out the one
        // already made.
        Assert.NotSame(symbols, level.GetSymbolsList(forceUpdate: true));
    }

    [Fact]
    public void A_mask_that_is_too_short_is_told()
    {
        var errors = new List<string>();
        void Note(LogEntry entry) => errors.Add(entry.Message);
        Log.Written += Note;
        // The mask covers three of four letters. The exception reaches the caller, and one message
        // that names the generator is logged as well.
        Assert.Throws<IndexOutOfRangeException>(() => Level("abcd", "ab#").GetSymbolsList());
        Log.Written -= Note;
        Assert.Contains("[CipherGenerator]", Assert.Single(errors));
    }

    [Theory]
    [InlineData("Ranges that touch or overlap are one", "1-3 2-6 8-8", 7)]
    [InlineData("Either end may come first", "5-2 2-2", 4)]
    public void Each_number_of_the_ranges_is_drawn_once(string _, string text, int count)
    {
        // Turns "1-3 2-6" into the pairs (1, 3) and (2, 6).
        var ranges = text.Split(' ').Select(range => range.Split('-').Select(int.Parse).ToArray() is [var a, var b] ? (a, b) : default).ToArray();
        var (randomizer, random) = (new RangeRandomizer(ranges), new RandomSource(1));
        var drawn = Enumerable.Range(0, count).Select(_ => randomizer.GetNextRandom(random)!.Value).Order().ToArray();
        // The expected numbers are the union of the ranges, whichever end is written first. "1-3
        // 2-6 8-8" gives 1 to 6 and 8, which is seven, and "5-2 2-2" gives 2 to 5, which is four.
        Assert.Equal(ranges.SelectMany(r => Enumerable.Range(Math.Min(r.a, r.b), Math.Abs(r.b - r.a) + 1)).Distinct().Order(), drawn);
        // Once each number has been drawn the answer is null, not a repetition.
        Assert.Null(randomizer.GetNextRandom(random));
    }

    /// <summary>
    /// A letter that is missing here is treated as a sign and gets no number. That is why the
    /// Russian text above has "ё-1".
    /// </summary>
    [Theory]
    [InlineData('Q', SystemLanguage.English, true)]
    [InlineData('#', SystemLanguage.English, false)]
    [InlineData('ß', SystemLanguage.English, false)]
    [InlineData('ß', SystemLanguage.German, true)]
    [InlineData('Ж', SystemLanguage.Russian, true)]
    [InlineData('Ё', SystemLanguage.Russian, false)]
    [InlineData('ç', SystemLanguage.Portuguese, true)]
    [InlineData('ç', SystemLanguage.Spanish, false)]
    public void Languages_have_their_letters(char symbol, SystemLanguage language, bool isLetter)
    {
        Assert.Equal(isLetter, AlphabetProvider.ContainsInLanguage(symbol, language));
        // The language can also be given by its name, and both ways must agree.
        Assert.Equal(isLetter, AlphabetProvider.ContainsInLanguage(symbol, language.ToString()));
    }
}
