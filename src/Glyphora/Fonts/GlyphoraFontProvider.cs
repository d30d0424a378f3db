using System.Collections.Concurrent;
using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// Answers for one text which font draws a character, and in which style. It hands out font ids that hold within it: above 0 a font, -1 the
/// emoji font, below that an instance of a variable font, 0 none.
/// </summary>
sealed partial class GlyphoraFontProvider : IDisposable
{
    const ushort NoFamily = ushort.MaxValue;

    /// <summary>One family in the order in which they are tried.</summary>
    readonly record struct ResolvedFamily(FontFaceLookup lookup, string? name, string? preferredLanguage)
    {
        public FontFaceDescriptor Primary => lookup.Primary;
    }

    static int nextContextId;
    static bool hasToldOfNoFont;

    readonly ConcurrentDictionary<int, GlyphoraFont.Core> fonts = new();
    readonly ConcurrentDictionary<int, ushort> fontIdToFamilyIndex = new();
    readonly HashSet<GlyphoraFont.Core> leasedSystemFonts = [];
    readonly Lock registerLock = new();
    readonly int contextId = AllocateContextId();
    internal readonly ulong chainKey;
    readonly bool hasColorFamily, hasSystemFamily;
    GlyphoraFont.Core? primaryFont;
    readonly int primaryFontId;
    ResolvedFamily[] resolvedFamilies = [];
    bool disposed;

    public GlyphoraFontProvider(
        GlyphoraFont? primary, GlyphoraFontStack? fontStack, float fontSize = 36, FontNormalizeMetric normalizeMetric = FontNormalizeMetric.None,
        float normalizeTarget = 0)
    {
        this.normalizeMetric = normalizeMetric;
        var families = new List<ResolvedFamily>();
        var own = EngineObject.Exists(fontStack) ? fontStack.BuildResolvedFamilies().ToList() : [];
        if (EngineObject.Exists(primary))
        {
            // The text's own font goes first, with the other faces of its family where the stack knows them.
            var place = own.FindIndex(family => family.primary == primary);
            families.Add(place < 0 ? new(FontFaceLookup.Build(primary), null, null) : Resolve(own[place]));
            if (place >= 0) own.RemoveAt(place);
        }
        families.AddRange(own.Select(Resolve));
        if (SystemFont.Default is { } systemDefault && !families.Any(family => family.Primary.ExistingRuntime == systemDefault))
            families.Add(new(FontFaceLookup.Build(systemDefault), null, null));
        chainKey = ComputeChainKey(families);

        var primaryIndex = families.FindIndex(family => family.Primary.Runtime is not null);
        if (primaryIndex < 0)
        {
            // Every text of the program would say the same.
            if (Interlocked.Exchange(ref hasToldOfNoFont, true)) return;
            Cat.MeowException(new ArgumentException(
                "GlyphoraFontProvider: no font assigned and no OS default font available (e.g. WebGL). Assign a font or font stack.", nameof(primary)));
            return;
        }
        resolvedFamilies = [.. families];
        FontSize = fontSize;
        primaryFont = families[primaryIndex].Primary.Runtime!;
        primaryFontId = GetFontId(primaryFont);
        RegisterFamilyFont(primaryFont, primaryIndex);
        if (normalizeMetric != FontNormalizeMetric.None) SetNormalization(normalizeMetric, normalizeTarget);
        hasColorFamily = families.Any(family => family.Primary.isColor);
        hasSystemFamily = families.Any(family => family.Primary.isSystemFont);

        static ResolvedFamily Resolve(FontFamily family) => new(family.lookup, family.name, family.preferredLanguage);
    }

    /// <summary>The size at which texts are shaped.</summary>
    public float FontSize { get; set; } = 36;
    public void SetFontSize(float size) => FontSize = size;

    /// <summary>Null when nothing can be drawn.</summary>
    public GlyphoraFont.Core? PrimaryFont => primaryFont;
    public int PrimaryFontId => primaryFontId;

    /// <summary>Whether some family can answer a request for a style with more than one fixed face.</summary>
    public bool HasFaces => resolvedFamilies.Any(family => family.lookup.ResolveHasFaces());

    static int AllocateContextId()
    {
        var id = Interlocked.Increment(ref nextContextId);
        return id > 0 ? id : throw new InvalidOperationException("Glyphora font-provider identity space exhausted.");
    }

