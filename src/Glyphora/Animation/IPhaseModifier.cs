namespace Halvane;

/// <summary>A modifier that moves with time. Its time is <see cref="Phase"/> plus the seconds that its clock has run.</summary>
public interface IPhaseModifier
{
    float Phase { get; set; }

    /// <summary><see cref="PlaybackClock.Manual"/> leaves the phase to a driver, a tween or code.</summary>
    PlaybackClock Clock { get; set; }
}
