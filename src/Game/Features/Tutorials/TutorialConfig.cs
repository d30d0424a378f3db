namespace Zarnock.Game.Features.Tutorials;

/// <summary>The lessons of the game. Each feature binds its own.</summary>
public sealed class TutorialConfig(TutorialData[] tutorials)
{
    public List<TutorialData> Tutorials { get; } = [.. tutorials];
}
