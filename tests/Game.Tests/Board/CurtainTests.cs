/*
 * Checks words that are locked behind a curtain until keys from other words, or certain letters,
 * are found. Each level is a short text whose parameters name words by their number from 0, and
 * Curtains turns the state of all the words into one string. Most tests type through Type, which
 * picks the cell itself; those about fast typing use the keyboard, so that the selection matters.
 * The config and the host are shared between the tests, so the constructor switches the feature on
 * and Dispose leaves the level.
 */
using Zarnock.Game.Board;
using Zarnock.Game.Tests.Play;

namespace Zarnock.Game.Tests.Board;

public sealed class CurtainTests : IClassFixture<LevelHost>, IDisposable
{
    /// <summary>Each letter stands once, but for the "a".</summary>
    const string Words = "ab cde fg hia";

    readonly LevelHost m_host;

    public CurtainTests(LevelHost host) => (m_host = host).Container.Resolve<WordCurtainConfig>().RemoteData.IsEnabled = true;

    public void Dispose()
    {
        m_host.Leave();
        Assert.Empty(m_host.Errors);
    }

    // What the words carry: keys, a curtain's filled and empty slots, or the letters that it has found and waits for.
    [Theory]
    [InlineData("v=[1-[0-2,2-1]]", "", "", "2 keys, ___, 1 keys, -")]
    [InlineData("v=[1-[0-2;2-1]]", "", "fg", "2 keys, x__, -, -")]
    [InlineData("t=crystal v=[1-[0-2,2-1]]", "", "fgab", "-, -, -, -")]
    [InlineData("v=[1-[0-2,2-1]]", "ab", "", "-, xx_, 1 keys, -")]
    [InlineData("v=[1-[0-5]]", "", "", "3 keys, xx___, -, -")]
    [InlineData("v=[1-[0-1]][3-[2-1]]", "", "fg", "1 keys, _, -, -")]
    [InlineData("v=[1-[0-1]]", "cde", "", "1 keys, -, -, -")]
    [InlineData("t=code v=[1-af][3-f]", "", "", "-, af, -, f")]
    [InlineData("t=code v=[1-af][3-f]", "", "f", "-, aF, -, -")]
    [InlineData("t=code v=[1-aaf]", "", "af", "-, -, -, -")]
    [InlineData("t=code v=[1-bzf][2-b]", "b", "", "-, f, -, -")]
    public void Curtains_open_by_what_is_found_and_are_found_again_as_they_were_left(string parameters, string given, string moves, string expected)
    {
        // In [1-[0-2,2-1]] word 1 needs two keys from word 0 and one from word 2, so it has three
        // slots, and "fg" fills one of them. A word carries at most three keys: of five the other
        // two slots are filled from the start. A curtain over a word that is already solved is not
        // made. With codes, a letter that stands twice needs to be found once, and one that the
        // text lacks, such as z, is not waited for.
        var text = $"<curtain {parameters}></curtain>{Words}";
        m_host.Begin(text, given);
        Type(moves);
        m_host.Wait(2.5);
        Assert.Equal(expected, Curtains());

        // Left while everything still flies.
        m_host.Leave();
        m_host.Begin(text, given);
        Type(moves);
        // No wait before leaving: what was found has to be saved at once, not when its animation
        // arrives.
        m_host.Leave();
        m_host.Open(text, given);
        Assert.Equal(expected, Curtains());
    }

    [Theory]
    [InlineData("v=[1-[0-1]]", "symbol")]
    [InlineData("t=code v=[1-b]", "code")]
    public void An_opened_curtain_takes_the_selection_only_when_that_has_nowhere_else_to_be(string parameters, string type)
    {
        m_host.Begin($"<curtain {parameters}></curtain>ab cde fg");
        Type("ab");
        m_host.Wait(2.5);
        // After "ab" the word cde is still locked, so the selection goes on to f and stays there
        // when the curtain opens. Without a third word it has no such place and moves to c in the
        // second half.
        Assert.Equal("f", m_host.Field.PrimarySelectedCell!.Data.SymbolData.ResultValue);
        Assert.Equal([type, 1, 1], m_host.Container.Resolve<CurtainAnalyticsEventParametersProvider>().GetCurtainParameters().Values);

        m_host.Leave();
        m_host.Begin($"<curtain {parameters}></curtain>ab cde");
        Type("ab");
        m_host.Wait(2.5);
        Assert.Equal("c", m_host.Field.PrimarySelectedCell!.Data.SymbolData.ResultValue);
    }

