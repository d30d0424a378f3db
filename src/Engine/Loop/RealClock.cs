using System.Runtime.InteropServices;

namespace Zarnock.Engine.Loop;

/// <summary>The clocks of the machine. Real time goes on while it sleeps, which .NET's own counter does on Windows alone.</summary>
sealed partial class RealClock : TimeProvider
{
    /// <summary>What the system calls the clock that counts sleep too. 0 where .NET's does.</summary>
    static readonly int s_clock = OperatingSystem.IsLinux() ? 7 : OperatingSystem.IsMacOS() ? 6 : 0;

    public override long TimestampFrequency => s_clock == 0 ? base.TimestampFrequency : 1_000_000_000;

    public override long GetTimestamp() =>
        s_clock == 0 ? base.GetTimestamp()
        : ReadClock(s_clock, out var time) == 0 ? time.Seconds * 1_000_000_000L + time.Nanoseconds
        : throw new PlatformNotSupportedException("The system's clock can't be read.");

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int ReadClock(int clock, out Moment time);

    readonly record struct Moment(nint Seconds, nint Nanoseconds);
}
