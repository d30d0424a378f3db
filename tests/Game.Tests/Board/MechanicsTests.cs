using Zarnock.Engine.Composition;
using Zarnock.Game.Board;
using Zarnock.Game.Play;
using Zarnock.Game.Rewards;
using Zarnock.Game.Tests.Play;

namespace Zarnock.Game.Tests.Board;

/// <summary>What lies on a board, from where the level's text puts it to where the player's letters take it away.</summary>
public sealed class MechanicsTests(LevelHost host) : IClassFixture<LevelHost>, IDisposable
{
    public void Dispose()
    {
        host.Leave();
        Assert.Empty(host.Errors);
    }

    [Fact]
    public void A_lock_that_a_booster_eases_is_opened_by_the_next_letter_already()
    {
        const string Text = "<lock set=[1-2]>cat</lock>";
        host.Begin(Text);
        host.Cells[1].CellLockerController.Blocker!.PlayDoubleLockerRevealAnimation(startDelay: 0.3f);
        host.Screen.Initializer.SaveLevelData.OriginalText.Clear();
        host.Container.Resolve<SignalBus>().TryFire<LevelForceSaveSignal>();
        Assert.Equal((1, 1), (host.Save.OriginalText[1].BlockerData!.StartLockCount, host.Save.OriginalText[1].BlockerData!.CurrentLockCount));
        host.Type(0, "c");
        host.Wait(3);
        Assert.False(host.Cells[1].HasLockerOnCell());
    }

    [Fact]
    public void A_lock_opens_when_both_its_neighbours_are_found()
    {
        const string Text = "<lock set=[1-2]>cat</lock> tac";
        List<BlockerUnlockData> opened = [];
        var bus = host.Container.Resolve<SignalBus>();
        using var subscription = bus.Listen<LockerUnlockedSignal>(signal => opened.Add(signal.UnlockData));
        host.Begin(Text);
        host.Cells[1].OnCellClick();
        Assert.Equal(0, host.Field.PrimarySelectedCell?.Data.Index);
        host.Type(0, "c");
        // It is passed over on the way to the next cell.
        Assert.Equal(2, host.Field.PrimarySelectedCell?.Data.Index);
        host.Wait(1);
        Assert.All(host.Cells[1].CellLockerController.Blocker!.m_circles, light => Assert.Equal(0, light.Rect.AnchoredPosition.Y));
        host.Leave();

        host.Open(Text);
        var halfOpen = host.Cells[1].CellLockerController.Blocker!;
        Assert.Equal((2, 1), (halfOpen.LockCount, halfOpen.CurrentUnlockCount));
        // A lesson that has shown it leaves its light on.
        halfOpen.SetActiveTutorial(true);
        halfOpen.SetActiveTutorial(false);
        Assert.Single(halfOpen.m_circles, light => light.Color == halfOpen.GetUnlockColor());
        host.Type(2, "t");
        Assert.False(host.Cells[1].HasLockerOnCell());
        host.Wait(2);
        // The move that opens it is not counted yet.
        Assert.Equal([(2, 1, 1)], opened.Select(data => (data.LockCount, data.CellIndex, data.Turn)));
    }

    [Fact]
    public void The_first_letter_is_found_again_when_it_is_the_only_one_left()
    {
        host.Begin("cat");
        host.Type(1, "a");
        host.Type(2, "t");
        host.Wait(2);
        host.Field.DeselectCells();
        host.Field.SelectNextEmptyCell();
        Assert.Equal(0, host.Field.PrimarySelectedCell?.Data.Index);
    }

    [Fact]
    public void Locks_that_may_stand_anywhere_can_be_opened()
    {
        host.Begin("<lock n1=3 n2=2>the harbour</lock> lights go out one after another", given: "h");
        var locked = host.Cells.FindAll(cell => cell.HasLockerOnCell());
        Assert.Equal([1, 1, 1, 2, 2], locked.Select(cell => cell.CellLockerController.Blocker!.LockCount).Order());
        foreach (var cell in locked)
        {
            var index = cell.Word.Cells.IndexOf(cell);
            CellController[] neighbours = [cell.Word.Cells[index - 1], cell.Word.Cells[index + 1]];
            Assert.DoesNotContain(neighbours, neighbour => neighbour.HasLockerOnCell());
            Assert.True(neighbours.Count(neighbour => !neighbour.IsCompleted()) >= cell.CellLockerController.Blocker!.LockCount);
        }
    }

