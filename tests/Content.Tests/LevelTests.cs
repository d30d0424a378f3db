using System.Runtime.CompilerServices;
using Zarnock.Game.Levels;
using Zarnock.Tools.Content;

namespace Zarnock.Content.Tests;

public sealed class LevelTests
{
    /// <summary>Tells the last thought, or null when the player can't finish.</summary>
    [Theory]
    [InlineData("Equal numbers need no thought", "My dog and my hat", "My #og and m# h#t", "")]
    [InlineData("A word that nothing else fits", "An apple a day", "An appl# # day", "appl#: apple")]
    [InlineData("Two words that suit each other", "Her one hat is on", "Her o#e hat is o#", "o#e and o#: one")]
    [InlineData("Several words fit", "A cat sat on a mat", "A #at sat on a mat", null)]
    [InlineData("The word that comes to mind is another", "My ankle", "My an#le", null)]
    public void A_player_thinks_with_numbers_and_words(string why, string text, string mask, string? last)
    {
        var solution = new PlayerModel(text, WordList.English).Solve(mask);
        Assert.True(last == (solution.IsSolvable ? solution.Steps.LastOrDefault()?.Thought ?? "" : null), $"{why}: {string.Join("; ", solution.Steps)}");
    }

    [Fact]
    public void The_campaign_can_be_solved_and_gets_harder_from_bundle_to_bundle()
    {
        var campaign = new Campaign(Path.Combine(Path.GetDirectoryName(ThisFile())!, "../../content/quotes/campaign.en.txt"));
        Assert.InRange(campaign.Levels.Count, 120, 10_000);
        Assert.DoesNotContain(campaign.Levels, level => level.IsNew);
        var efforts = campaign.Levels.Chunk(10).Select(bundle => bundle.Average(level => level.Solution.Effort)).ToArray();
        Assert.Equal(efforts.Order(), efforts);
        Assert.All(campaign.Difficulties.Take(10), difficulty => Assert.Equal(ELevelDifficulty.Easy, difficulty));
        Assert.Equal([ELevelDifficulty.Easy, ELevelDifficulty.Hard, ELevelDifficulty.VeryHard], campaign.Difficulties.Distinct().Order());
    }

    static string ThisFile([CallerFilePath] string path = "") => path;
}
