using System.Numerics;

namespace Zarnock.Engine.Motion;

/// <summary>One particle of an effect.</summary>
struct Particle
{
    public Vector2 Position, Velocity;
    public float Age, Life, Size, Angle, Spin;
    public Color Color;
}
