using Zarnock.Engine.Loop;

namespace Halvane;

/// <summary>The clocks that animations run on, and how far each moved in this step.</summary>
public static class PlaybackTime
{
    /// <summary>The longest step in seconds that a clock of the application's own may make.</summary>
    public const float MaxStep = 0.034f;

    const int BuiltinCount = 3;
    static readonly List<CustomSource> custom = [];

    public static int Count => BuiltinCount + custom.Count;

    public static PlaybackTimeSource Source(PlaybackClock clock)
    {
        Validate(clock);
        return new((int)clock);
    }

    /// <summary>
    /// Names a clock of the application's own. The callback answers how many seconds passed and is asked at most once in a step. Defining
    /// the same clock again is harmless.
    /// </summary>
    public static PlaybackTimeSource Define(string name, Func<float> source)
    {
        if (string.IsNullOrWhiteSpace(name)) throw new ArgumentException("A playback time source needs a name.", nameof(name));
        ArgumentNullException.ThrowIfNull(source);
        if (Enum.GetNames<PlaybackClock>().Contains(name)) throw new ArgumentException($"'{name}' is a built-in playback time source.", nameof(name));

        var known = custom.FindIndex(other => other.Name == name);
        if (known >= 0)
            return custom[known].Step == source
                ? new(BuiltinCount + known)
                : throw new ArgumentException($"Playback time source '{name}' is already defined by another callback.", nameof(name));
        if (Count >= ushort.MaxValue) throw new InvalidOperationException("All playback time source identities are in use.");
        custom.Add(new(name, source));
        return new(Count - 1);
    }

    public static string Name(PlaybackTimeSource source)
    {
        Validate(source);
        return source.Index < BuiltinCount ? ((PlaybackClock)source.Index).ToString() : custom[source.Index - BuiltinCount].Name;
    }

    /// <summary>Seconds that the clock moved in this frame.</summary>
    public static float Delta(PlaybackTimeSource source) => Delta(source, fixedStep: false);

    internal static float Delta(PlaybackTimeSource source, bool fixedStep)
    {
        Validate(source);
        var time = GameHost.Current.Time;
        return source.Index switch
        {
            (int)PlaybackClock.Scaled => fixedStep ? time.FixedDelta : time.Delta,
            (int)PlaybackClock.Unscaled => fixedStep ? time.UnscaledFixedDelta : time.UnscaledDelta,
            (int)PlaybackClock.Manual => 0,
            var index => custom[index - BuiltinCount].Sample(),
        };
    }

    public static bool IsDefined(PlaybackClock clock) => (int)clock < BuiltinCount;
    public static bool IsDefined(PlaybackTimeSource source) => !source.IsDefault && source.Index < Count;

    /// <summary>A step from 0 to <see cref="MaxStep"/>.</summary>
    public static float Clamp(float seconds) => seconds > 0 ? Math.Min(seconds, MaxStep) : 0;

    internal static void Validate(PlaybackClock clock)
    {
        if (!IsDefined(clock)) throw new ArgumentOutOfRangeException(nameof(clock), clock, null);
    }

    internal static void Validate(PlaybackTimeSource source)
    {
        if (!IsDefined(source)) throw new ArgumentOutOfRangeException(nameof(source), source, null);
    }

    sealed class CustomSource(string name, Func<float> step)
    {
        ulong sampledAt = ulong.MaxValue;
        float sample;

        internal string Name => name;
        internal Func<float> Step => step;

        internal float Sample()
        {
            if (sampledAt == CoreLoop.SampleEpoch) return sample;
            sample = Clamp(step());
            sampledAt = CoreLoop.SampleEpoch;
            return sample;
        }
    }
}
