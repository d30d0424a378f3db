namespace Halvane;

/// <summary>Shows what a <see cref="Playback"/> plays.</summary>
public interface IPlaybackHost
{
    void ApplyWeight(float weight);

    /// <summary>The weight has ended at 0 and is not needed any more.</summary>
    void ReleaseOutputs();
}
