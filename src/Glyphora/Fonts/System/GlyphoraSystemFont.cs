/*
 * Looks for a font on the computer the first time its data or runtime is needed, and builds a
 * runtime Core from what it finds. CreateRuntimeSlot and the data getters go through
 * EnsureResolved, which picks the platform, lets TryAcquireSource try one candidate after another,
 * and keeps the result in the runtime and resolved fields. ReleaseResolvedSource empties them when
 * a config changes, on Invalidate, and when the asset is disabled or destroyed, so that the next
 * need searches again. The outline source is disposed on release, while the font source is only
 * let go of.
 */
namespace Halvane;

/// <summary>
/// One of the computer's fonts, named for each platform and looked for when it is first needed. What is set for all platforms fills what a
/// platform leaves open.
/// </summary>
public sealed partial class GlyphoraSystemFont : GlyphoraFont
{
    [StateField(nameof(ApplyPlatformConfigurationChange))] PlatformConfig common = PlatformConfig.Unset;
    [StateField(nameof(ApplyPlatformConfigurationChange))] PlatformConfig windows = PlatformConfig.Unset;
    [StateField(nameof(ApplyPlatformConfigurationChange))] PlatformConfig macos = PlatformConfig.Unset;
    [StateField(nameof(ApplyPlatformConfigurationChange))] PlatformConfig linux = PlatformConfig.Unset;
    [StateField(nameof(ApplyPlatformConfigurationChange))] PlatformConfig ios = PlatformConfig.Unset;
    [StateField(nameof(ApplyPlatformConfigurationChange))] PlatformConfig android = PlatformConfig.Unset;

    FontSource? runtimeFontSource;
    int runtimeFontDataHash;
    AxisDefault[]? runtimeAxes;
    IGlyphOutlineSource? runtimeOutlineSource;
    float resolvedSdfDetailMultiplier = 1;
    int resolvedTileSizeOffset, resolvedDefaultWeight;
    /// <summary>
    /// The first says that a search was begun, whatever came of it, and the second that it brought
    /// nothing. Both are false before a search, so a false ResolveFailed alone does not mean that a
    /// font was found.
    /// </summary>
    bool resolved, resolveFailed;
    string? resolvedPath, resolvedFontName;
    FontPlatform resolvedPlatform;

    /// <summary>What was found, once the font was needed.</summary>
    public string? ResolvedPath => resolvedPath;
    public string? ResolvedFontName => resolvedFontName;
    public FontPlatform ResolvedPlatform => resolvedPlatform;
    public bool ResolveFailed => resolveFailed;

    internal static bool IsPlatformMember(StateMember member) =>
        member == Members.Common || member == Members.Windows || member == Members.Macos || member == Members.Linux || member == Members.Ios
        || member == Members.Android;

    /// <summary>
    /// Common and values outside the enum lead to the common config, as they do in SetConfig.
    /// </summary>
    public PlatformConfig GetConfig(FontPlatform platform) => platform switch
    {
        FontPlatform.Windows => windows,
        FontPlatform.MacOS => macos,
        FontPlatform.Linux => linux,
        FontPlatform.iOS => ios,
        FontPlatform.Android => android,
        _ => common,
    };

    public void SetConfig(FontPlatform platform, PlatformConfig value)
    {
        switch (platform)
        {
            case FontPlatform.Windows: SetWindowsState(value); break;
            case FontPlatform.MacOS: SetMacosState(value); break;
            case FontPlatform.Linux: SetLinuxState(value); break;
            case FontPlatform.iOS: SetIosState(value); break;
            case FontPlatform.Android: SetAndroidState(value); break;
            default: SetCommonState(value); break;
        }
    }

    void ApplyPlatformConfigurationChange(StateMember member)
    {
        // The old source goes first, so that nothing built after InvalidateRuntime can rest on it.
        // Listeners are told last, so that one who asks for the font at once starts a new search.
        ReleaseResolvedSource();
        InvalidateRuntime();
        PublishStateChange(member);
    }

    /// <summary>Looks for the font anew.</summary>
    public void Invalidate()
    {
        ReleaseResolvedSource();
        InvalidateRuntime();
        NotifyConfigurationChanged();
    }

    internal override bool UsesEmbeddedSource => false;

    public override byte[]? CopyFontData()
    {
        EnsureResolved();
        return runtimeFontSource?.CopyBytes();
    }

    public override bool HasFontData
    {
        get
        {
            // Asking is enough to start the search. A source of length zero counts as no data, as
            // it does in CreateSystemRuntime.
            EnsureResolved();
            return runtimeFontSource is { Length: > 0 };
        }
    }

    public override int RawFontDataHash
    {
        get
        {
            EnsureResolved();
            return runtimeFontDataHash;
        }
    }

    internal override FontSource? CaptureFontSource() => Runtime?.Source;

    // Made at once: finding the font writes what it says of itself into this asset.
    internal override FontRuntimeSlot CreateRuntimeSlot() => new(CreateSystemRuntime());

    protected override void OnDisabled()
    {
        base.OnDisabled();
        ReleaseResolvedSource();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        ReleaseResolvedSource();
    }

    Core? CreateSystemRuntime()
    {
        // The search has to come first, because it fills the runtime and resolved fields read
        // below and passes the font's metadata to SetResolvedMetadata.
        EnsureResolved();
        return runtimeFontSource is not { Length: > 0 }
            ? null
            : new Core(
                runtimeFontSource, FaceInfo, UnitsPerEm, FontScale, resolvedSdfDetailMultiplier, resolvedTileSizeOffset, ItalicStyle, SpacingOffset,
                FakeBoldWeight, null, Name, runtimeAxes, SpaceAdvance, runtimeOutlineSource, 0, SnapToPixelGrid)
            {
                isSystemFont = true, systemWeight = resolvedDefaultWeight, participatesInNormalizationField = ParticipatesInNormalization,
            };
    }

