using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>
/// What holds for all texts of the program. Changes take effect at once and are told through <see cref="HalvaneSettingsAsset{TSelf}.Changed"/>. Without
/// settings everything has its default, and writing does nothing.
/// </summary>
public sealed partial class GlyphoraSettings : HalvaneSettingsAsset<GlyphoraSettings>
{
    /// <summary>What holds without settings.</summary>
    static readonly GlyphoraSettings defaults = new();

    [StateField(nameof(ApplyAtlasSettingsChange))] GlyphAtlasSize sdfAtlasSize = GlyphAtlasSize.Size2048;
    [StateField(nameof(ApplyAtlasSettingsChange))] GlyphAtlasPrecision sdfAtlasPrecision = GlyphAtlasPrecision.Bits16;
    [StateField(nameof(ApplyAtlasSettingsChange))] GlyphAtlasSize msdfAtlasSize = GlyphAtlasSize.Size2048;
    [StateField(nameof(ApplyAtlasSettingsChange))] GlyphAtlasPrecision msdfAtlasPrecision = GlyphAtlasPrecision.Bits16;
    [StateField(nameof(ApplyAtlasSettingsChange))] GlyphAtlasSize colorAtlasSize = GlyphAtlasSize.Size2048;
    [StateField(nameof(PublishChange))] int virtualizationThreshold = 16384;
    [StateField(nameof(PublishChange))] GlyphoraPaints? paints;
    [StateField(nameof(PublishChange))] StylePreset? globalStylePreset;
    [StateField(nameof(ApplySystemFontChange))] GlyphoraSystemFont? systemFont;
    [StateField(nameof(ApplySwitches))] bool systemFontDisabled;
    [StateField(nameof(ApplySwitches))] bool emojiDisabled;
    [StateField(nameof(ApplySwitches))] bool cursorDisabled;
    [StateList(nameof(ApplyDictionariesChange), Name = "DictionaryState", Validator = nameof(ValidateDictionaries), IsPublic = false)]
    StyledList<WordSegmentationDictionary> dictionaries = [];
    [StateField(nameof(PublishChange))] string language = "";
    [StateField(nameof(ApplyLineHeightChange))] LineHeightMode lineHeightMode = LineHeightMode.Scaled;
    [StateField(nameof(ApplyLineHeightChange))] float lineHeightScale = 1.4f;
    [StateField(nameof(PublishChange))] FontNormalizeMetric fontNormalizeMetric;
    [StateField(nameof(PublishChange))] float fontNormalizeTarget;

    [NonSerialized] GlyphoraSystemFont? subscribedSystemFont;
    [NonSerialized] readonly ReferenceBinding<WordSegmentationDictionary> boundDictionaries;

    public GlyphoraSettings()
    {
        StateOwnership.Initialize(this);
        boundDictionaries = new(dictionary => dictionary.Changed += TellOfDictionary, dictionary => dictionary.Changed -= TellOfDictionary);
        boundCommands = new(command => command.Changed += TellOfCommand, command => command.Changed -= TellOfCommand);
    }

    static GlyphoraSettings Current => InstanceSilent ?? defaults;

    public static GlyphAtlasSize SdfAtlasSize
    {
        get => Current.sdfAtlasSize;
        set => InstanceSilent?.SetSdfAtlasSizeState(value);
    }

    public static GlyphAtlasPrecision SdfAtlasPrecision
    {
        get => Current.sdfAtlasPrecision;
        set => InstanceSilent?.SetSdfAtlasPrecisionState(value);
    }

    public static GlyphAtlasSize MsdfAtlasSize
    {
        get => Current.msdfAtlasSize;
        set => InstanceSilent?.SetMsdfAtlasSizeState(value);
    }

    public static GlyphAtlasPrecision MsdfAtlasPrecision
    {
        get => Current.msdfAtlasPrecision;
        set => InstanceSilent?.SetMsdfAtlasPrecisionState(value);
    }

