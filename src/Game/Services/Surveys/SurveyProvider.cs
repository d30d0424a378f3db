/*
 * Finds the first survey, in the order of the config, that has its level count reached, its time
 * window open and a showing left.
 */
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Services;

public sealed class SurveyProvider(SurveyRemoteConfig config, SurveyDataModel model, ILevelModeInfoProvider modes, GameTime time)
{
    public SurveyParameters? GetAvailableSurvey() => Array.Find(config.RemoteData, IsDue);

    bool IsDue(SurveyParameters survey)
    {
        var now = time.LocalNow;
        if (modes.GetLevelModeInfo(ELevelMode.Endless).GetAllCompletedLevelsCount() < survey.CompletedLevelsToShow) return false;
        if (now < TimeExtensions.ParseDateTime(survey.StartTime) || now >= TimeExtensions.ParseDateTime(survey.EndTime)) return false;
        // A survey never shown is due at once. Otherwise <= allows the first showing plus
        // ReshowCount more: with 2, counts 1 and 2 pass and 3 does not.
        return model.GetSurveyData(survey.SurveyId) is not { } shown
            || !shown.HasApplied && shown.ShowCount <= survey.ReshowCount
            && (now - TimeExtensions.GetDateTimeFromTimestamp(shown.ShowDateTimestamp)).TotalMinutes >= survey.CooldownMinutes;
    }
}