    [Fact]
    public void Stickers_fall_off_for_good_when_their_cell_gets_a_letter()
    {
        const string Text = "a <hs>lamp</hs> on";
        host.Begin(Text);
        host.Type(1, "l");
        host.Leave();
        host.Open(Text);
        Assert.Equal([2, 3, 4], host.Cells.FindAll(cell => cell.StickerController is not null).Select(cell => cell.Data.Index));
    }

    [Fact]
    public void A_letter_with_a_colour_of_its_own_has_it_whatever_its_cell_showed_before()
    {
        host.Begin("<color c=B0304A>rose</color> tea", given: "r");
        var color = host.Cells[0].m_value.Color;
        host.Cells[0].PlayRemoveAnimation(onComplete: null);
        // Somebody types on after a slip.
        host.Type(1, "q");
        host.Screen.Keyboard.InvokeEventClickedKeyboard("x");
        host.Wait(2);
        host.Type(0, "r");
        host.Type(1, "o");
        host.Wait(1);
        Assert.Equal([color, color], host.Cells[..2].Select(cell => cell.m_value.Color));
    }

    [Fact]
    public void A_word_below_a_plate_can_be_chosen_once_enough_letters_are_found()
    {
        host.Begin("on <block n=2>ice</block> now");
        host.Cells[2].OnCellClick();
        Assert.True(host.Cells[2].Word.HasLocker());
        host.Type(0, "o");
        host.Type(1, "n");
        host.Wait(2);
        host.Cells[2].OnCellClick();
        Assert.Equal((false, 2), (host.Cells[2].Word.HasLocker(), host.Field.PrimarySelectedCell?.Data.Index));
    }

    [Fact]
    public void A_word_has_one_plate_however_many_are_laid_on_it()
    {
        host.Begin("on <block n=9>i</block><block n=1>ce</block> now");
        Assert.Equal(1, Assert.Single(host.Cells[2].Word.Node.FindAllBelow<WordBlocker>()).BlockCounter);
    }

    [Fact]
    public void Blots_wander_until_their_cell_is_solved()
    {
        host.Begin("<blots n=2>old harbour</blots>");
        var before = Blots();
        var free = host.Cells.First(cell => !cell.HasDynamicCipherBlocker);
        host.Type(free.Data.Index, free.Data.SymbolData.ResultValue);
        Assert.Equal((2, 2), (before.Count, Blots().Count));
        Assert.Empty(before.Intersect(Blots()));
        while (Blots() is [var cell, ..]) host.Type(cell.Data.Index, cell.Data.SymbolData.ResultValue);
        host.Wait(1);
        Assert.All(host.Cells.Where(cell => !cell.IsCompleted()), cell => Assert.Equal(1, cell.CipherController.CanvasGroup.Alpha));

        List<CellController> Blots() => host.Cells.FindAll(cell => cell.HasDynamicCipherBlocker);
    }

    [Fact]
    public void A_blot_arrives_where_it_was_sent_though_the_next_letter_leaves_it_nowhere_to_go()
    {
        host.Begin("<blots n=1>sea</blots>");
        for (var i = 0; i < 2; i++)
        {
            var bare = host.Cells.First(cell => !cell.IsCompleted() && !cell.HasDynamicCipherBlocker);
            host.Type(bare.Data.Index, bare.Data.SymbolData.ResultValue);
        }
        host.Wait(1);
        var last = host.Cells.Single(cell => !cell.IsCompleted());
        Assert.NotNull(last.Node.FindBelow<DynamicCipherBlockerView>());
        Assert.Equal(0, last.CipherController.CanvasGroup.Alpha);
    }

