using System.Text.RegularExpressions;
using Halvane;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Board;
using Zarnock.Game.Levels;
using Zarnock.Game.Tests.Play;
using Zarnock.Player;
using Zarnock.Testing;
using Zarnock.Tools.Content;

namespace Zarnock.Game.Tests.Board;

public sealed class NumberSizeTests(LevelHost host) : IClassFixture<LevelHost>
{
    /// <summary>How high the digits of the game's letters are, of their size.</summary>
    const float DigitHeight = 0.714f;

    [Fact]
    public void The_numbers_of_every_saying_can_be_read_on_a_small_screen()
    {
        var (small, usual) = (ScaleOn(1366, 768), ScaleOn(1920, 1080));
        var faults = new List<string>();
        var sayings = Directory.GetFiles(SourceFile.Beside("../../../content/quotes"), "*.txt").SelectMany(Saying.ReadAll);
        // Boards scroll: only the mechanics and the length of the numbers change their size, and the longest saying has the longest numbers.
        foreach (var saying in sayings.GroupBy(DescribeMechanics).Select(static kind => kind.MaxBy(static saying => saying.LetterCount)!))
        {
            // What a bomb needs to know, only the baked levels tell.
            host.Open(LevelScreen.Level(Regex.Replace(saying.Written, "</?bomb[^>]*>", ""), given: ""));
            var numbers = host.Field.Node.FindAllBelow<Glyphora>().FindAll(static text => text.Enabled && text.CleanText.ContainsAnyInRange('0', '9'));
            var inFog = saying.TagsOf(LevelTags.Fog).Sum(static fog => fog.ReadNumber(0, 100, "p") ?? 0);
            if (numbers.Count < saying.LetterCount * Math.Min(100 - inFog, 33) / 100) faults.Add($"Most of \"{saying.Written}\" has no numbers.");
            foreach (var number in numbers)
            {
                var node = number.Node;
                var unit = (node.TransformPoint(new(0, 1, 0)) - node.TransformPoint(default)).Y;
                var height = number.FontSize * DigitHeight * unit;
                if (height * small < 10 || height * usual < 14)
                    faults.Add($"{number.CleanText} of \"{saying.Written}\" is {height * small:0.0} and {height * usual:0.0} pixels high.");
            }
            host.LeaveForGood();
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
        Assert.Empty(host.Errors);
    }

    static string DescribeMechanics(Saying saying) =>
        string.Join(' ', saying.Tags.Select(static tag => tag.Tag == LevelTags.Ciphers ? tag.Parameters["set"] : tag.Tag).Distinct().Order());

    static float ScaleOn(int width, int height) => SdlWindow.SizeOn(new(width, height), new(1080, 2332)).Y / UiScreen.ReferenceSize.Y;
}
