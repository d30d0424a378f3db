namespace Zarnock.Engine.Motion;

public enum ParticleColorMode
{
    Color,
    /// <summary>The gradient runs once while the effect plays.</summary>
    Gradient,
    /// <summary>Anything between two colours.</summary>
    TwoColors,
    /// <summary>Any colour of the gradient.</summary>
    RandomColor,
}
