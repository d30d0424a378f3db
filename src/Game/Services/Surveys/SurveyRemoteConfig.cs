/*
 * Holds the surveys delivered under the remote key; an empty array until then.
 */
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

public sealed class SurveyRemoteConfig : RemoteConfig
{
    [field: RemoteJSONFieldGrowthbook("survey_remote_data", typeof(SurveyParameters[]))]
    public SurveyParameters[] RemoteData { get; set; } = [];
}
