using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Events.Leagues;

/// <summary>Which colours of particles a gradient sets. Of several for their start, the last wins.</summary>
[Flags]
public enum ParticlesGraphicCategory
{
    MinMaxStartColor = 2,
    GradientStartColor = 4,
    RandomStartColor = 8,
    GradientColorOverTime = 16,
}

/// <summary>Marks a node that takes one trait of a league: its graphic, its particles and its rectangle, each what applies to it.</summary>
public sealed class WeeklyTournamentGraphicSource(string visualId) : Component
{
    StrokeModifier? m_stroke;

    public string VisualId => visualId;
    public ParticlesGraphicCategory ParticlesGraphicCategory { get; init; } = ParticlesGraphicCategory.RandomStartColor;

    public void Apply(WeeklyTournamentGraphicConfig visual)
    {
        var graphic = Node.GetComponent<Graphic>();
        if (Has(ThemeGraphicType.Color)) graphic?.Color = visual.SourceColor;
        if (Has(ThemeGraphicType.Sprite)) (graphic as Image)?.Sprite = Resources.Load<Sprite>(visual.SourceSprite);
        if (Has(ThemeGraphicType.Gradient) && Node.GetComponent<ParticleSystem>() is { } particles) Apply(visual.GradientStart, visual.GradientEnd, particles);
        if (Has(ThemeGraphicType.Material)) graphic?.Material = Resources.Load<Material>(visual.Material);
        if (Has(ThemeGraphicType.Vector3)) Node.Rect?.AnchoredPosition = visual.Vector3.AsVector2();
        if (Has(ThemeGraphicType.GlyphoraStroke) && graphic is Glyphora text)
        {
            if (m_stroke is null) text.Styles.Add(Style.WholeText(m_stroke = new()));
            m_stroke.Paint = PaintRef.Solid((Color32)visual.StrokeColor);
        }

        bool Has(ThemeGraphicType type) => visual.GraphicType.HasFlag(type);
    }

    void Apply(Color start, Color end, ParticleSystem particles)
    {
        var gradient = new Engine.Gradient(start, end);
        if (Sets(ParticlesGraphicCategory.MinMaxStartColor)) particles.StartColor = new() { Mode = ParticleColorMode.TwoColors, ColorMin = start, ColorMax = end };
        if (Sets(ParticlesGraphicCategory.GradientStartColor)) particles.StartColor = gradient;
        if (Sets(ParticlesGraphicCategory.RandomStartColor)) particles.StartColor = new() { Mode = ParticleColorMode.RandomColor, Gradient = gradient };
        if (Sets(ParticlesGraphicCategory.GradientColorOverTime)) particles.ColorOverLife = gradient;

        bool Sets(ParticlesGraphicCategory category) => ParticlesGraphicCategory.HasFlag(category);
    }
}