    [Fact]
    public void No_number_lights_up_below_a_blot_that_a_mistake_has_moved()
    {
        host.Boosters.Active[EGameBoosterType.HighlightSameCiphers] = 1;
        host.Begin("<blots n=2>nnn nnn nn</blots>");
        host.Container.Signals.TryFire(new LevelEnterSignal(host.Field.LevelId));
        // The first one frees the selected cell.
        host.Type(0, "x");
        host.Type(0, "x");
        Assert.All(host.Cells, cell => Assert.True(cell.m_selectedCellImage.Alpha == 0 || cell.CanHighlight()));
        host.Boosters.Active.Clear();
    }

    [Theory]
    [InlineData("p=50", "one two six ten", 0, 6)]
    [InlineData("p=50 w=[3]", "of one in two", 2, 3)]
    [InlineData("p=50 dir=1 w=[2,4]", "on two in four", 7, 4)]
    [InlineData("p=50 dir=2", "no end", 2, 3)]
    [InlineData("p=500", "no end", 0, 5)]
    [InlineData("dir=1", "no end", 0, 0)]
    public void Fog_lies_on_a_share_of_the_words(string parameters, string text, int first, int count)
    {
        host.Begin($"<fog {parameters}>{text}</fog>");
        Assert.Equal(Enumerable.Range(first, count), Foggy());
    }

    [Fact]
    public void Fog_lies_as_before_when_a_level_is_opened_again_and_lifts_beside_a_found_letter()
    {
        const string Text = "<fog p=100>sea</fog> gull";
        host.Begin(Text);
        host.Type(1, "e");
        host.Leave();
        host.Open(Text);
        Assert.Equal([3, 4, 5, 6], Foggy());
        host.Type(4, "u");
        Assert.False(host.Cells[3].CipherController.Node.ActiveSelf);
        host.Wait(1);
        Assert.Equal((true, 1), (host.Cells[3].CipherController.Node.ActiveSelf, host.Cells[3].CipherController.CanvasGroup.Alpha));
        Assert.Equal([6], Foggy());
    }

    [Fact]
    public void Fog_on_the_chosen_cell_looks_chosen_also_when_it_is_chosen_again_or_was_offered_to_a_hint()
    {
        host.Begin("<fog p=100>sea</fog>");
        var (cell, fog) = (host.Cells[1], host.Cells[1].FogWidget!);
        foreach (var choose in (Action[])[cell.OnCellClick, cell.OnCellClick, () => cell.SetActiveHintRoot(true), () => cell.SetActiveHintRoot(false)]) choose();
        Assert.Equal(fog.m_selectedColor, fog.m_lines[0].Image.Color);
        host.Cells[0].OnCellClick();
        Assert.NotEqual(fog.m_selectedColor, fog.m_lines[0].Image.Color);
    }

    [Fact]
    public void Thick_fog_lifts_where_the_same_letter_stands()
    {
        var settings = host.Container.Resolve<CellFogRemoteConfig>().RemoteData;
        settings.FogType = ECellFogType.Hard;
        host.Begin("<fog p=100>tea at</fog>");
        host.Type(4, "t");
        host.Wait(1);
        settings.FogType = ECellFogType.Light;
        Assert.Equal([1, 2, 3], Foggy());
    }

    [Theory]
    [InlineData("<lock set=[99-1][1-1]></lock>sea gull", "There is no place for the lock [99-1]")]
    [InlineData("<fog p=100 w=three></fog>sea gull", "The lengths of foggy words")]
    public void What_a_tag_gets_wrong_is_told_and_the_rest_of_it_holds(string text, string error)
    {
        host.Begin(text);
        Assert.True(host.Cells[1].HasMechanicsOnCell());
        Assert.StartsWith(error, Assert.Single(host.Errors));
        host.Errors.Clear();
    }

    List<int> Foggy() => host.Cells.FindAll(cell => cell.FogWidget is not null).ConvertAll(cell => cell.Data.Index);

    [Theory]
    [InlineData("3", 10, 3)]
    [InlineData("50%", 5, 2)]
    [InlineData("50%", 7, 4)]
    [InlineData("%", 7, 0)]
    [InlineData("many", 7, 0)]
    public void Letters_without_numbers_are_counted_or_a_share(string value, int letters, int expected) =>
        Assert.Equal(expected, AutoHideIndexGenerator.GetAmount(value, letters));
}
