namespace Halvane;

/// <summary>
/// The computer's own emoji. The first font that draws them serves all texts; where the computer names another font for some emoji, that gets a
/// core of its own. Any thread may ask.
/// </summary>
sealed class EmojiFont : ColorFontCore
{
    /// <summary>Names the font in texts, before it exists.</summary>
    public const int FontId = -1;
    const int Grin = 0x1F600;
    const string EmojiLanguage = "und-Zsye";

    sealed class PlatformEmojiFace : ColorFontCore
    {
        public PlatformEmojiFace() => ParticipatesInNormalization = false;
    }

    static readonly Lock instanceLock = new();
    static readonly Lock platformFacesLock = new();
    static volatile EmojiFont? instance;
    /// <summary>By the computer's font: the core that draws it.</summary>
    static readonly Dictionary<GlyphoraFont.Core, ColorFontCore> platformFaces = [];
    static volatile bool disabled;
    /// <summary>When there was none, by <see cref="SharedFontCache.Version"/>: texts ask often.</summary>
    static volatile int missingVersion;

    public static event Action? DisableChanged;

    EmojiFont() => ParticipatesInNormalization = false;

    protected override string DiagnosticNamePrefix => nameof(EmojiFont);
    public override int GetCachedInstanceId() => FontId;

    public static bool Disabled
    {
        get => disabled;
        set
        {
            if (value == disabled) return;
            disabled = value;
            SharedFontCache.InvalidateAll();
            DisableChanged?.Invoke();
        }
    }

    /// <summary>Null while disabled, and on a computer without emoji.</summary>
    public static EmojiFont? Instance
    {
        get
        {
            if (disabled) return null;
            if (instance is { } known) return known;
            if (missingVersion == SharedFontCache.Version) return null;
            lock (instanceLock)
            {
                if (disabled) return null;
                // Fonts that change meanwhile are a reason to look again.
                var version = SharedFontCache.Version;
                instance ??= CreateSystemEmojiFont();
                if (instance is null) missingVersion = version;
                return instance;
            }
        }
    }

    public static bool IsAvailable => Instance is not null;
    public static bool HasInstance => instance is not null;
    public static int ExistingEmojiFontId => instance?.ExistingRuntimeFontId ?? 0;
    public static bool IsSystemEmojiFont(GlyphoraFont.Core? core) => core is EmojiFont or PlatformEmojiFace;

    /// <summary>The computer's font for an emoji; null when it has none. Without a family: many a sans-serif font has black ones.</summary>
    internal static GlyphoraFont.Core? ResolveAndroidSource(ReadOnlySpan<int> sequence) =>
        SystemFont.TryResolveSequence(sequence, EmojiLanguage, 400, false, null, "");

    static EmojiFont? CreateSystemEmojiFont()
    {
        if (ResolveAndroidSource([Grin]) is not { } source) return null;
        var font = new EmojiFont();
        if (!Load(font, source) || !font.HasColorFormat || font.GetGlyphIndexForUnicode(Grin) == 0)
        {
            font.Dispose();
            return null;
        }
        SystemFont.Acquire(source);
        lock (platformFacesLock) platformFaces[source] = font;
        return font;
    }

    static bool Load(ColorFontCore font, GlyphoraFont.Core source) =>
        font.LoadFromSource(source.Source, Math.Max(0, source.FaceInfo.faceIndex), DefaultSize, source.Name);

    /// <summary>The core that draws the characters of one emoji.</summary>
    public static GlyphoraFont.Core? ResolveCluster(ReadOnlySpan<int> cluster)
    {
        if (Instance is not { } primary || cluster.IsEmpty) return Instance;
        if (ResolveAndroidSource(cluster) is not { } source) return primary;
        lock (platformFacesLock)
        {
            if (platformFaces.TryGetValue(source, out var known)) return known;
            SystemFont.Acquire(source);
            return platformFaces[source] = IsSameFace(source, primary) ? primary : CreatePlatformFace(source) ?? primary;
        }
    }

    /// <summary>The computer's fonts are other objects once they were looked through anew.</summary>
    static bool IsSameFace(GlyphoraFont.Core left, GlyphoraFont.Core right) =>
        left.FontIdentity == right.FontIdentity && left.FaceInfo.faceIndex == right.FaceInfo.faceIndex;

    /// <summary>Null for a font without colours or one that can't be read: it won't be asked again.</summary>
    static ColorFontCore? CreatePlatformFace(GlyphoraFont.Core source)
    {
        var face = new PlatformEmojiFace();
        var loaded = Load(face, source);
        if (!loaded) CatZones.emoji.MeowError($"The emoji font '{source.Name}' can't be read.");
        if (loaded && face.HasColorFormat) return face;
        face.Dispose();
        return null;
    }

    /// <summary>Frees what can be opened again.</summary>
    public static void TrimUnused()
    {
        lock (platformFacesLock)
            foreach (var face in platformFaces.Values) face.DisposeFacePool();
        instance?.DisposeFacePool();
    }

    public static void DisposeAll()
    {
        lock (instanceLock)
        {
            GlyphoraFont.Core[] sources;
            HashSet<ColorFontCore> faces;
            lock (platformFacesLock)
            {
                (sources, faces) = ([.. platformFaces.Keys], [.. platformFaces.Values]);
                platformFaces.Clear();
            }
            foreach (var face in faces) face.Dispose();
            SystemFont.Release(sources);
            instance = null;
        }
    }
}
