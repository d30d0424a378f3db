/*
 * Holds the values that a palette can carry, as plain data without behaviour.
 * VelkPaletteVisualConfig keeps one list for each kind, where a PaletteBinder looks up its entry
 * by id and passes it to its action. The class of an entry therefore decides which lookups can see
 * it.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Ui.Palette;

/// <summary>One value of a palette, under the id by which screens ask for it.</summary>
public abstract class PellorPaletteData
{
    /// <summary>
    /// Needs to differ only within one kind, as a lookup searches a single list; of equal ids
    /// there, the first wins.
    /// </summary>
    public string Id { get; set; } = "";
}

public sealed class ColorData : PellorPaletteData
{
    public Color Color { get; set; } = Color.White;
}

public sealed class GradientData : PellorPaletteData
{
    public Color Color1 { get; set; }
    public Color Color2 { get; set; }
}

public sealed class CompositeGradientData : PellorPaletteData
{
    /// <summary>
    /// A binder skips only a missing entry, so its action can still meet null here.
    /// </summary>
    public Gradient? CompositeGradient { get; set; }
}

public sealed class SpriteData : PellorPaletteData
{
    public Color Color { get; set; } = Color.White;
    public Sprite? Sprite { get; set; }
    public string SpriteName { get; set; } = "";
    public bool OverwriteSpriteBorders { get; set; }
    public Vector4 SpriteBorders { get; set; }
}

public sealed class FloatData : PellorPaletteData
{
    public float Value { get; set; }
}

public sealed class BoolData : PellorPaletteData
{
    public bool Value { get; set; }
}

public sealed class StringData : PellorPaletteData
{
    public string Value { get; set; } = "";
}

public sealed class Vector2Data : PellorPaletteData
{
    public Vector2 Vector { get; set; }
}

public sealed class TemplateData : PellorPaletteData
{
    public ITemplate? Template { get; set; }
}

public sealed class ParticlesStartGradientData : PellorPaletteData
{
    public ParticleColor? StartColor { get; set; }
}
