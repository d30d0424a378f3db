/*
 * Holds the log zones of the text code in one place, so that callers share ready instances and
 * needn't repeat the name strings that Cat.Zone gets. The fields are readonly: a zone can't be
 * swapped after initialization.
 */
namespace Halvane;

/// <summary>The areas of the text package in the log.</summary>
static class CatZones
{
    /// <summary>
    /// The initializers run once, in the order written, before the first read of a field, so using
    /// one zone creates them all.
    /// </summary>
    public static readonly CatZone glyphAtlas = Cat.Zone("GlyphAtlas");
    public static readonly CatZone meshGenerator = Cat.Zone("MeshGenerator");
    public static readonly CatZone layout = Cat.Zone("Layout");
    public static readonly CatZone fontProvider = Cat.Zone("FontProvider");
    public static readonly CatZone systemFont = Cat.Zone("SystemFont");
    public static readonly CatZone fontBackend = Cat.Zone("FontBackend");
    public static readonly CatZone native = Cat.Zone("Native");
    public static readonly CatZone input = Cat.Zone("Input");
    public static readonly CatZone emoji = Cat.Zone("Emoji");
    public static readonly CatZone material = Cat.Zone("Material");
    public static readonly CatZone component = Cat.Zone("Component");
    public static readonly CatZone dirty = Cat.Zone("Dirty");
    public static readonly CatZone lifecycle = Cat.Zone("Lifecycle");
    public static readonly CatZone raster = Cat.Zone("Raster");
    public static readonly CatZone frameFlow = Cat.Zone("FrameFlow");
    public static readonly CatZone unicode = Cat.Zone("Unicode");
    public static readonly CatZone build = Cat.Zone("Build");
}
