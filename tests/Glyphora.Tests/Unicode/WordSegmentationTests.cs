/*
 * Checks how a dictionary is loaded into a DoubleArrayTrie and how WordSegmentationProcessor uses
 * it to set word boundaries. Segment compiles a word list, registers it for one script, runs the
 * processor over arrays that it changes in place, and draws the result into the text. The other
 * tests hand the trie raw numbers or packed bytes, to check both layouts and the refusal of
 * damaged data.
 */
using System.Buffers.Binary;

namespace Halvane.Tests.Unicode;

public sealed class WordSegmentationTests
{
    /// <summary>Compiles words written as "word:cost".</summary>
    static byte[] Compile(string words) =>
        WordListCompiler.Compile(words.Split(' ').Select(entry => entry.Split(':')).Select(word => (word[0], int.Parse(word[1]))));

    /// <summary>
    /// Writes the numbers in little-endian order on any machine, so that a test can spell out a
    /// dictionary as integers.
    /// </summary>
    static byte[] Numbers(params int[] values)
    {
        var bytes = new byte[4 * values.Length];
        for (var i = 0; i < values.Length; i++) BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(4 * i), values[i]);
        return bytes;
    }

    /// <summary>The text with | at word boundaries and / where a line may end as well.</summary>
    static string Segment(string words, UnicodeScript script, string content, string boundaries, bool[]? graphemes = null)
    {
        var trie = new DoubleArrayTrie();
        trie.Load(Compile(words));
        var processor = new WordSegmentationProcessor();
        processor.Register(new(trie, script));
        // Takes each char as a code point, which holds for the Thai and Han used here because they
        // need no surrogate pairs.
        int[] text = [.. content.Select(unit => (int)unit)];
        var scripts = text.Select(UnicodeData.GetScript).ToArray();
        // One mark for each character and one more for the end of the text, so the string must be
        // one longer than content.
        bool[] wordBoundaries = [.. boundaries.Select(mark => mark == '1')];
        var lineBreaks = new LineBreakType[text.Length + 1];

        processor.Process(text, scripts, lineBreaks, wordBoundaries, graphemes);

        // The boundary before the first character is left out, and the one at the end has no
        // character to stand before, so neither is drawn.
        return string.Concat(content.Select((unit, i) =>
            (i > 0 && wordBoundaries[i] ? lineBreaks[i] == LineBreakType.Optional ? "/" : "|" : "") + unit));
    }

    /// <summary>
    /// The whole word กขค costs 1 and beats กข and ค with 2. In the second case ก + ขค and กข + ค
    /// both cost 2, and the longer first word wins. Characters that no word covers stay together,
    /// as งจ and ฉช do. Boundaries beside the space remain, but gain no line break.
    /// </summary>
    [Theory]
    [InlineData("กข:1 กขค:1 ค:1 ขค:5", "กขค", "กขค")]
    [InlineData("ก:1 กข:1 ข:1 ค:1 ขค:1", "กขค", "กข/ค")]
    [InlineData("กข:1", "งจกขฉช", "งจ/กข/ฉช")]
    [InlineData("กข:1 ค:1", "กขค กขค", "กข/ค| |กข/ค")]
    public void Thai_is_split_into_the_cheapest_words(string words, string text, string expected) =>
        Assert.Equal(expected, Segment(words, UnicodeScript.Thai, text, new string('1', text.Length + 1)));

    /// <summary>
    /// The word 日本 clears the mark at 1. The marks at 2 and 3 stay, and the 0 at 4 keeps 学カ
    /// together. No / appears, so Han words add no places to end a line.
    /// </summary>
    [Fact]
    public void Han_keeps_the_boundaries_of_unknown_characters_and_its_line_breaks() =>
        Assert.Equal("日本|語|学カ", Segment("日本:1", UnicodeScript.Han, "日本語学カ", "111101"));

    /// <summary>
    /// The false at 2 says that ข and ค belong to one character, so กข may not end there although
    /// the dictionary has both words.
    /// </summary>
    [Fact]
    public void No_word_ends_inside_a_character() =>
        Assert.Equal("กขค", Segment("กข:1 ค:1", UnicodeScript.Thai, "กขค", "1111", [true, true, false, true]));

    /// <summary>
    /// The cases that start with 0x32445357 reach the checks of the sparse layout; the one that
    /// starts with 1 is read as the older layout. Two edges with the same character count as
    /// unsorted, and a surrogate such as 0xD800 is no valid edge. In the disconnected case the root
    /// has no edges, and the other two states lead only to each other.
    /// </summary>
    [Fact]
    public void Damaged_dictionaries_are_refused_with_their_reason()
    {
        Check("too short", new byte[11]);
        Check("Invalid sparse trie data.", Numbers(0x32445357, 0, 0));
        Check("Invalid sparse trie root.", Numbers(0x32445357, 1, 0, 0, 0, 0));
        Check("Invalid sparse trie state.", Numbers(0x32445357, 1, 0, 0, 0, -2));
        Check("Unsorted sparse trie edges.", Numbers(0x32445357, 3, 2, 0, 2, -1, 2, 0, 1, 2, 0, 1, 'a', 1, 'a', 2));
        Check("Invalid sparse trie edge.", Numbers(0x32445357, 2, 1, 0, 1, -1, 1, 0, 1, 'a', 0));
        Check("Invalid sparse trie edge.", Numbers(0x32445357, 2, 1, 0, 1, -1, 1, 0, 1, 0xD800, 1));
        Check("Disconnected sparse trie state.", Numbers(0x32445357, 3, 2, 0, 0, -1, 0, 1, 1, 1, 1, 1, 'a', 2, 'b', 1));
        Check("Invalid legacy trie data.", Numbers(1, 0x10FF00, 0x101, 0, 0));

        // Also checks that the exception names the parameter data. The message is searched, not
        // compared, because ArgumentException adds the parameter name to it.
        static void Check(string message, byte[] data) =>
            Assert.Contains(message, Assert.Throws<ArgumentException>("data", () => new DoubleArrayTrie().Load(data)).Message);
    }

    [Fact]
    public void A_packed_dictionary_holds_the_same_words()
    {
        var trie = new DoubleArrayTrie();
        trie.Load(WordListCompiler.Pack(Compile("ก:3 กข:1")));
        // The state after ก is a word with cost 3 and at the same time the way to กข with cost 1.
        var state = trie.Traverse(0, 'ก');
        Assert.Equal((3, 1), (trie.GetWordCost(state), trie.GetWordCost(trie.Traverse(state, 'ข'))));

        byte[] damaged = WordListCompiler.Pack(Compile("ก:3 กข:1"));
        // Data that ends too early is reported as a wrong argument, not as an error of the
        // unpacking.
        Assert.Throws<ArgumentException>("data", () => trie.Load(damaged[..^6]));
    }

    [Fact]
    public void The_older_layout_is_still_read()
    {
        // "ab" with a = 97: the root's children start at 0, so that a leads to 1, b from there to 3, where the word ends.
        var trie = new DoubleArrayTrie();
        trie.Load(Numbers(4, 96, 3, 0, 1, 0, ~0, -1, 0, -1, 1));

        // A step that does not exist gives -1, which cannot be mistaken for the root, 0.
        Assert.Equal((1, 3, -1, -1), (trie.Traverse(0, 'a'), trie.Traverse(1, 'b'), trie.Traverse(0, 'b'), trie.Traverse(0, 'A')));
        Assert.Equal((false, true, 1), (trie.IsWordEnd(1), trie.IsWordEnd(3), trie.GetWordCost(3)));
    }
}
