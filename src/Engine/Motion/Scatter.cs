namespace Zarnock.Engine.Motion;

/// <summary>
/// Numbers that look random, for what is only seen. The game's own random numbers must come in the same order however it is drawn.
/// </summary>
static class Scatter
{
    /// <summary>From 0 to 1, the same for the same seed and number.</summary>
    public static float Value(uint seed, uint number)
    {
        var bits = seed + number * 0x9E3779B9u;
        bits = (bits ^ bits >> 16) * 0x7FEB352Du;
        bits = (bits ^ bits >> 15) * 0x846CA68Bu;
        return (bits ^ bits >> 16) / (float)uint.MaxValue;
    }
}
