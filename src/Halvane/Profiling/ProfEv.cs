namespace Halvane;

/// <summary>A zone began or ended on some thread.</summary>
/// <param name="Ticks">When, by the high-resolution clock.</param>
/// <param name="Bytes">What the thread had allocated by then, without the profiler's own.</param>
/// <param name="Id">The zone that began, or <see cref="End"/>.</param>
readonly record struct ProfEv(long Ticks, long Bytes, int Id)
{
    internal const int End = -1;
}
