using Zarnock.Game.App;

namespace Zarnock.Game.Board;

public sealed class DynamicCipherBlockersConfig : RemoteConfig
{
    /// <summary>Takes how many there are from here, for trying them out, and not from the level.</summary>
    public bool UseCheatParams { get; set; }
    public int SpawnPercentage { get; set; }
    public int SpawnCount { get; set; } = 3;

    // How the number below a blot goes, and comes back.
    public float CipherFadeInDuration { get; set; } = 0.17f;
    public float CipherFadeInDelay { get; set; } = 0.17f;
    public float CipherFadeOutDuration { get; set; } = 0.17f;
    public float CipherFadeOutDelay { get; set; } = 0.17f;
}
