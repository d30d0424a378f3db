namespace Zarnock.Game.App;

/// <summary>Fills the settings' fields from the remote values of the cloud services.</summary>
sealed class FirebaseRemoteConfigsMapper(FirebaseRemoteFieldsConfig config) : IRemoteConfigsMapper
{
    readonly CategoryLogger m_logger = MetaLogger.Get(LogCategories.Firebase);
    readonly Dictionary<string, string> m_defaults = [];
    IReadOnlyDictionary<string, string>? m_remoteValues;

    /// <summary>Empty for what nobody has set.</summary>
    public string GetConfig(string key)
    {
        if (m_remoteValues is null) return "";
        if (m_remoteValues.TryGetValue(key, out var value)) return value;
        if (config.EnableRemoteConfigsLogWarnings) m_logger.LogWarning($"RemoteConfig: Couldn't find value for key '{key}'");
        return "";
    }

    public void SetRemoteConfigValues(IReadOnlyDictionary<string, string> values) => m_remoteValues = values;

    /// <summary>A value that can't be read gives way to the last one under its key that could, and then to the setting as it is.</summary>
    public void SetRemoteConfigsValue(RemoteConfig target)
    {
        foreach (var (field, marker) in target.GetRemoteFields<IFirebaseRemoteField>())
        {
            var text = GetConfig(marker.Name);
            if (marker.TryParse(text, out var value)) m_defaults[marker.Name] = text;
            else if (!marker.TryParse(m_defaults.GetValueOrDefault(marker.Name, ""), out value)) continue;
            field.SetValue(target, value);
        }
    }
}
