/*
 * Flattens the start colour of a particle entry into plain properties for the palette file, and
 * builds it up again with GetData. Both ways copy the colours and the gradient whatever Mode says,
 * so a round trip keeps them all.
 */
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Flow.Palettes;

public sealed class ParticleSystemMinMaxGradientConverterData : PellorPaletteData
{
    public ParticleColorMode Mode { get; set; }
    public Color Color { get; set; } = Color.White;
    public GradientConverterData Gradient { get; set; } = new();
    public Color ColorMin { get; set; } = Color.White;
    public Color ColorMax { get; set; } = Color.White;

    public static ParticleSystemMinMaxGradientConverterData Of(ParticlesStartGradientData data)
    {
        // An entry without a start colour is written with the values of a new one.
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
