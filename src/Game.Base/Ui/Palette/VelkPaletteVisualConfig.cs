/*
 * Gathers the values of one palette in a list for each kind, and finds them by kind and id for the
 * binders. The kind picks the list, then the id picks the entry, and an unknown id gives null.
 */
using Zarnock.Game.Flow.Palettes;

namespace Zarnock.Game.Ui.Palette;

/// <summary>A palette: how the screens look in one kind of level or event.</summary>
public sealed class VelkPaletteVisualConfig
{
    public string Id { get; set; } = "";

    public List<ColorData> ColorDataList { get; set; } = [];
    public List<GradientData> GradientDataList { get; set; } = [];
    public List<CompositeGradientData> CompositeGradientDataList { get; set; } = [];
    public List<SpriteData> SpriteDataList { get; set; } = [];
    public List<FloatData> FloatDataList { get; set; } = [];
    public List<BoolData> BoolDataList { get; set; } = [];
    public List<StringData> StringDataList { get; set; } = [];
    public List<Vector2Data> Vector2DataList { get; set; } = [];
    public List<TemplateData> TemplateDataList { get; set; } = [];
    public List<ParticlesStartGradientData> ParticlesStartGradientDataList { get; set; } = [];
    public List<ImageTypePaletteData> ImageTypePaletteDataList { get; set; } = [];

    /// <summary>
    /// These settings have no part in Find; they are read directly from their properties.
    /// </summary>
    public KeyboardVisualData KeyboardData { get; set; } = new();
    public CellPaletteVisualData CellVisualData { get; set; } = new();
    public EventBookStyle EventBookStyle { get; set; } = new();
    public List<BookPageSettingsData> BookPageSettingsDataList { get; set; } = [];

    /// <summary>
    /// Find picks the list by its exact element type: for ColorData it takes ColorDataList and
    /// ignores the other lists. A new kind must be added here too, or First throws instead of
    /// giving null.
    /// </summary>
    IEnumerable<PellorPaletteData>[] Lists =>
    [
        ColorDataList, GradientDataList, CompositeGradientDataList, SpriteDataList, FloatDataList, BoolDataList, StringDataList, Vector2DataList,
        TemplateDataList, ParticlesStartGradientDataList, ImageTypePaletteDataList,
    ];

    /// <summary>The first value of a kind with an id.</summary>
    public T? Find<T>(string id) where T : PellorPaletteData => Lists.OfType<List<T>>().First().Find(data => data.Id == id);
}
