/*
 * Sets the mask of a level's current variant and remembers it by id. ProcessLevelData settles the
 * plain cases first: the default early in a chain, then a mask already saved. Only after these
 * does it turn recent results into a score and the score into a mask. LevelSegmentationCoreModule
 * supplies the results and frees the saved mask; LevelSegmentationAnalyticsProcessor reads the
 * record left here.
 */
using Zarnock.Game.Meta;

namespace Zarnock.Game.Levels;

/// <summary>
/// Chooses which mask of a level the player gets, by how well the last levels went. A level keeps its mask until it is completed.
/// </summary>
public sealed class LevelSegmentationLevelDataProcessor(
    LevelSegmentationConfig config, LevelSegmentationStorageModel storageModel, ILevelModeInfoProvider levelModeInfoProvider)
{
    LevelSegmentationStorage Storage => storageModel.Data;

    public void ProcessLevelData(BaseLevelData? level, ELevelMode levelMode)
    {
        if (level?.GetCurrentLevelVariant() is not { } variant) return;
        var completed = levelModeInfoProvider.GetLevelModeInfo(levelMode).GetCompletedLevelsCountInChain();
        // With a StartLevel of 4, a player with 3 completed levels gets the default, and one with
        // 4 goes on to the choice.
        if (config.GetLevelModeSegmentationData(levelMode) is not { } settings || completed < settings.StartLevel)
        {
            TryFillDefaultEncryptedText(variant);
            return;
        }
        // Has to come before the scoring: newer results could otherwise change the mask of a level
        // already begun.
        if (TryProcessSavedSegmentation(level)) return;

        var (id, offered) = (level.GetLevelId(), variant.GetSegmentationCodeTypes());
        // Null only when the list of weights is empty, since GetCodeData falls back to its last
        // entry.
        if (settings.GetCodeData(completed + 1) is not { } codes)
        {
            variant.SetSegmentationCode(variant.CurrentCodeType);
            TrySaveSegmentationAnalyticsData(id, new());
            return;
        }
        // With one mask or none there is nothing to weigh. The empty record keeps its Contribution
        // of -1, which makes the reports look the weight up.
        if (offered.Count <= 1)
        {
            if (offered.Count == 1) variant.SetSegmentationCode(offered[0]);
            TrySaveSegmentationCode(id, variant.CurrentCodeType);
            TrySaveSegmentationAnalyticsData(id, new());
            return;
        }
        var results = Storage.GetLevelPassResultDataList(levelMode, settings.LevelsConsideredCount);
        // The mask is not saved in this case, so a later call can still choose by results.
        if (results.Count == 0)
        {
            variant.SetSegmentationCode(variant.CurrentCodeType);
            TrySaveSegmentationAnalyticsData(id, new() { ForceDefaultCodeType = true });
            return;
        }

        // This list and the next keep the order of the results, because Zip pairs them by
        // position.
        var contributions = results.ConvertAll(result => codes.GetCode(result.CodeType));
        var qualities = results.ConvertAll(settings.GetRValue);
        // Added up in floats, as the ranges are given: Sum would take doubles, and round some scores the other way.
        var sum = contributions.Zip(qualities).Aggregate(0f, static (sum, result) => sum + result.First * result.Second);
        // Weights 0.5 and 1 with qualities 1 and 0.5 add up to 1, which over two results gives
        // 0.5. Halves go to the even digit: 0.125 becomes 0.12.
        var score = (float)Math.Round(sum / results.Count, 2);
        var chosen = settings.GetCodeTypeByCoefficient(score, offered) ?? variant.CurrentCodeType;
        variant.SetSegmentationCode(chosen);
        TrySaveSegmentationAnalyticsData(id, new()
        {
            Contribution = codes.GetCode(chosen),
            ContributionCalculated = codes.GetCode(settings.GetCodeTypeByCoefficient(score) ?? chosen),
            KnackScoreAverage = score,
            ResultPreviousList = qualities,
            ContributionPreviousList = contributions,
        });
        TrySaveSegmentationCode(id, chosen);
    }

    /// <summary>Gives the level the mask that was chosen for it. False when none was.</summary>
    public bool TryProcessSavedSegmentation(BaseLevelData? level)
    {
        if (level is null || !Storage.LevelCodeTypeDictionary.TryGetValue(level.GetLevelId(), out var code)) return false;
        level.GetCurrentLevelVariant()?.SetSegmentationCode(code);
        return true;
    }

    public void TrySaveSegmentationCode(string levelId, LevelSegmentationCodeType codeType)
    {
        if (codeType == LevelSegmentationCodeType.Unknown) return;
        // The first mask saved for an id stays; a later one is ignored until the entry is removed.
        Storage.LevelCodeTypeDictionary.TryAdd(levelId, codeType);
        storageModel.Save();
    }

    public void TrySaveSegmentationAnalyticsData(string levelId, LevelSegmentationAnalyticsData data)
    {
        Storage.LevelSegmentationAnalyticsDictionary.TryAdd(levelId, data);
        storageModel.Save();
    }

    /// <summary>Without a choice, a level that has no mask of its own takes the first that it offers.</summary>
    public void TryFillDefaultEncryptedText(LevelVariant variant)
    {
        if (variant.IsComplexLevel() || variant.LevelTextEncrypted == "")
        {
            var offered = variant.GetSegmentationCodeTypes();
            var isOffered = offered.Contains(variant.CurrentCodeType);
            // With two masks offered, the variant keeps its own if it is one of them, and
            // otherwise takes the first.
            variant.SetSegmentationCode(offered.Count == 0 || isOffered ? variant.CurrentCodeType : offered[0]);
        }
        TrySaveSegmentationCode(variant.Id, variant.CurrentCodeType);
    }
}
