using System.Numerics;

namespace Halvane;

/// <summary>A fade over a quad: the opacity at each corner, in the order of its vertices.</summary>
readonly record struct OpacityRamp(Vector4 coordinate, bool active);
