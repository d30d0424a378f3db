/*
 * Checks what a LevelVariant makes of its text and mask: counts of words and hidden letters, tags,
 * masks for each segmentation code, and stages. ParseLevel takes the tags out of the current mask
 * and remembers them. It is therefore called again after each change of code or stage, before the
 * mask or the tags are read.
 */
using Zarnock.Game.Levels;

namespace Zarnock.Game.Tests.Levels;

public sealed class LevelTextTests
{
    /// <summary>
    /// Parses in place and returns the same object, so that a variant can be built and parsed in
    /// one expression.
    /// </summary>
    static LevelVariant Parse(LevelVariant variant)
    {
        variant.ParseLevel();
        return variant;
    }

    [Fact]
    public void A_level_tells_its_words_and_hidden_letters()
    {
        var variant = Parse(new() { LevelTextOriginal = "I do - again now", LevelTextEncrypted = "# <lock n=2>d#</lock> - again n##" });
        var level = new EndlessLevelData { LevelVariant = variant };

        Assert.Equal("# d# - again n##", variant.CurrentTextEncrypted);
        Assert.Equal((4, 3, 4), (level.GetEncryptedSymbolsCount(), level.GetWordsCount(), variant.GetWordCount(variant.CurrentTextOriginal)));
        // These are the lengths of the words that hide something: "I", "do" and "now". "again" is
        // fully visible and left out.
        Assert.Equal([1, 2, 3], variant.GetCurrentWordsWithEncryptedCharacters());
        Assert.Equal(["again"], level.GetAllLongWords());
        // Positions are counted without spaces. "I", "d", "o" and "-" are 0 to 3, so "again"
        // covers 4 to 8. A position past the end is simply false.
        Assert.Equal([false, true, true, false, false], new[] { 3, 4, 8, 9, 99 }.Select(level.IsSymbolInLongWord));
        Assert.Equal((true, "2"), (level.HasTag("lock"), level.GetTagParameters("lock")!["n"]));
        Assert.Equal((false, null), (level.HasTag("fog"), level.GetTagParameters("fog")));

        // The tags are gone from the text by now, but not forgotten.
        variant.ParseLevel();
        Assert.True(level.HasTag("lock"));
    }

    [Fact]
    public void The_mask_and_the_stage_are_those_that_were_chosen()
    {
        var variant = Parse(new()
        {
            LevelTextOriginal = "abc", LevelTextEncrypted = "ab#", CurrentCodeType = LevelSegmentationCodeType.Expert,
            AlternativeLevelTextEncrypted = { [LevelSegmentationCodeType.Hard] = "<fog>##</fog>#" },
        });
        Assert.Equal("ab#", variant.CurrentTextEncrypted);
        // Choosing a code only selects the mask. Its tags are still to be parsed out, which turns
        // "<fog>##</fog>#" into "###".
        variant.SetSegmentationCode(LevelSegmentationCodeType.Hard);
        variant.ParseLevel();
        Assert.Equal(("###", "fog"), (variant.CurrentTextEncrypted, variant.GetTagDataList().Single().Tag));

        // One that a player had begun comes without its tags. They are there again whenever it is chosen.
        variant.KeepMask("a##", [new() { Tag = "lock" }]);
        // Goes to Expert and back to Hard. The kept mask belongs to Hard alone and has to survive
        // the change together with its tag.
        Assert.Equal([("ab#", null), ("a##", "lock")], ((LevelSegmentationCodeType[])[LevelSegmentationCodeType.Expert, LevelSegmentationCodeType.Hard]).Select(code =>
        {
            variant.SetSegmentationCode(code);
            variant.ParseLevel();
            return (variant.CurrentTextEncrypted, variant.GetTagDataList().SingleOrDefault()?.Tag);
        }));

        // The keys may be names or numbers: "0" is read as Easy. The mask for Hard is the one in
        // use before any code is chosen.
        var offered = LevelsJson.ReadBundle("""[{"quote_original":"abc","alternative_level_encrypted":{"Hard":"a##","0":"a#c"}}]""")[0];
        Assert.Equal("a##", Parse(offered).CurrentTextEncrypted);
        offered.SetSegmentationCode(LevelSegmentationCodeType.Easy);
        Assert.Equal("a#c", offered.CurrentTextEncrypted);

        var staged = Parse(new()
        {
            SublevelList =
            [
                new() { LevelSegmentationCodeType = LevelSegmentationCodeType.Easy, SublevelText = Stages(["ab cd", "ef"], ["a# cd", "<lock n=1>#f</lock>"]) },
                new() { LevelSegmentationCodeType = LevelSegmentationCodeType.Hard, SublevelText = Stages(["ab cd", "ef"], ["## ##", "##"]) },
            ],
        });
        // The texts are those of the first stage, while the counts span both: one hidden letter in
        // each stage, and the words "ab", "cd" and "ef".
        Assert.Equal(("ab cd", "a# cd", 2, 2, 3), (staged.CurrentTextOriginal, staged.CurrentTextEncrypted, staged.MaxSubLevelsCount,
            staged.GetEncryptedSymbolsCount(), staged.GetWordsCount()));
        Assert.Empty(staged.GetTagDataList());
        // The lock stands in the second stage, so its tag appears only after the index has moved
        // and the mask is parsed again.
        staged.IncreaseSublevelIndex();
        staged.ParseLevel();
        Assert.Equal(("#f", "lock"), (staged.CurrentTextEncrypted, staged.GetTagDataList().Single().Tag));
        // Again over both stages: "ab" and "ef" have two letters each, and "cd" hides nothing.
        Assert.Equal([2, 2], staged.GetCurrentWordsWithEncryptedCharacters());

        static LevelVariant.SublevelText Stages(List<string> original, List<string> encrypted) => new() { LevelTextOriginal = original, LevelTextEncrypted = encrypted };
    }
}
