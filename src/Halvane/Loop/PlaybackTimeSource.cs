namespace Halvane;

/// <summary>Names a clock that animations run on: a built-in one, or one of the application's own. The default value names none.</summary>
public readonly record struct PlaybackTimeSource
{
    public static readonly PlaybackTimeSource Scaled = PlaybackClock.Scaled;
    public static readonly PlaybackTimeSource Unscaled = PlaybackClock.Unscaled;
    public static readonly PlaybackTimeSource Manual = PlaybackClock.Manual;

    // The index plus 1.
    readonly ushort code;

    internal PlaybackTimeSource(int index) => code = checked((ushort)(index + 1));

    public bool IsDefault => code == 0;

    internal int Index => code - 1;

    public static implicit operator PlaybackTimeSource(PlaybackClock clock) => PlaybackTime.Source(clock);

    public override string ToString() => PlaybackTime.IsDefined(this) ? PlaybackTime.Name(this) : "<none>";
}
