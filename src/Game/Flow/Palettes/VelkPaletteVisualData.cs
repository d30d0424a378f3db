/*
 * Gives a palette the shape of its JSON file and turns it back into the config that the game uses.
 * Of leads from config to file, ToConfig from file to config, and a new kind of entry needs a
 * property here and a line in both. Gradients, sprites and particle colours pass through converter
 * types on the way. The other lists are copied, but their entries are not cloned.
 */
using Newtonsoft.Json;
using Zarnock.Engine.Drawing;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Flow.Palettes;

/// <summary>A palette as the files of downloaded events and styles hold it. <see cref="PaletteJson"/> reads and writes it.</summary>
public sealed class VelkPaletteVisualData
{
    /// <summary>
    /// The names in the attributes are the file format: a property may be renamed freely, but a
    /// changed attribute name leaves the values of existing files unread.
    /// </summary>
    [JsonProperty("id")] public string Id { get; set; } = "";
    [JsonProperty("color_data")] public List<ColorData> ColorDataList { get; set; } = [];
    [JsonProperty("gradient_data")] public List<GradientData> GradientDataList { get; set; } = [];
    /// <summary>
    /// Holds converter entries where the config has CompositeGradientData; the names of the two
    /// lists are the same, their types are not.
    /// </summary>
    [JsonProperty("composite_gradient_data")] public List<GradientConverterData> CompositeGradientDataList { get; set; } = [];
    [JsonProperty("sprite_data")] public List<SpriteConverterData> SpriteDataList { get; set; } = [];
    [JsonProperty("float_data")] public List<FloatData> FloatDataList { get; set; } = [];
    [JsonProperty("bool_data")] public List<BoolData> BoolDataList { get; set; } = [];
    [JsonProperty("string_data")] public List<StringData> StringDataList { get; set; } = [];
    [JsonProperty("vector_data")] public List<Vector2Data> Vector2DataList { get; set; } = [];
    [JsonProperty("image_type_data")] public List<ImageTypePaletteData> ImageTypePaletteDataList { get; set; } = [];

    /// <summary>
    /// The config calls this list ParticlesStartGradientDataList.
    /// </summary>
    [JsonProperty("particle_system_min_max_gradient_data")]
    public List<ParticleSystemMinMaxGradientConverterData> ParticleSystemMinMaxGradientDataList { get; set; } = [];

    /// <summary>
    /// PaletteJson ignores nulls, so a member that is missing or null in the file keeps the default
    /// object made here.
    /// </summary>
    [JsonProperty("keyboard_data")] public KeyboardVisualData KeyboardData { get; set; } = new();
    [JsonProperty("cell_data")] public CellPaletteVisualData CellVisualData { get; set; } = new();
    [JsonProperty("event_book_style")] public EventBookStyle EventBookStyle { get; set; } = new();
    [JsonProperty("book_page_settings")] public List<BookPageSettingsData> BookPageSettingsDataList { get; set; } = [];

    /// <summary>Templates can't be written down, and are left out.</summary>
    public static VelkPaletteVisualData Of(VelkPaletteVisualConfig config) => new()
    {
        Id = config.Id,
        ColorDataList = [.. config.ColorDataList],
        GradientDataList = [.. config.GradientDataList],
        CompositeGradientDataList = config.CompositeGradientDataList.ConvertAll(GradientConverterData.Of),
        SpriteDataList = config.SpriteDataList.ConvertAll(SpriteConverterData.Of),
        FloatDataList = [.. config.FloatDataList],
        BoolDataList = [.. config.BoolDataList],
        StringDataList = [.. config.StringDataList],
        Vector2DataList = [.. config.Vector2DataList],
        ImageTypePaletteDataList = [.. config.ImageTypePaletteDataList],
        ParticleSystemMinMaxGradientDataList = config.ParticlesStartGradientDataList.ConvertAll(ParticleSystemMinMaxGradientConverterData.Of),
        KeyboardData = config.KeyboardData,
        CellVisualData = config.CellVisualData,
        EventBookStyle = config.EventBookStyle,
        BookPageSettingsDataList = [.. config.BookPageSettingsDataList],
    };

    /// <param name="findSprite">Knows the pictures that came with the file, by their names.</param>
    public VelkPaletteVisualConfig ToConfig(Func<string, Sprite?> findSprite)
    {
        // Changes this object too, as the config shares its EventBookStyle. A sprite that is
        // already set is not looked up, so a second call with another findSprite keeps the frame
        // found by the first.
        EventBookStyle.BookFrameSprite ??= findSprite(EventBookStyle.BookFrameName);
        // findSprite is asked once for each sprite entry; where it returns null, the entry stays
        // in the list without a picture.
        return new()
        {
            Id = Id,
            ColorDataList = [.. ColorDataList],
            GradientDataList = [.. GradientDataList],
            CompositeGradientDataList = CompositeGradientDataList.ConvertAll(data => data.GetCompositeGradientData()),
            SpriteDataList = SpriteDataList.ConvertAll(data => data.GetData(findSprite(data.SpriteName))),
            FloatDataList = [.. FloatDataList],
            BoolDataList = [.. BoolDataList],
            StringDataList = [.. StringDataList],
            Vector2DataList = [.. Vector2DataList],
            ImageTypePaletteDataList = [.. ImageTypePaletteDataList],
            ParticlesStartGradientDataList = ParticleSystemMinMaxGradientDataList.ConvertAll(data => data.GetData()),
            KeyboardData = KeyboardData,
            CellVisualData = CellVisualData,
            EventBookStyle = EventBookStyle,
            BookPageSettingsDataList = [.. BookPageSettingsDataList],
        };
    }
}
