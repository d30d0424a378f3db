namespace Zarnock.Game.Features.Tutorials;

public sealed class GameplayTutorialRemoteData
{
    public bool IsEnabled { get; set; }

    // Where the archive with its levels lies on the content server.
    public string LevelsLoadUrl { get; set; } = "";
    public string LevelsVersion { get; set; } = "";
    public string LevelsFileName { get; set; } = "Tutorial";
    public string LevelsBundleFileFormat { get; set; } = ".zip";
    public string LevelsFileFormat { get; set; } = ".txt";
}
