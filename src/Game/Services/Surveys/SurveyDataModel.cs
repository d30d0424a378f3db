/*
 * Remembers for each survey id how often and when it was shown and whether its page was opened.
 * SurveyProvider reads this to decide what is due. The Mark methods change the data in memory
 * only, so the caller must call Save afterwards, as SurveyPanel does.
 */
using MemoryPack;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Services;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class SurveyStorageData
{
    [MemoryPackOrder(0)] public List<SurveyData> Surveys { get; set; } = [];
}

[StoredAs("SurveyModule.Data.SurveyDataModel")]
public sealed class SurveyDataModel : BinaryDataModel<SurveyStorageData>, IAutoBindDataModel, IAutoLoadDataModel
{
    /// <summary>Null for one that was never shown.</summary>
    public SurveyData? GetSurveyData(string id) => Data.Surveys.Find(survey => survey.Id == id);

    public SurveyData MarkSurveyAsShown(string id)
    {
        if (GetSurveyData(id) is not { } survey) Data.Surveys.Add(survey = new() { Id = id });
        survey.ShowCount++;
        survey.ShowDateTimestamp = TimeExtensions.GetTimestampFromDate(GameHost.Current.Time.LocalNow);
        return survey;
    }

    /// <summary>
    /// An id without a record is first marked as shown, so it ends with a ShowCount of 1.
    /// </summary>
    public void MarkSurveyAsApplied(string id) => (GetSurveyData(id) ?? MarkSurveyAsShown(id)).HasApplied = true;
}
