using Zarnock.Engine;

namespace Halvane;

/// <param name="time">The place along the gradient, from 0 to 1.</param>
public record struct GradientStop(float time, Color color);
