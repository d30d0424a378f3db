namespace Zarnock.Tools.Content;

/// <summary>
/// How many of a hundred people of the town would solve a level, as the town itself reckons: by the work that it takes. Nobody is counted.
/// </summary>
static class TownEstimate
{
    /// <summary>The work at which a third of them is left.</summary>
    const float LongEvening = 200;

    public static float Solve(float effort) => Percent(MathF.Exp(-effort / LongEvening));

    /// <summary>Without losing it before.</summary>
    public static float SolveAtOnce(float effort) => Percent(MathF.Exp(-2 * effort / LongEvening));

    static float Percent(float share) => MathF.Round(100 * share);
}