    [Theory]
    [InlineData("v=[1-[0-1]]", "ab cde fg")]
    [InlineData("t=code v=[1-b]", "ab cde fg")]
    [InlineData("v=[1-[0-1]]", "ab cde")]
    [InlineData("t=code v=[1-b]", "ab cde")]
    public void A_word_may_be_typed_while_its_curtain_goes_up(string parameters, string words)
    {
        m_host.Begin($"<curtain {parameters}></curtain>{words}");
        // These letters go to wherever the selection is, with only a short step after each, so the
        // c comes before the curtain is gone. It must neither get lost nor count as a mistake.
        foreach (var letter in "abcde")
        {
            m_host.Screen.Keyboard.InvokeEventClickedKeyboard($"{letter}");
            m_host.Step(5);
        }
        Assert.StartsWith("abcde", m_host.Letters);
        Assert.Equal(0, m_host.Screen.Counter.UsedCount);
    }

    [Theory]
    [InlineData("v=[1-[2-1]]")]
    [InlineData("t=code v=[1-g]")]
    public void A_word_that_was_typed_below_a_curtain_waits_while_the_level_is_lost(string parameters)
    {
        m_host.Begin($"<curtain {parameters}></curtain>ab cde fg hi");
        // Word 1 opens only by "fg", but its letters are typed before that. They are kept and not
        // yet written when three mistakes lose the level, so the board still has its gap.
        foreach (var letter in "abcdefg") m_host.Screen.Keyboard.InvokeEventClickedKeyboard($"{letter}");
        for (var i = 0; i < 3; i++) m_host.Screen.Counter.ProcessUserStep(isMistake: true);
        m_host.Wait(2.5);
        Assert.Equal("ab___fg__", m_host.Letters);
        m_host.Screen.Counter.CurrentFieldCounter!.ProcessRevive(byOffer: false);
        m_host.Screen.Keyboard.InvokeEventClickedKeyboard("h");
        // After the revive the kept letters are on the board, and the h lands in the next word.
        Assert.Equal("abcdefgh_", m_host.Letters);
    }

    [Theory]
    [InlineData("v=[9-[0-1]]", "1 keys, -, -, -")]
    [InlineData("v=[1-[9-1]]", "-, -, -, -")]
    [InlineData("v=[1-[0-1]][2-[0-1]]", "1 keys, _, -, -")]
    [InlineData("t=code v=[9-a][1-b]", "-, b, -, -")]
    public void A_word_that_is_missing_or_taken_is_told_and_locks_nobody_out(string parameters, string expected)
    {
        // Word 9 does not exist. A curtain whose key could never be found is not made, since its
        // word would stay locked for good. A word that already carries a key for one curtain
        // cannot carry one for another, so word 2 stays open. Correct entries beside a wrong one
        // still work.
        m_host.Begin($"<curtain {parameters}></curtain>{Words}");
        Assert.Equal(expected, Curtains());
        Assert.Contains("missing or taken", Assert.Single(m_host.Errors));
        m_host.Errors.Clear();
    }

    [Fact]
    public void Switched_off_there_are_none()
    {
        // Set after the constructor, which switches it on again for the next test.
        m_host.Container.Resolve<WordCurtainConfig>().RemoteData.IsEnabled = false;
        m_host.Begin($"<curtain v=[1-[0-1]]></curtain>{Words}");
        Assert.Equal("-, -, -, -", Curtains());
    }

    /// <summary>
    /// The count is the largest odd number of whole stripes that fits, and at least one: 2.5 widths
    /// give 1, and 4.9 give 3.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 1)]
    [InlineData(2.5f, 1)]
    [InlineData(3, 3)]
    [InlineData(4.9f, 3)]
    public void Stripes_are_odd_in_number(float widths, int expected) => Assert.Equal(expected, NumericWordCurtainWidget.CountStripes(widths * 37, 37));

    void Type(string letters)
    {
        // Takes the first cell with that answer, so "a" is typed in word 0 and never in the last
        // word.
        foreach (var letter in letters) m_host.Type(m_host.Cells.FindIndex(cell => cell.Data.SymbolData.ResultValue == $"{letter}"), $"{letter}");
    }

    /// <summary>
    /// A code curtain may still have its widget after it has opened, so HasLocker decides; an open
    /// word is a "-". A key is told before a curtain.
    /// </summary>
    string Curtains() => string.Join(", ", m_host.Field.GetWordsControllers().Select(word => word.CurtainWidget switch
    {
        CrystalWordKeyWidget key => $"{key.KeyItems.Count} keys",
        CrystalWordCurtainWidget curtain => string.Concat(curtain.Node.FindAllBelow<CrystalWordCurtainItemWidget>().Select(slot => slot.m_iconImage.Enabled ? 'x' : '_')),
        NumericWordCurtainWidget curtain when word.HasLocker() => string.Concat(curtain.Node.FindAllBelow<NumericWordCurtainIndexWidget>().Select(LetterOf)),
        _ => "-",
    }));

    /// <summary>
    /// The widget only knows a number. The level data leads back to its letter, which is written as
    /// a capital once it is found.
    /// </summary>
    string LetterOf(NumericWordCurtainIndexWidget number)
    {
        var letter = m_host.Field.LevelData!.GetSymbolsList().First(symbol => symbol.Index == number.Index).Symbol;
        return number.IsUnlocked ? letter.ToUpperInvariant() : letter;
    }
}
