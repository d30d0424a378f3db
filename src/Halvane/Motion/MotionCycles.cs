namespace Halvane;

public static class MotionCycles
{
    /// <summary>At least once; −1, for ever, for any negative count.</summary>
    public static int Normalize(int count) => count < 0 ? -1 : Math.Max(count, 1);
}
