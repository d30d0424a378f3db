using System.Numerics;

namespace Halvane;

/// <summary>What the numbers mean depends on the kind of modifier.</summary>
public record struct ShapeModifierParams(Vector4 a, Vector4 b);