    /// <summary>Providers over the same fonts share what they found out.</summary>
    static ulong ComputeChainKey(List<ResolvedFamily> families)
    {
        var key = (ulong)families.Count;
        foreach (var family in families)
        {
            var faces = family.lookup.fonts ?? [];
            key = XxHash64.Combine(key, family.lookup.hasPrimary ? 1u : 0);
            key = XxHash64.Combine(key, (ulong)faces.Length);
            foreach (var face in faces) key = XxHash64.Combine(key, (ulong)face.Identity);
            key = XxHash64.Hash(family.preferredLanguage.AsSpan(), key);
        }
        return key;
    }

    /// <summary>Part of the key of everything that was shaped with this provider.</summary>
    public ulong ShapeStateKey => XxHash64.Combine(
        XxHash64.Combine((uint)contextId, (ulong)normalizeMetric),
        (ulong)BitConverter.SingleToUInt32Bits(normalizeTargetRatio) << 1 | (normalizeTargetExplicit ? 1u : 0));

    public static int GetFontId(GlyphoraFont.Core? font) => font switch { null => 0, EmojiFont => EmojiFont.FontId, _ => font.FontDataHash };
    public static int GetFontId(GlyphoraFont? font) => GetFontId((GlyphoraFont.Core?)font);

    public GlyphoraFont.Core? GetFont(int fontId) =>
        fontId == primaryFontId ? primaryFont : fontId == EmojiFont.FontId ? EmojiFont.Instance : fonts.GetValueOrDefault(fontId);

    public bool TryGetFont(int fontId, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out GlyphoraFont.Core? font) =>
        (font = GetFont(fontId)) is not null;

    public byte[]? GetFontData(int fontId) => GetFont(fontId)?.CopyFontData();

    /// <summary>65535 for a font that belongs to no family.</summary>
    public ushort GetFamilyIndex(int fontId) => fontIdToFamilyIndex.GetValueOrDefault(fontId, NoFamily);
    public bool TryGetFamilyIndex(int fontId, out ushort index) => fontIdToFamilyIndex.TryGetValue(fontId, out index);

    /// <summary>Makes a font known under an id. An operating system's font is kept alive for it.</summary>
    public void RegisterFont(int fontId, GlyphoraFont.Core? font)
    {
        if (font is null || fontId is 0 or EmojiFont.FontId || IsRegistered(fontId, font)) return;
        lock (registerLock)
        {
            ObjectDisposedException.ThrowIf(disposed, this);
            if (IsRegistered(fontId, font)) return;
            fonts[fontId] = font;
            if (font.SystemFontSource is { } source && leasedSystemFonts.Add(source)) SystemFont.Acquire(source);
        }
    }

    bool IsRegistered(int fontId, GlyphoraFont.Core font)
    {
        if (!fonts.TryGetValue(fontId, out var known)) return false;
        return known == font ? true : throw new InvalidOperationException($"fontId {fontId} already belongs to '{known.Name}'.");
    }

    void RegisterFamilyFont(GlyphoraFont.Core font, int familyIndex)
    {
        var id = GetFontId(font);
        RegisterFont(id, font);
        RegisterResolvedFamily(id, familyIndex);
    }

    void RegisterResolvedFamily(int fontId, int familyIndex) => fontIdToFamilyIndex.TryAdd(fontId, (ushort)familyIndex);

    /// <summary>0 when no family has the name.</summary>
    public int TryGetFontIdByFamilyName(string? name)
    {
        if (string.IsNullOrEmpty(name)) return 0;
        var index = Array.FindIndex(resolvedFamilies, family => family.name == name);
        if (index < 0 || resolvedFamilies[index].Primary.Runtime is not { } font) return 0;
        var id = GetFontId(font);
        if (!fonts.ContainsKey(id)) RegisterFamilyFont(font, index);
        return id;
    }

    public void Dispose()
    {
        GlyphoraFont.Core[] systemFonts;
        int[] variations;
        lock (registerLock)
        {
            if (disposed) return;
            disposed = true;
            systemFonts = [.. leasedSystemFonts];
            variations = [.. activeVariationIds];
            leasedSystemFonts.Clear();
            activeVariationIds.Clear();
            usedVariationIds.Clear();
            fonts.Clear();
            fontIdToFamilyIndex.Clear();
            resolvedFamilies = [];
            primaryFont = null;
            lastInstance = null;
        }
        foreach (var id in variations) ReleaseVariation(id);
        TrimVariationRegistrations(aggressive: false);
        SystemFont.Release(systemFonts);
    }
}
