namespace Zarnock.Game.App;

public sealed class AppLoaderConfig
{
    /// <summary>Whether the steps of the start are reported.</summary>
    public bool SendModuleInitAnalyticsEvents = true;

    /// <summary>Make the steps' command when the program starts, not when it is first needed.</summary>
    public bool AutoStartWaiters;
}

public sealed class LoadingLogoConfig
{
    /// <summary>Play the splash screen, and show the game's picture and name while it loads.</summary>
    public bool UseLoadingsLogo = true;
}
