/*
 * Carries a gradient between the engine's Gradient and plain lists of keys that palette JSON can
 * hold. Of copies the keys, mode and colour space out, and GetGradient builds a new gradient from
 * them on each call.
 */
using Zarnock.Engine;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Flow.Palettes;

// The entries of a palette that a file can't hold as they are.

public readonly record struct GradientConverterColorKey(Color Color, float Time);

public sealed class GradientConverterData : PellorPaletteData
{
    public List<GradientAlphaKey> AlphaKeys { get; set; } = [];
    public List<GradientConverterColorKey> ColorKeys { get; set; } = [];
    public GradientMode GradientMode { get; set; }
    public ColorSpace ColorSpace { get; set; }

    /// <summary>
    /// An entry without a gradient gets one made from an empty key list.
    /// </summary>
    public static GradientConverterData Of(CompositeGradientData data) => Of(data.CompositeGradient ?? new([]), data.Id);

    /// <summary>
    /// The id stays empty for a gradient inside a particle entry, which has its own.
    /// </summary>
    public static GradientConverterData Of(Gradient gradient, string id = "") => new()
    {
        Id = id,
        AlphaKeys = [.. gradient.AlphaKeys],
        ColorKeys = [.. gradient.ColorKeys.Select(key => new GradientConverterColorKey(key.Color, key.Time))],
        GradientMode = gradient.Mode,
        ColorSpace = gradient.ColorSpace,
    };

    public Gradient GetGradient() => new(ColorKeys.Select(key => new GradientColorKey(key.Color, key.Time)), AlphaKeys, GradientMode, ColorSpace);

    public CompositeGradientData GetCompositeGradientData() => new() { Id = Id, CompositeGradient = GetGradient() };
}
