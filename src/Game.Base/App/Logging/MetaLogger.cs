using System.Collections.Concurrent;

namespace Zarnock.Game.App;

/// <summary>Gives each service its logger: <c>MetaLogger.Get(LogCategories.Iap).LogWarning("…")</c>.</summary>
public static class MetaLogger
{
    static readonly ConcurrentDictionary<string, (LogCategorySettings Settings, CategoryLogger Logger)> s_loggers = new();

    /// <summary>Writes without a name in front.</summary>
    public static CategoryLogger Default => Get("");

    public static CategoryLogger Get(string category) => Find(category).Logger;

    /// <summary>Changing them changes the logger of the category.</summary>
    public static LogCategorySettings GetLogCategorySettings(string category) => Find(category).Settings;

    /// <summary>The next start of the game begins with the settings as they are.</summary>
    internal static void Reset() => s_loggers.Clear();

    static (LogCategorySettings Settings, CategoryLogger Logger) Find(string category) => s_loggers.GetOrAdd(category, static category =>
    {
        var config = GameSettings.Get<MetaLoggerConfig>();
        var settings = Array.Find(config.CategorySettings, settings => settings.Category == category) ?? new() { Category = category };
        return (settings, new(config, settings));
    });
}
