using Zarnock.Engine.Drawing;
using Zarnock.Engine.Input;

namespace Halvane;

/// <summary>What every surface of the framework needs: its shaders, and the numbers that their vertices carry.</summary>
public static class HalvaneCore
{
    /// <summary>The corner code of round glyph corners.</summary>
    public const float RoundGlyphCorners = 0.25f;

    public static PointerKind GetPointerKind(PointerEventData eventData)
    {
        ArgumentNullException.ThrowIfNull(eventData);
        if (eventData is HalvanePointerEventData own) return own.Kind;
        return eventData.PointerId >= 0 ? PointerKind.Touch : eventData.IsPen ? PointerKind.Pen : PointerKind.Mouse;
    }

    /// <summary>How a glyph is covered, and the shape of its corners: 0 for square, up to a quarter for round, 1 to 8 for those in between.</summary>
    public static float PackGlyphCoverage(float mode, float cornerCode)
    {
        if (cornerCode <= 0) return mode;
        return cornerCode <= RoundGlyphCorners ? mode + 4 : mode + 4 * MathF.Round(4 * Math.Clamp(cornerCode, 1, 8));
    }

    /// <param name="fraction">A place along the surface, from 0 to 1.</param>
    public static float PackSurface(HalvaneSurfaceKind kind, float fraction) => 2 * (int)kind + fraction;

    public static HalvaneSurfaceKind SurfaceKindOf(float packed) => (HalvaneSurfaceKind)(int)(packed * 0.5f);

    public static class Shaders
    {
        public const string Ui = "Halvane/UI";
        public const string CanvasCapture = "Hidden/Halvane/Canvas Capture";
        public const string CanvasSuppressed = "Hidden/Halvane/Canvas Suppressed";
        public const string CanvasImage = "Halvane/Canvas Image";
        public const string World = "Halvane/World";
        public const string WorldLit = "Halvane/World Lit";

        /// <summary>The shader that the settings choose for a name, or the one that has it.</summary>
        public static Shader? Find(string shaderName) => HalvaneSettings.FindShader(shaderName) ?? Shader.Find(shaderName);

        public static Shader Require(string shaderName) => Find(shaderName) ?? throw new InvalidOperationException(
            $"Shader '{shaderName}' is unavailable. HalvaneSettings holds the reference that ships it with builds; an empty entry means the project "
            + "excluded it — see Project Settings > Halvane > Core.");
    }
}
