using System.Runtime.CompilerServices;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;
using Zarnock.Tools.Content;

namespace Zarnock.Game.Tests.Play;

/// <summary>The baker proves on a model of the board that thinking solves each level. The proof holds as far as the real board is like it.</summary>
public sealed class ShippedLevelTests(LevelHost host) : IClassFixture<LevelHost>
{
    [Fact]
    public void Every_level_is_won_the_way_the_baker_found_and_shows_all_that_this_relies_on()
    {
        var campaign = new Campaign(Path.Combine(Path.GetDirectoryName(ThisFile())!, "../../../content/quotes/campaign.en.txt"));
        // Mixing the sounds of thousands of letters would take as long as all the rest.
        host.Container.Resolve<IAudioManager>().IsSoundActive = false;
        var won = new List<string>();
        host.Container.Signals.Subscribe<LevelEndSignal>(end => won.Add(end.IsWin ? end.LevelId : "lost"));
        LevelVariant[] variants = [.. LevelBaker.MakeLevels(campaign)];
        foreach (var (level, variant) in campaign.Levels.Zip(variants))
        {
            host.Open(new EndlessLevelData { LevelVariant = variant });
            var cells = Enumerable.Range(0, level.Mask.Length).Where(place => level.Mask[place] != ' ').Zip(host.Cells).ToDictionary();
            var model = new ModelBoard(level.Saying, level.Mask);
            foreach (var move in level.Solution.Moves)
            {
                foreach (var (place, cell) in cells)
                    if ((model.CanBeFilled(place), model.ShowsNumber(place)) != (cell.IsSelectable(), ShowsNumber(cell)) && !IsNeedless(cell))
                        Assert.Fail($"The model is wrong about place {place} of \"{variant.LevelTextEncrypted}\" at {host.Letters}.");
                cells[move].OnCellClick();
                host.Screen.Keyboard.GetKeyboardButton(level.Saying.Text[move].ToString())!.Button.Click();
                model.Fill(move);
            }
            host.Leave();
        }
        Assert.Equal(variants.Select(variant => variant.Id), won);
        Assert.Empty(host.Errors);
    }

    /// <summary>Or will, once what lay on it has flown off. Blots are left aside: they move on.</summary>
    static bool ShowsNumber(CellController cell) => !cell.HasLockerOnCell()
        && cell is { Data.IsPunctuation: false, IsLongWordCell: false, IsHideCellIndex: false, StickerController: null, FogWidget: null or { IsCompleted: true } };

    /// <summary>Nobody looks for the number of a letter that is found everywhere.</summary>
    static bool IsNeedless(CellController cell) => cell.IsCompleted() && !cell.HasSecret();

    static string ThisFile([CallerFilePath] string path = "") => path;
}
