using Zarnock.Engine.Platform;

namespace Zarnock.Game.Levels;

/// <summary>The levels that come with the program, so that a first bundle is there without a server.</summary>
public sealed class PersistentLevelsConfig
{
    public List<PersistentLevelsData> PersistentLevelsData = [];
    public List<LevelData> TutorialLevelsData = [];

    /// <summary>A bundle in one language.</summary>
    public sealed class LevelData
    {
        public SystemLanguage Language = SystemLanguage.English;

        /// <summary>The name of the text that holds it, scrambled.</summary>
        public string LevelsAsset = "";
    }
}

/// <summary>A chain of levels: its first bundle in each language, and how many levels there are beyond it.</summary>
public sealed class PersistentLevelsData
{
    public string ChainId = "";

    /// <summary>The name of the text that holds it, scrambled.</summary>
    public string Metafile = "";
    public List<PersistentLevelsConfig.LevelData> LevelsData = [];
}
