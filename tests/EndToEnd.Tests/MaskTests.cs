using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using static Zarnock.Game.Levels.LevelSegmentationCodeType;

namespace Zarnock.EndToEnd.Tests;

/// <summary>The campaign gives more to find to those who do well.</summary>
public sealed class MaskTests() : FeatureTests("level_segmentation_data_list")
{
    static LevelVariant Level => LevelDataProvider.CurrentData!.GetCurrentLevelVariant()!;

    [Fact]
    public void Three_levels_without_help_bring_a_harder_mask_which_stays_until_it_is_solved()
    {
        Restart(solved: 7);
        for (var level = 8; level <= 10; level++)
        {
            Played.StartLevel();
            Assert.Equal(Normal, Level.CurrentCodeType);
            Played.SolveLevel();
            Played.GoOn();
        }
        Played.StartLevel();
        Assert.Equal(Hard, Level.CurrentCodeType);
        Assert.Equal(LevelVariant.RemoveTags(Level.AlternativeLevelTextEncrypted[Hard]), Level.CurrentTextEncrypted);
        Assert.NotEqual(LevelVariant.RemoveTags(Level.LevelTextEncrypted), Level.CurrentTextEncrypted);

        Played.TapRightLetter();
        var board = Played.BoardText;
        Restart();
        Played.StartLevel();
        Assert.Equal(board, Played.BoardText);
        Played.LoseLevel();
        Played.StartAgain();
        Played.SolveLevel();
        Played.GoOn();
        var result = Get<LevelSegmentationStorageModel>().Data.GetLevelPassResultDataList(ELevelMode.Endless)[^1];
        Assert.Equal((Hard, 2), (result.CodeType, result.AttemptsCount));
    }

    [Fact]
    public void The_last_five_results_decide()
    {
        Restart(solved: 20);
        var (storage, processor) = (Get<LevelSegmentationStorageModel>().Data, Get<LevelSegmentationLevelDataProcessor>());
        Result clean = new(1), hinted = new(1, Hints: 1), lost = new(2), rescued = new(1, Revives: 1);
        (string Why, LevelSegmentationCodeType Played, Result[] Results, LevelSegmentationCodeType Next)[] cases =
        [
            ("nothing is known yet", Normal, [], Normal),
            ("all without help", Normal, [clean, clean, clean, clean, clean], Hard),
            ("one hint", Normal, [clean, clean, hinted, clean, clean], Normal),
            ("two lost", Normal, [lost, clean, hinted, lost, clean], Normal),
            ("most lost", Normal, [lost, hinted, lost, lost, hinted], Easy),
            ("long ago", Normal, [lost, lost, lost, clean, clean, clean, clean, clean], Hard),
            ("harder ones, with hints", Hard, [hinted, clean, hinted, clean, lost], Hard),
            ("harder ones without help", Hard, [clean, clean, clean, clean, clean], Expert),
            ("the hardest are too hard", Expert, [lost, clean, lost, hinted, lost], Hard),
            ("harder ones are too hard", Hard, [lost, clean, lost, rescued, lost], Normal),
            ("easier ones, with some trouble", Easy, [hinted, lost, hinted, lost, clean], Easy),
            ("easier ones, without", Easy, [clean, hinted, clean, clean, clean], Normal),
        ];
        foreach (var (why, played, results, next) in cases)
        {
            storage.LevelPassResultDataDictionary[ELevelMode.Endless] = [.. results.Select(result => new LevelPassResultData
            {
                AttemptsCount = result.Attempts, HintUsedCount = result.Hints, ReviveUsedCount = result.Revives, CodeType = played,
            })];
            var level = new LevelVariant
            {
                Id = why, CurrentCodeType = Normal, AlternativeLevelTextEncrypted = { [Easy] = "a#", [Normal] = "#a", [Hard] = "##", [Expert] = "###" },
            };
            processor.ProcessLevelData(new EndlessLevelData { LevelVariant = level }, ELevelMode.Endless);
            Assert.True(next == level.CurrentCodeType, $"{why}: {level.CurrentCodeType}");
        }
    }

    [Fact]
    public void A_score_between_two_hundredths_is_rounded_as_a_float()
    {
        Get<LevelSegmentationConfig>().SetJsonToConfig("level_segmentation_data_list", """
            [{
              "level_mode": "Endless", "start_level": 0,
              "quality_passage": [
                { "pass_result": 1.8, "help_data": { "used_hints": "-1", "used_revives": "-1" } },
                { "pass_result": 0.8, "attempts_count_to": 2, "help_data": { "used_hints": "-1", "used_revives": "-1" } }
              ],
              "coefficient_data": [{ "code_type": "Normal", "coefficient_to": 0.96 }, { "code_type": "Hard", "coefficient_from": 0.97, "coefficient_to": 2 }],
              "code_data": [{ "code_value_list": [{ "code_type": "Easy", "code_value": 0.7 }, { "code_type": "Normal", "code_value": 1 }] }]
            }]
            """);
        Get<LevelSegmentationStorageModel>().Data.LevelPassResultDataDictionary[ELevelMode.Endless] =
            [new() { CodeType = Easy }, new() { AttemptsCount = 2, CodeType = Normal }, new() { AttemptsCount = 3, CodeType = Normal }, new() { CodeType = Normal }];
        var level = new LevelVariant { Id = "a", AlternativeLevelTextEncrypted = { [Normal] = "#a", [Hard] = "##" } };
        Get<LevelSegmentationLevelDataProcessor>().ProcessLevelData(new EndlessLevelData { LevelVariant = level }, ELevelMode.Endless);
        Assert.Equal(Normal, level.CurrentCodeType);
    }

    sealed record Result(int Attempts, int Hints = 0, int Revives = 0);
}
