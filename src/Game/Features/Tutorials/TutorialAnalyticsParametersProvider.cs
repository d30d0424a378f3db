namespace Zarnock.Game.Features.Tutorials;

/// <summary>What reports say of the lesson that is given.</summary>
public static class TutorialAnalyticsParametersProvider
{
    public static string TutorialType { get; set; } = "";
    public static string TutorialDetails { get; set; } = "";
}
