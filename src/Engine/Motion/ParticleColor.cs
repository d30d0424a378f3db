namespace Zarnock.Engine.Motion;

/// <summary>The colour that particles start with: one for all, one that changes while the effect plays, or any out of several.</summary>
public sealed record ParticleColor
{
    public ParticleColorMode Mode { get; init; }
    public Color Color { get; init; } = Color.White;
    public Gradient Gradient { get; init; } = new(Color.White, Color.White);
    public Color ColorMin { get; init; } = Color.White;
    public Color ColorMax { get; init; } = Color.White;

    public static implicit operator ParticleColor(Color color) => new() { Color = color };
    public static implicit operator ParticleColor(Gradient gradient) => new() { Mode = ParticleColorMode.Gradient, Gradient = gradient };

    /// <param name="played">How much of the effect has played, 0 to 1.</param>
    /// <param name="random">0 to 1, the particle's own.</param>
    public Color Evaluate(float played, float random) => Mode switch
    {
        ParticleColorMode.Gradient => Gradient.Evaluate(played),
        ParticleColorMode.TwoColors => Color.Lerp(ColorMin, ColorMax, random),
        ParticleColorMode.RandomColor => Gradient.Evaluate(random),
        _ => Color,
    };
}
