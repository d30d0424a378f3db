using Zarnock.Game.App;

namespace Zarnock.Game.Levels;

/// <summary>The main catalogue as a text: JSON, plain or packed.</summary>
public sealed class LevelsRemoteConfig : RemoteConfig
{
    [RemoteStringField("")] readonly string m_levelsList = "";

    /// <summary>What holds when no other was sent.</summary>
    readonly string m_defaultLevels = "";

    public string LevelsList
    {
        get
        {
            var text = m_levelsList != "" ? m_levelsList : m_defaultLevels;
            return text.IsCompressedToBase64() ? text.DecompressFromBase64() : text;
        }
    }
}
