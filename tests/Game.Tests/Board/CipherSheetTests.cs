/*
 * Checks the sheets of letters that a level shows beside its board, one after the other. The tests
 * look at the top sheet, the letters on the board and the room left for it, and compare a level
 * begun anew with one opened again. The host is shared, so Dispose leaves the level and expects no
 * errors.
 */
using Zarnock.Game.Board;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Tests.Play;

namespace Zarnock.Game.Tests.Board;

public sealed class CipherSheetTests(LevelHost host) : IClassFixture<LevelHost>, IDisposable
{
    /// <summary>
    /// Looked up at each use, because every level that is opened may bring another widget.
    /// </summary>
    CipherSheetGameplayWidget Pad => host.Field.Node.FindBelow<CipherSheetGameplayWidget>()!;
    string TopSheet => string.Concat(Pad.TopSheet?.SymbolDataList.Select(pair => pair.Symbol) ?? []);

    public void Dispose()
    {
        host.Leave();
        Assert.Empty(host.Errors);
    }

    [Theory]
    [InlineData("<cipher_list></cipher_list>sat tea bee eat on.", "aeost", "p1=[e,a,t,s], p2=[o]", "______________.")]
    [InlineData("<cipher_list></cipher_list>Teas at six", "aest", "p1=[a,t,s]", "teas_____")]
    [InlineData("<cipher_list></cipher_list>Teas in", "aest", "", "teas__")]
    [InlineData("<cipher_list l=xzi,e,sixat></cipher_list>Teas at six", "aest", "p1=[x,i], p2=[s,i,x,a]", "teas_____")]
    [InlineData("<cipher_list l=sixa></cipher_list><ciphers set=[100-999]></ciphers>at six", "", "p1=[s,i,x]", "_____")]
    public void Given_letters_move_to_the_sheets(string text, string given, string sheets, string board)
    {
        // Without a list the given letters fill sheets of four, the most frequent first: e stands
        // four times, a and t three times, then s, and o goes to the second sheet. In
        // "xzi,e,sixat" the z is not in the text, the only e is already on the board, and the last
        // sheet ends after four letters.
        host.Begin(text, given);
        var report = new CipherAnalyticsEventParametersProvider(host.Container.Resolve<CipherSheetController>())
            .GetEventParameters(EAnalyticsEvent.StartLevel, host.Field.LevelData!)!;
        Assert.Equal((sheets, board), (report["cipher_lists"], host.Letters));
    }

    [Fact]
    public void A_sheet_goes_when_each_of_its_letters_is_found_and_the_board_takes_the_room_of_the_last()
    {
        const string Text = "<cipher_list l=ab,c,d,e></cipher_list>abc dea xyz", Given = "abcde";
        host.Begin("abc");
        // The upper edge of a board without sheets is the measure for the comparisons below.
        var top = host.Field.ScrollRoot.OffsetMax.Y;
        host.Leave();
        host.Begin(Text, Given);
        host.Type(0, "a");
        // The c belongs to the second sheet and is found too early. Once b completes the first,
        // that sheet is passed over and d comes up. One place for each letter is enough: the
        // second a is still open.
        host.Type(2, "c");
        host.Type(1, "q");
        Assert.Equal("ab", TopSheet);
        host.Type(1, "b");
        Assert.Equal("d", TopSheet);

        host.Leave();
        host.Open(Text, Given);
        // While a sheet is left the board begins 109 lower.
        Assert.Equal(("d", "abc______", top - 109), (TopSheet, host.Letters, host.Field.ScrollRoot.OffsetMax.Y));
        host.Type(3, "d");
        host.Type(4, "e");
        host.Wait(1.5);
        // Five of the nine letters are typed, and the room is given back after the last sheet.
        Assert.Equal(("", top, 5 / 9f), (TopSheet, host.Field.ScrollRoot.OffsetMax.Y, host.Save.Progress));

        // A board that is begun anew has all its sheets again.
        host.Leave();
        host.Begin(Text, Given);
        Assert.Equal("ab", TopSheet);
    }

    [Fact]
    public void A_level_that_is_taken_up_again_has_its_sheets()
    {
        const string Text = "<cipher_list></cipher_list>sat tea bee eat on.", Given = "aeost";
        host.Begin(Text, Given);
        host.Type(0, "s");
        // A letter that was found stays on its sheet until the whole sheet goes.
        Assert.Equal("eats", TopSheet);

        host.Leave();
        host.Open(Text, Given);
        Assert.Equal(("eats", "s_____________."), (TopSheet, host.Letters));
    }

    [Fact]
    public void A_level_that_was_lost_when_the_game_closed_is_forgotten()
    {
        var controller = host.Container.Resolve<CipherSheetController>();
        foreach (var level in (string[])["lost", "revived"])
        {
            controller.UpdateCurrentSheetIndex(level, 1);
            host.Container.Signals.Fire(new LevelFailedStatusChangedSignal(level, IsLevelFailed: true));
        }
        host.Container.Signals.Fire(new LevelFailedStatusChangedSignal("revived", IsLevelFailed: false));
        // Called by hand as it would be after loading. Of the two failed levels only "revived" was
        // taken back, so "lost" loses its index, and -1 stands for none.
        controller.PostLoadInit();
        Assert.Equal((-1, 1), (controller.GetCurrentSheetIndex("lost"), controller.GetCurrentSheetIndex("revived")));
    }
}
