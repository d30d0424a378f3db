using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;
using Zarnock.Testing;
using Zarnock.Tools.Content;

namespace Zarnock.Game.Tests.Play;

/// <summary>The baker proves on a model of the board that thinking solves each level. The proof holds as far as the real board is like it.</summary>
public sealed class ShippedLevelTests(LevelHost host) : IClassFixture<LevelHost>
{
    [Fact]
    public void Every_level_is_won_the_way_the_baker_found_and_shows_all_that_this_relies_on()
    {
        var campaign = new Campaign(SourceFile.Beside("../../../content/quotes/campaign.en.txt"));
        // Mixing the sounds of thousands of letters would take as long as all the rest.
        host.Container.Resolve<IAudioManager>().IsSoundActive = false;
        host.Container.Resolve<WordCurtainConfig>().RemoteData.IsEnabled = true;
        var won = new List<string>();
        host.Container.Signals.Subscribe<LevelEndSignal>(end => won.Add(end.IsWin ? end.LevelId : "lost"));

        LevelVariant[] variants = [.. LevelBaker.MakeLevels(campaign)];
        foreach (var (level, variant) in campaign.Levels.Zip(variants))
        {
            var levelData = new EndlessLevelData { LevelVariant = variant };
            host.Open(levelData);
            Play(level);
            foreach (var stage in level.LaterStages)
            {
                host.Save.CompleteStage();
                host.Leave();
                host.Open(levelData);
                Play(stage);
            }
            host.LeaveForGood();
        }
        Assert.Equal(variants.Select(variant => variant.Id), won);
        Assert.Empty(host.Errors);
    }

    void Play(Campaign.Level board)
    {
        // This starts the bombs, and explains nothing.
        host.Present(ELevelPreviewTrigger.ChangeFieldSize);
        var cells = Enumerable.Range(0, board.Mask.Length).Where(place => board.Mask[place] != ' ').Zip(host.Cells).ToDictionary();
        var (model, pad) = (new ModelBoard(board.Saying, board.Mask), host.Field.Node.FindBelow<CipherSheetGameplayWidget>()!);
        foreach (var move in board.Solution.Moves)
        {
            // A curtain takes a moment to open.
            if (cells.Any(cell => cell.Value.Word.CurtainWidget is { IsLocker: true } && !model.IsCovered(cell.Key))) host.Wait(2.5);
            foreach (var (place, cell) in cells)
                if ((model.CanBeFilled(place), model.ShowsNumber(place)) != (cell.IsSelectable(), ShowsNumber(cell)) && !IsNeedless(cell))
                    Assert.Fail($"The model is wrong about place {place} of \"{board.TaggedMask}\" at {host.Letters}.");
            Assert.Equal(model.TopSheet, string.Concat(pad.TopSheet?.SymbolDataList.Select(pair => pair.Symbol) ?? []));

            cells[move].OnCellClick();
            host.Screen.Keyboard.GetKeyboardButton(board.Saying.Text[move].ToString())!.Button.Click();
            model.Fill(move);
        }
    }

    /// <summary>Or will, once what lay on it has flown off. Blots are left aside: they move on.</summary>
    static bool ShowsNumber(CellController cell) => !cell.HasLockerOnCell()
        && cell is { Data.IsPunctuation: false, IsLongWordCell: false, IsHideCellIndex: false, StickerController: null, FogWidget: null or { IsCompleted: true } };

    /// <summary>Nobody looks for the number of a letter that is found everywhere.</summary>
    static bool IsNeedless(CellController cell) => cell.IsCompleted() && !cell.HasSecret();
}
