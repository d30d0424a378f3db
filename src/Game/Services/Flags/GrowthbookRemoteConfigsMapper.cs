using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>Fills the settings' fields from the feature flags. A field whose feature has no fitting value stays as it is.</summary>
sealed class GrowthbookRemoteConfigsMapper(IFeatureClient client, GrowthbookConfig growthbookConfig) : IRemoteConfigsMapper
{
    readonly CategoryLogger m_logger = MetaLogger.Get(LogCategories.Growthbook);

    public void SetRemoteConfigsValue(RemoteConfig config)
    {
        foreach (var (field, marker) in config.GetRemoteFields<IGrowthbookRemoteField>())
        {
            var key = growthbookConfig.GetEvalKey(marker.Name);
            if (client.EvalFeature(key).Value is { } feature && marker.TryParse(feature.ToPlainText(), out var value) && value is not null)
            {
                field.SetValue(config, value);
                m_logger.Log($"Remote growthbook field with name {key} set value {value}");
            }
            else
            {
                m_logger.Log($"Remote growthbook field with name {key} can't parse from remote config");
            }
        }
    }
}
