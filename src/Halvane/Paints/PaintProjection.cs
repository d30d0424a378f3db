using System.Numerics;

namespace Halvane;

/// <summary>
/// How a paint lies on what it fills. Laid over another projection, a part that is Inherit or no number leaves what is there: see
/// <see cref="PaintInherit.Overlaid"/>.
/// </summary>
public record struct PaintProjection : IStateSnapshot<PaintProjection>
{
    public PaintProjectionKind kind;
    public PaintFit fit;
    public PaintSpread spread;
    /// <summary>Degrees.</summary>
    public float angle;
    public float scale;
    /// <summary>In shares of the painted bounds.</summary>
    public Vector2 offset;

    public static PaintProjection Default => new() { scale = 1 };

    /// <summary>A broken offset is never the same as another, so that it is announced again.</summary>
    public readonly bool Equals(PaintProjection other) => (kind, fit, spread) == (other.kind, other.fit, other.spread)
        && angle.Equals(other.angle) && scale.Equals(other.scale) && offset == other.offset;

    public override readonly int GetHashCode() => HashCode.Combine(kind, fit, spread, angle, scale, offset);

    public readonly PaintProjection CaptureStateSnapshot() => this;
    public readonly bool StateEquals(in PaintProjection snapshot) => Equals(snapshot);
}
