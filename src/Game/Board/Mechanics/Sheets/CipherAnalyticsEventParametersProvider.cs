/*
 * Turns a level event into extra report parameters. Events of the level's course get the cipher
 * settings and a list of all sheets, a mistake gets only the sheet now on top, and the rest get
 * null. Both ways end in Describe, which reads the controller's pile.
 */
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Board;

/// <summary>Tells the reports of a level about its numbers and sheets.</summary>
public sealed class CipherAnalyticsEventParametersProvider(CipherSheetController controller) : IAnalyticsEventParametersProvider
{
    /// <summary>
    /// The range compares the enum's numeric values, so what it takes in depends on the order of
    /// EAnalyticsEvent. The guard on MadeMistake also ensures that Describe gets an index within
    /// the pile.
    /// </summary>
    public Dictionary<string, object>? GetEventParameters(EAnalyticsEvent analyticsEvent, BaseLevelData levelData) => analyticsEvent switch
    {
        >= EAnalyticsEvent.StartLevel and <= EAnalyticsEvent.FailSubLevel => GetLevelParameters(levelData),
        EAnalyticsEvent.MadeMistake when controller.TryGetCurrentCipherSheetData(levelData.GetLevelId(), out _) =>
            new() { ["cipher_list"] = Describe(controller.GetCurrentSheetIndex(levelData.GetLevelId())) },
        _ => null,
    };

    Dictionary<string, object> GetLevelParameters(BaseLevelData levelData)
    {
        var hasSheets = levelData.HasTag(CipherSheetController.Tag);
        return new()
        {
            ["cipher_digits"] = levelData.MaxCipherLength,
            ["cipher_set"] = levelData.GetTagParameters(LevelVariant.MultiDigitCipherTag)?.GetValueOrDefault("set") ?? "",
            ["cipher_use_zeroes"] = levelData.UseCipherZeros(),
            ["cipher_lists"] = hasSheets ? string.Join(", ", Enumerable.Range(0, controller.GetCipherSheetData().Count).Reverse().Select(Describe)) : "",
            ["is_cipher_list"] = hasSheets,
        };
    }

    /// <summary>"p1=[e,t,a]" for the sheet that is on top at first.</summary>
    string Describe(int index)
    {
        // The pile has its first sheet last, so of three sheets index 2 is p1 and index 0 is p3.
        // Used sheets stay in the list, which keeps these numbers the same throughout the level.
        var sheets = controller.GetCipherSheetData();
        return $"p{sheets.Count - index}=[{string.Join(',', sheets[index].SymbolDataList.Select(static pair => pair.Symbol))}]";
    }
}