    public static GlyphAtlasSize ColorAtlasSize
    {
        get => Current.colorAtlasSize;
        set => InstanceSilent?.SetColorAtlasSizeState(value);
    }

    /// <summary>The longest text, in UTF-16 units, that is laid out as a whole. Of a longer one only what is seen is.</summary>
    public static int VirtualizationThreshold
    {
        get => Math.Max(1, Current.virtualizationThreshold);
        set
        {
            ArgumentOutOfRangeException.ThrowIfNegativeOrZero(value);
            InstanceSilent?.SetVirtualizationThresholdState(value);
        }
    }

    /// <summary>The paints that all texts can call by name.</summary>
    public static GlyphoraPaints? Paints { get => Current.paints; set => InstanceSilent?.SetPaintsState(value); }

    /// <summary>Styles for all texts that don't refuse them. A text's own come first.</summary>
    public static StylePreset? GlobalStylePreset { get => Current.globalStylePreset; set => InstanceSilent?.SetGlobalStylePresetState(value); }

    /// <summary>Stands in for the fonts of all texts; null for the computer's own choice.</summary>
    public static GlyphoraSystemFont? SystemFont { get => Current.systemFont; set => InstanceSilent?.SetSystemFontState(value); }

    /// <summary>Whether texts do without the computer's fonts for characters that their own lack.</summary>
    public static bool SystemFontDisabled { get => Current.systemFontDisabled; set => InstanceSilent?.SetSystemFontDisabledState(value); }

    /// <summary>Whether texts do without the emoji font. Then their own fonts also draw ™, ↔ or ✔, which are emoji unless U+FE0E follows them.</summary>
    public static bool EmojiDisabled { get => Current.emojiDisabled; set => InstanceSilent?.SetEmojiDisabledState(value); }

    /// <summary>Whether texts leave the mouse pointer as it is.</summary>
    public static bool CursorDisabled { get => Current.cursorDisabled; set => InstanceSilent?.SetCursorDisabledState(value); }

    /// <summary>The words of languages that are written without spaces.</summary>
    public static StateList<WordSegmentationDictionary> Dictionaries => (InstanceSilent ?? new()).DictionaryState;

    /// <summary>The language of texts that have none of their own, such as "zh-Hans". Some fonts draw characters differently for it.</summary>
    public static string Language { get => Current.language; set => InstanceSilent?.SetLanguageState(value ?? ""); }

    public static LineHeightMode DefaultLineHeightMode
    {
        get => Current.lineHeightMode;
        set => InstanceSilent?.SetLineHeightModeState(value);
    }

    /// <summary>The height of a line in font sizes, where that decides it.</summary>
    public static float LineHeightScale
    {
        get => Current.lineHeightScale;
        set
        {
            if (!IsNear(value, LineHeightScale)) InstanceSilent?.SetLineHeightScaleState(value);
        }
    }

    public static FontNormalizeMetric FontNormalizeMetric
    {
        get => Current.fontNormalizeMetric;
        set => InstanceSilent?.SetFontNormalizeMetricState(value);
    }

    /// <summary>The letter height in em that all fonts are brought to; 0 for that of a text's first font.</summary>
    public static float FontNormalizeTarget
    {
        get => Current.fontNormalizeTarget;
        set
        {
            if (!IsNear(value, FontNormalizeTarget)) InstanceSilent?.SetFontNormalizeTargetState(value);
        }
    }

    static bool IsNear(float a, float b) => Math.Abs(a - b) < Math.Max(1e-6f * Math.Max(Math.Abs(a), Math.Abs(b)), 8 * float.Epsilon);

    /// <summary>Loads the settings, so that they hold before the first text.</summary>
    internal static void PushSettingsToRuntime() => _ = Instance;

    protected override void OnBecameInstance()
    {
        // A file may name them without a value.
        language ??= "";
        dictionaries ??= [];
        commands ??= [];
        for (var i = 0; i < dictionaries.Count; i++) RequireDictionary(dictionaries[i], i);
        FollowSystemFont();
        boundDictionaries.Reconcile(dictionaries);
        boundCommands.Reconcile(commands);
        PutInPlace();
    }

