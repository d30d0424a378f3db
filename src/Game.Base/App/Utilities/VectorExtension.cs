using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;

namespace Zarnock.Game.App;

public static class VectorExtension
{
    /// <summary>A point of the curve from <paramref name="p0"/> to <paramref name="p2"/> that bends towards <paramref name="p1"/>.</summary>
    public static Vector3 GetBezierCurvePoint(Vector3 p0, Vector3 p1, Vector3 p2, float t)
    {
        t = Math.Clamp(t, 0, 1);
        return Vector3.Lerp(Vector3.Lerp(p0, p1, t), Vector3.Lerp(p1, p2, t), t);
    }

    // For the log.
    public static string ToFullString(this Vector2 v) => $"({v.X}, {v.Y})";
    public static string ToFullString(this Vector3 v) => $"({v.X}, {v.Y}, {v.Z})";
    public static string ToFullString(this Vector4 v) => $"({v.X}, {v.Y}, {v.Z}, {v.W})";
    public static string ToFullString(this Bounds bounds, bool isMinMax = false) => $"bounds {Describe(bounds, isMinMax)}";

    public static string ToFullColoredString(this Vector2 v, Color32 color, string name = "vector2") => Colored(color, $"{name} {v.ToFullString()}");
    public static string ToFullColoredString(this Vector3 v, Color32 color, string name = "vector3") => Colored(color, $"{name} {v.ToFullString()}");
    public static string ToFullColoredString(this Vector4 v, Color32 color, string name = "vector4") => Colored(color, $"{name} {v.ToFullString()}");
    public static string ToFullColoredString(this Bounds bounds, Color32 color, bool isMinMax = false, string name = "bounds") =>
        Colored(color, $"{name} {Describe(bounds, isMinMax)}");

    static string Colored(Color32 color, string text) => $"<color=#{color.R:X2}{color.G:X2}{color.B:X2}>[{text}]</color>";

    static string Describe(Bounds bounds, bool isMinMax) =>
        isMinMax ? $"(min:{bounds.Min.ToFullString()}, max:{bounds.Max.ToFullString()})" : $"(center:{bounds.Center.ToFullString()}, size:{bounds.Size.ToFullString()})";
}
