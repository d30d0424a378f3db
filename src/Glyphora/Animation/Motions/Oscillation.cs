namespace Halvane;

/// <summary>Something that swings along a text.</summary>
/// <param name="Amplitude">How far, in whatever the modifier counts in.</param>
/// <param name="Frequency">How far the swing gets in a second.</param>
/// <param name="Spread">How far each character is ahead of the one before it; with 0 all move together.</param>
public readonly record struct Oscillation<T>(T Amplitude, float Frequency, float Spread)
{
    public double At(double phase, int cluster) => Frequency * phase + Spread * cluster;
}
