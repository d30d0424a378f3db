/*
 * Turns palette entries for gradients, sprites and the start colours of particles into plain data
 * and back. The static Of methods copy an entry into its converter, and the Get methods build a
 * new entry from it under the same id. The particle converter holds a gradient converter and uses
 * it in both directions. A property added to a converter has to be copied both ways, or it is lost
 * on the round trip.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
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
    /// An entry without a gradient is converted as one made from an empty list, so the way back
    /// gives a gradient where there was null.
    /// </summary>
    public static GradientConverterData Of(CompositeGradientData data) => Of(data.CompositeGradient ?? new([]), data.Id);

    /// <summary>
    /// The keys go into new lists, so changing the converter's lists leaves the gradient as it was.
    /// The id stays empty for a gradient that is part of another entry, as in the particle
    /// converter.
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

public sealed class SpriteConverterData : PellorPaletteData
{
    public Color Color { get; set; } = Color.White;
    public string SpriteName { get; set; } = "";
    public bool OverwriteSpriteBorders { get; set; }
    public Vector4 SpriteBorders { get; set; }

    /// <summary>
    /// The name of an attached sprite wins over the stored one. Without a sprite the stored name is
    /// kept, so an entry whose sprite was not found still knows which it wants.
    /// </summary>
    public static SpriteConverterData Of(SpriteData data) => new()
    {
        Id = data.Id, Color = data.Color, SpriteName = data.Sprite?.Name ?? data.SpriteName,
        OverwriteSpriteBorders = data.OverwriteSpriteBorders, SpriteBorders = data.SpriteBorders,
    };

    /// <summary>
    /// Only the name is held here, so the caller has to find the sprite and pass it in. With null
    /// the entry still carries the name, and Of can pick it up again.
    /// </summary>
    public SpriteData GetData(Sprite? sprite) => new()
    {
        Id = Id, Color = Color, Sprite = sprite, SpriteName = SpriteName, OverwriteSpriteBorders = OverwriteSpriteBorders, SpriteBorders = SpriteBorders,
    };
}

public sealed class ParticleSystemMinMaxGradientConverterData : PellorPaletteData
{
    public ParticleColorMode Mode { get; set; }
    public Color Color { get; set; } = Color.White;
    public GradientConverterData Gradient { get; set; } = new();
    public Color ColorMin { get; set; } = Color.White;
    public Color ColorMax { get; set; } = Color.White;

    /// <summary>
    /// The single colour, the gradient and both limits are copied whatever the mode is, so the ones
    /// not in use survive as well.
    /// </summary>
    public static ParticleSystemMinMaxGradientConverterData Of(ParticlesStartGradientData data)
    {
        // An entry without a start colour is converted with the default values, and GetData then
        // returns a start colour instead of null.
        var start = data.StartColor ?? new();
        return new()
        {
            Id = data.Id, Mode = start.Mode, Color = start.Color, Gradient = GradientConverterData.Of(start.Gradient),
            ColorMin = start.ColorMin, ColorMax = start.ColorMax,
        };
    }

    public ParticlesStartGradientData GetData() => new()
    {
        Id = Id, StartColor = new() { Mode = Mode, Color = Color, Gradient = Gradient.GetGradient(), ColorMin = ColorMin, ColorMax = ColorMax },
    };
}