    protected override void OnResignedInstance()
    {
        defaults.PutInPlace();
        if (subscribedSystemFont is not null) subscribedSystemFont.Changed -= TellOfSystemFont;
        subscribedSystemFont = null;
        boundDictionaries.Clear();
        boundCommands.Clear();
    }

    /// <summary>Tells all that doesn't ask for the settings itself, and would go on with the last ones.</summary>
    void PutInPlace()
    {
        ConfigureAtlases();
        SetSwitches();
        SetLineHeight();
    }

    void SetSwitches() =>
        (Halvane.SystemFont.Disabled, EmojiFont.Disabled, Cursors.Disabled) = (systemFontDisabled, emojiDisabled, cursorDisabled);

    void SetLineHeight() =>
        (LayoutSettings.DefaultLineHeightMode, LayoutSettings.DefaultLineHeightScale) = (lineHeightMode, lineHeightScale);

    void PublishChange(StateMember member)
    {
        if (IsInstance) Publish(member);
    }

    void ApplyAtlasSettingsChange(StateMember member)
    {
        if (!IsInstance) return;
        ConfigureAtlases();
        Publish(member);
    }

    void ConfigureAtlases() => GlyphAtlas.Configure(
        PageSize(sdfAtlasSize), DistanceFormat(sdfAtlasPrecision, isMsdf: false),
        PageSize(msdfAtlasSize), DistanceFormat(msdfAtlasPrecision, isMsdf: true), PageSize(colorAtlasSize));

    static int PageSize(GlyphAtlasSize size) => Enum.IsDefined(size)
        ? (int)size
        : throw new ArgumentOutOfRangeException(nameof(size), size, "Unknown glyph atlas page size.");

    static TextureFormat DistanceFormat(GlyphAtlasPrecision precision, bool isMsdf) => precision switch
    {
        GlyphAtlasPrecision.Bits8 => isMsdf ? TextureFormat.Rgba8 : TextureFormat.R8,
        GlyphAtlasPrecision.Bits16 => isMsdf ? TextureFormat.Rgba16F : TextureFormat.R16F,
        _ => throw new ArgumentOutOfRangeException(nameof(precision), precision, "Unknown distance-field precision."),
    };

    void ApplySystemFontChange(StateMember member)
    {
        if (!IsInstance) return;
        FollowSystemFont();
        Publish(member);
    }

    void FollowSystemFont()
    {
        if (subscribedSystemFont == systemFont) return;
        if (subscribedSystemFont is not null) subscribedSystemFont.Changed -= TellOfSystemFont;
        subscribedSystemFont = systemFont;
        if (subscribedSystemFont is not null) subscribedSystemFont.Changed += TellOfSystemFont;
    }

    void ApplySwitches()
    {
        if (IsInstance) SetSwitches();
    }

    void ApplyLineHeightChange(StateMember member)
    {
        if (!IsInstance) return;
        SetLineHeight();
        Publish(member);
    }

    void ApplyDictionariesChange()
    {
        if (!IsInstance) return;
        boundDictionaries.Reconcile(dictionaries);
        Publish(Members.Dictionaries);
    }

    static void ValidateDictionaries(in StateListMutation<WordSegmentationDictionary> mutation)
    {
        for (var i = 0; i < mutation.Count; i++) RequireDictionary(mutation[i], i);
    }

    static void RequireDictionary(WordSegmentationDictionary? dictionary, int slot)
    {
        if (!Exists(dictionary)) throw new InvalidOperationException($"Word segmentation dictionary slot {slot} is empty.");
    }

    void TellOfSystemFont(IStateChangeSource source, in StateChange change) => Publish(Members.SystemFont);
    void TellOfDictionary(IStateChangeSource source, in StateChange change) => Publish(Members.Dictionaries);
}
