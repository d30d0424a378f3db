using System.Numerics;
using Zarnock.Engine.Drawing;

namespace Zarnock.Engine.Motion;

/// <summary>How an effect emits particles and what becomes of them. Lengths are units of the node, times seconds, angles degrees.</summary>
public sealed record ParticleSettings
{
    public Sprite? Sprite { get; init; }

    /// <summary>Brightens what is behind instead of covering it.</summary>
    public bool IsGlowing { get; init; }

    /// <summary>How long it emits; a looping effect then begins anew.</summary>
    public float Duration { get; init; } = 1;
    public bool IsLooping { get; init; }
    public float Delay { get; init; }

    /// <summary>Particles a second.</summary>
    public float Rate { get; init; }

    /// <summary>Particles at once, at times of each round.</summary>
    public ParticleBurst[] Bursts { get; init; } = [];
    public int MaxCount { get; init; } = 500;

    /// <summary>The size of the area in which particles appear.</summary>
    public Vector2 Area { get; init; }

    /// <summary>The area is an ellipse.</summary>
    public bool IsRound { get; init; }

    /// <summary>Where they fly: 0 is right, 90 up.</summary>
    public FloatRange Direction { get; init; } = (0, 360);
    public FloatRange Speed { get; init; } = 100;
    public FloatRange Life { get; init; } = 1;
    public FloatRange Size { get; init; } = 20;
    public FloatRange Angle { get; init; }
    /// <summary>Degrees a second.</summary>
    public FloatRange Spin { get; init; }

    public Vector2 Gravity { get; init; }

    /// <summary>The share of its speed that a particle loses each second, from 0 to 1.</summary>
    public float Drag
    {
        get;
        init
        {
            ArgumentOutOfRangeException.ThrowIfNegative(value);
            ArgumentOutOfRangeException.ThrowIfGreaterThan(value, 1);
            field = value;
        }
    }

    public ParticleColor StartColor { get; init; } = Color.White;
    public Gradient? ColorOverLife { get; init; }
    public AnimationCurve? SizeOverLife { get; init; }

    /// <summary>Particles stay where they are in the world when the node moves on.</summary>
    public bool StaysInWorld { get; init; }
    public bool IgnoresTimeScale { get; init; }
}

/// <summary>Particles that appear at once.</summary>
public readonly record struct ParticleBurst(float Time, int Count);
