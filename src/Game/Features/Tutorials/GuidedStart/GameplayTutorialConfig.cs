using Zarnock.Game.App;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>The guided start of the game.</summary>
public sealed class GameplayTutorialConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("gameplay_tutorial_remote_data", typeof(GameplayTutorialRemoteData))] internal GameplayTutorialRemoteData m_remoteData = new();
    internal GameplayTutorialLocalData m_localData = new();

    public GameplayTutorialRemoteData RemoteData => m_remoteData;
    public GameplayTutorialLocalData LocalData => m_localData;
}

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

/// <summary>All times are in seconds.</summary>
public sealed class GameplayTutorialLocalData
{
    /// <summary>The levels that teach: those between the welcome and the farewell.</summary>
    public int TutorialLevelsCount = 3;

    /// <summary>Before a board begins to appear, level by level; the second list is for one that comes again in another language.</summary>
    public List<float> ShowFieldDelay = [], RestartShowFieldDelay = [];
    public float ShowCellInterval;

    /// <summary>How long a solved saying stays.</summary>
    public float CompleteLevelDelay;

    /// <summary>Before the player is asked to choose a cell.</summary>
    public float ShowFieldTutorialDelay = 0.55f;

    // Before the hand comes to a cell, to a key, and to each of the buttons.
    public float FieldTutorialHandShowDelay;
    public float ShowKeyboardTutorialDelay = 1.5f;
    public float ShowCompleteLevelButtonTutorialDelay = 1;
    public float ShowReviveHandTutorialDelay = 3;
    public float ShowPlayButtonHandTutorialDelay = 2;

    /// <summary>How long the player may think about a cell before the hand shows its key.</summary>
    public float ShowKeyboardTutorialHandLoopInterval = 5;
}
