using Zarnock.Engine.Sound;

namespace Zarnock.Game.App;

/// <summary>How a sound is played, under the name by which the game calls it.</summary>
public sealed class AudioConfig
{
    public string AudioClipName = "";
    public AssetReference<AudioClip> AudioClip = new();

    /// <summary>From 0 to 1.</summary>
    public float Volume = 1;

    /// <summary>Plays until it is stopped.</summary>
    public bool Loop;

    /// <summary>Seconds, for those who plan by it without loading the sound.</summary>
    public float Length;
}