    void EnsureResolved()
    {
        if (resolved) return;
        // Both are set before the work starts, so that a failed search is not repeated at each
        // access. Only the last line of the method takes the failure back, which makes every
        // earlier way out count as one.
        resolved = resolveFailed = true;
        // The Desktop platform is taken as soon as its config differs from Unset in any field,
        // otherwise the one the program runs on.
        resolvedPlatform = GetConfig(SystemFontCatalog.Desktop) == PlatformConfig.Unset ? SystemFontCatalog.CurrentPlatform : SystemFontCatalog.Desktop;
        var platform = GetConfig(resolvedPlatform);
        // Has to be known before TryAcquireSource, which passes it on with each request. A weight
        // of 1200 becomes 1000 and 0 becomes 1, so a result of 0 can only mean that neither config
        // sets one.
        resolvedDefaultWeight = FirstSet(platform.defaultWeight, common.defaultWeight) is var weight and not UnsetInt ? Math.Clamp(weight, 1, 1000) : 0;
        if (!TryAcquireSource(resolvedPlatform, out var source, out runtimeAxes, out resolvedPath, out resolvedFontName)) return;

        runtimeFontSource = source.FontSource;
        runtimeFontDataHash = source.FontSource.ComputeLegacyHash();
        runtimeOutlineSource = source.GlyphOutlineSource;
        var face = source.FaceInfo;
        common.faceInfo.ApplyTo(ref face);
        platform.faceInfo.ApplyTo(ref face);
        // Falls back to the value in source.FaceInfo when an override leaves zero or less, since a
        // font's units per em have to be positive.
        SetResolvedMetadata(face, face.unitsPerEm > 0 ? face.unitsPerEm : source.FaceInfo.unitsPerEm);

        // The comparison with zero turns away NaN, zero and negative values alike: a platform's 0
        // beside a common 2 gives 2, and with neither set the result is 1.
        resolvedSdfDetailMultiplier =
            platform.sdfDetailMultiplier > 0 ? platform.sdfDetailMultiplier : common.sdfDetailMultiplier > 0 ? common.sdfDetailMultiplier : 1;
        // Here zero is a real choice: a platform's 0 hides a common 1. An offset of 5 ends as 2,
        // and one set nowhere as 0.
        var offset = FirstSet(platform.tileSizeOffsetOverride, common.tileSizeOffsetOverride);
        resolvedTileSizeOffset = offset == UnsetInt ? 0 : Math.Clamp(offset, -2, 2);
        resolveFailed = false;
    }

    static int FirstSet(int first, int second) => first != UnsetInt ? first : second;

    /// <summary>The named font, else the one that stands for the common name, else any that the platform has.</summary>
    bool TryAcquireSource(
        FontPlatform platform, out SystemFontMaterializedSource source, out AxisDefault[]? axes, out string? descriptor, out string? fontName)
    {
        var entries = SystemFontCatalog.EntriesFor(platform);
        var (name, commonName) = (GetConfig(platform).fontName, common.fontName);

        // Set ahead of each attempt, so that on success it names the candidate that was taken.
        fontName = name;
        if (!string.IsNullOrEmpty(name) && TryAcquireEntry(SystemFontCatalog.FindByName(entries, name).OrFamily(name), out source, out axes, out descriptor)) return true;
        fontName = commonName;
        if (!string.IsNullOrEmpty(commonName)
            && TryAcquireEntry(SystemFontCatalog.ResolveCommon(commonName, platform).OrFamily(commonName), out source, out axes, out descriptor)) return true;
        foreach (var entry in entries)
        {
            fontName = entry.DisplayName;
            if (TryAcquireEntry(entry, out source, out axes, out descriptor)) return true;
        }
        // With no family given, whatever the platform answers is accepted without the check in
        // TryAcquireEntry, so the name has to be read from the font itself.
        if (SystemFont.TryMaterializeFamily(null, resolvedDefaultWeight, out source, out axes, out descriptor))
        {
            fontName = source.FaceInfo.familyName;
            return true;
        }
        // Nothing was found, so the name that was wanted is reported and not the last entry tried.
        fontName = string.IsNullOrEmpty(name) ? commonName : name;
        return false;
    }

    bool TryAcquireEntry(
        in SystemFontCatalog.Entry entry, out SystemFontMaterializedSource source, out AxisDefault[]? axes, out string? descriptor)
    {
        // Opening a font is not enough: its own family name must satisfy the entry, so that a
        // different family handed back for the request is turned down and the search goes on.
        if (SystemFont.TryMaterializeFamily(SystemFontCatalog.FamilyOf(entry), resolvedDefaultWeight, out source, out axes, out descriptor)
            && SystemFontCatalog.Satisfies(entry, source.FaceInfo.familyName)) return true;
        // A rejected source may already carry an outline source, which nobody would dispose once
        // the out values are emptied.
        source.GlyphOutlineSource?.Dispose();
        (source, axes, descriptor) = (default, null, null);
        return false;
    }

    void ReleaseResolvedSource()
    {
        // May run repeatedly, since a released font has nothing left to dispose. The weight,
        // multiplier, offset and platform keep their last values until the next search.
        resolved = resolveFailed = false;
        (runtimeFontSource, runtimeFontDataHash, runtimeAxes, resolvedPath, resolvedFontName) = (null, 0, null, null, null);
        runtimeOutlineSource?.Dispose();
        runtimeOutlineSource = null;
    }
}
