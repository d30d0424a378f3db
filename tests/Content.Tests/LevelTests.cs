using Zarnock.Engine.Platform;
using Zarnock.Game.Levels;
using Zarnock.Testing;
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
    [InlineData("A word that is given whole shows no numbers", "Each cat sat", "Each #at sat", null)]
    [InlineData("A sticker takes the number away", "A <hs>c</hs>at can", "A #at can", null)]
    [InlineData("Fog lifts beside a found letter", "<fog p=50></fog>Pet apple", "##t appl#", "appl# and p#t: apple")]
    [InlineData("Fog that nothing lifts", "<fog p=50></fog>Pet apple", "P#t appl#", null)]
    [InlineData("A plate that never breaks", "My dog and my <block n=2>hat</block>", "My #og and my h#t", null)]
    [InlineData("A plate that breaks in time", "My dog and my <block n=1>hat</block>", "My #og and my h#t", "")]
    [InlineData("A bomb is seen to first", "My dog and my h<bomb n=3>a</bomb>t", "My #og and m# h#t", "")]
    [InlineData("A bomb that takes thinking, after all else", "An app<bomb n=3>l</bomb>e a day", "An app#e # day", null)]
    [InlineData("A curtain whose key is found", "My <key n=1>dog</key> and my <curtain>hat</curtain>", "My #og and my h#t", "")]
    [InlineData("A curtain that waits for what is behind it", "My dog and my <curtain l=a>hat</curtain>", "My #og and my h#t", null)]
    [InlineData("Sheets tell numbers, one after another", "<cipher_list></cipher_list>My dad and I", "My d## an# I", "")]
    public void A_player_thinks_with_numbers_and_words(string why, string text, string mask, string? last)
    {
        var saying = new Saying("", text, 1);
        var solution = new PlayerModel(saying, WordList.English).Solve(new ModelBoard(saying, mask));
        Assert.True(last == (solution.IsSolvable ? solution.Steps.LastOrDefault()?.Thought ?? "" : null), $"{why}: {string.Join("; ", solution.Steps)}");
    }

    [Theory]
    [InlineData("c<lock n=2>a</lock>t", "c##", "###")]
    [InlineData("c<hs>a</hs>t", "#a#", "c#t")]
    [InlineData("a <block n=1>cat</block> sat", "# cat s#t", "# c#t s#t")]
    [InlineData("<color c=000000>cats</color> sat", "cats s#t", "c#ts s#t")]
    [InlineData("<color c=000000>cats</color> sat", "c### s#t", "c##s s#t")]
    [InlineData("<fog p=50></fog>to toe", "## toe", "## ##e")]
    [InlineData("<hide n=1></hide>to toe", "t# #oe", "#o #oe")]
    [InlineData("<blots n=1></blots>tot toot", "t#t #oot", "t## ##ot")]
    [InlineData("c<bomb n=5>a</bomb>t", "#a#", "c#t")]
    [InlineData("<key n=1>big</key> <curtain>cat</curtain>", "big c##", "b## c##")]
    [InlineData("big <curtain l=i>cat</curtain>", "#ig c##", "b#g c##")]
    [InlineData("<cipher_list></cipher_list>big cat", "b## c##", "bi# ca#")]
    public void A_mask_must_leave_a_mechanic_something_to_do(string text, string idle, string fitting)
    {
        var saying = new Saying("", text, 1);
        Assert.NotEmpty(new ModelBoard(saying, idle).Slips);
        Assert.Empty(new ModelBoard(saying, fitting).Slips);
    }

    [Theory]
    [InlineData("p#n#i#s.", true)]
    [InlineData("c#unt", true)]
    [InlineData("C##t,", true)]
    [InlineData("#uck", true)]
    [InlineData("co#t", false)]
    [InlineData("F###", true)]
    [InlineData("Wa###d", true)]
    [InlineData("##s#", false)]
    [InlineData("sexton", false)]
    [InlineData("F####n#", true)]
    [InlineData("w###i##", false)]
    [InlineData("F## m#.", true)]
    [InlineData("F## ##.", false)]
    [InlineData("Se#", true, SystemLanguage.German)]
    [InlineData("#ука", true, SystemLanguage.Russian)]
    public void Letters_that_are_given_spell_nothing_that_nobody_wrote(string word, bool isMisread, SystemLanguage language = SystemLanguage.English) =>
        Assert.Equal(isMisread, Misreading.FindSlips($"we# {word}", language).Any());

    [Theory]
    [InlineData("My wife hangs out the tablecloth when supper is ready.", "MY WIFE HANGS")]
    [InlineData("My wife waves the tablecloth when supper is ready.")]
    public void Rows_that_end_before_what_happens_are_shown_to_whoever_writes_them(string text, params string[] rows) => Assert.Equal(rows, LoneRows.FindIn(text));

    [Fact]
    public void Every_saying_has_its_masks_written_down()
    {
        var content = SourceFile.Beside("../../content");
        var unwritten =
            from found in Baker.All.SelectMany(baker => baker.FindSayings(baker.Find(content)))
            let masks = MaskFile.Read(MaskFile.PathOf(found.File))
            // Where there is no plan for all, there is a mask for each kind of player.
            let needed = found.Plan is null ? 4 : 1
            from saying in Saying.ReadAll(found.File)
            where (masks.GetValueOrDefault(saying.Written)?.Count ?? 0) < needed
            select $"{Path.GetFileName(found.File)}({saying.Line}): {saying.Written}";
        Assert.True(!unwritten.Any(), $"""
            New or changed sayings need their masks written down, with
                dotnet run --project tools/Content -- masks content
            {string.Join('\n', unwritten)}
            """);
    }

    [Fact]
    public void The_campaign_can_be_solved_and_gets_harder_from_bundle_to_bundle()
    {
        var campaign = new Campaign(SourceFile.Beside("../../content/quotes/campaign.en.txt"));
        Assert.InRange(campaign.Levels.Count, 530, 10_000);
        // The first thirteen bundles rise. Those after them are never harder than their last one, and take more as the year goes on.
        // One that is not full yet says little.
        var efforts = campaign.Levels.Chunk(10).Where(bundle => bundle.Length == 10).Select(bundle => bundle.Average(level => level.Effort)).ToArray();
        var most = efforts[12];
        Assert.All(efforts.Index(), bundle =>
        {
            var least = bundle.Index switch { 0 => 0, < 13 => efforts[bundle.Index - 1], _ => 0.75f * most };
            Assert.True(bundle.Item >= least && bundle.Item <= most, $"""
                The levels from {10 * bundle.Index + 1} to {10 * bundle.Index + 10} take {bundle.Item:0.0} of work on average, and should take {least:0.0} to {most:0.0}.
                What each takes is told by
                    dotnet run --project tools/Content -- levels content
                """);
        });
        Assert.True(efforts[^10..].Average() > efforts[13..23].Average());
        Assert.All(campaign.Difficulties.Take(9), difficulty => Assert.Equal(ELevelDifficulty.Easy, difficulty));
        Assert.Equal([ELevelDifficulty.Easy, ELevelDifficulty.Hard, ELevelDifficulty.VeryHard], campaign.Difficulties.Distinct().Order());

        // Every tag is used, and stages are. None is new to the player in a level that is hard or has another new one.
        var levels = LevelBaker.MakeLevels(campaign).ToList();
        string[] tags = ["hs>", "hide", "color", "lock", "block", "blots", "curtain t=crystal", "curtain t=index", "fog", "bomb", "cipher_list", "ciphers", "use_zeros", "live"];
        int[] firstUses = [levels.FindIndex(level => level.IsComplexLevel()), .. tags.Select(tag => levels.FindIndex(level => level.LevelTextEncrypted.Contains($"<{tag}")))];
        Assert.All(firstUses, index => Assert.True(index >= 10 && campaign.Difficulties[index] == ELevelDifficulty.Easy, $"Level {index + 1}"));
        Assert.Distinct(firstUses);

        // From the eighth level on players decode, each as much as suits them.
        var (easier, normal, harder) = (Hidden(LevelSegmentationCodeType.Easy), Hidden(LevelSegmentationCodeType.Normal), Hidden(LevelSegmentationCodeType.Hard));
        Assert.All(normal.Skip(7).Chunk(5), levels => Assert.True(levels.Average() > 0.58, $"{levels.Average()}"));
        Assert.All(Enumerable.Range(7, normal.Length - 7), index => Assert.True(
            easier[index] <= normal[index] + 0.02 && normal[index] <= harder[index] + 0.02 && easier[index] < harder[index],
            $"{index + 1}: {easier[index]} {normal[index]} {harder[index]}"));

        float[] Hidden(LevelSegmentationCodeType players) =>
            [.. campaign.LevelsFor[players].Select(level => level.Stages.Sum(stage => stage.Mask.Count('#')) / (float)level.Stages.Sum(stage => stage.Saying.LetterCount))];
    }
}
