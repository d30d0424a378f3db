using System.Numerics;

namespace Zarnock.Game.Events.Shared;

/// <summary>
/// How a leaf lies while it is turned. It rolls up about a fold that wanders from its lower outer corner to the spine. What reaches over the
/// spine goes round behind the book. Points are on the flat leaf, seen from the middle of the spine.
/// </summary>
readonly struct PageFold
{
    const float Tilt = 0.4f, LargestRadius = 105, EyeHeight = 3600;

    /// <summary>The share of the turn after which the leaf begins to go behind the book.</summary>
    const float GoesBehind = 0.45f;

    readonly float m_behind;

    /// <param name="turned">From 0, flat on the book, to 1, gone behind it.</param>
    public PageFold(Vector2 size, float turned)
    {
        var (sin, cos) = MathF.SinCos(Tilt * (1 - turned) * (1 - turned));
        Direction = new(cos, -sin);
        Way = (size.X * cos + size.Y / 2 * sin) * (1 - turned);
        Radius = Math.Max(LargestRadius * MathF.Sin(MathF.PI * MathF.Pow(turned, 0.7f)), 0.01f);
        var share = Math.Clamp((turned - GoesBehind) / (1 - GoesBehind), 0, 1);
        m_behind = MathF.Cos(MathF.PI / 2 * share * share * (3 - 2 * share));
    }

    /// <summary>Across the fold, towards what is lifted.</summary>
    public Vector2 Direction { get; }

    /// <summary>The way to the fold in that direction.</summary>
    public float Way { get; }

    /// <summary>The radius of the roll.</summary>
    public float Radius { get; }

    /// <summary>Where the roll ends, and the leaf lies flat on its face.</summary>
    public float FlatWay => Way + MathF.PI * Radius;

    /// <summary>The points of the leaf that come to lie on the spine, as a line like that of the fold.</summary>
    public (Vector2 Direction, float Way) Crease => (Vector2.UnitX - 2 * Direction.X * Direction, -Direction.X * (Way + FlatWay));

    /// <summary>How far the paper has turned over: from 0 to half a circle.</summary>
    public float AngleAt(Vector2 point) => Math.Clamp((Vector2.Dot(point, Direction) - Way) / Radius, 0, MathF.PI);

    public Vector2 Bend(Vector2 point)
    {
        var (beyond, angle) = (Vector2.Dot(point, Direction) - Way, AngleAt(point));
        if (beyond <= 0) return point;
        var along = angle < MathF.PI ? Radius * MathF.Sin(angle) : MathF.PI * Radius - beyond;
        var bent = point + Direction * (along - beyond);
        if (bent.X < 0) bent.X *= m_behind;
        // What is higher is nearer to the eye.
        return bent * (1 + Radius * (1 - MathF.Cos(angle)) / EyeHeight);
    }
}
