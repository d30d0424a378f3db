using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Halvane;

/// <summary>Times the phases of one piece of work: a mark at each beginning. It lives on the stack.</summary>
public struct DebugTimer
{
    public const int MaxMarks = 8;

    Marks marks;
    int count;

    /// <summary>Milliseconds since the first mark.</summary>
    public readonly double Total => count == 0 ? 0 : Stopwatch.GetElapsedTime(marks[0]).TotalMilliseconds;

    /// <summary>Marks beyond the eighth are ignored.</summary>
    public void Mark()
    {
        if (count < MaxMarks) marks[count++] = Stopwatch.GetTimestamp();
    }

    /// <summary>Milliseconds from a mark to the next one, or until now.</summary>
    public readonly double Phase(int index)
    {
        if ((uint)index >= (uint)count) return 0;
        var end = index + 1 < count ? marks[index + 1] : Stopwatch.GetTimestamp();
        return Stopwatch.GetElapsedTime(marks[index], end).TotalMilliseconds;
    }

    [InlineArray(MaxMarks)]
    struct Marks
    {
        long first;
    }
}
