using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>What goes wrong with the flags goes to the log, and to the developers.</summary>
sealed class GrowthbookErrorLogger(GrowthbookConfig config)
{
    readonly CategoryLogger m_logger = MetaLogger.Get(LogCategories.Growthbook);

    public void LogError(string message)
    {
        m_logger.LogError(message);
        try
        {
            if (config.LogErrorsToCrashlytics) ProjectDebug.CrashReporter?.Report(message);
        }
        catch (Exception)
        {
            m_logger.LogError($"Can't send exception to Firebase Crashlytics: \"{message}\"");
        }
    }
}
