namespace Halvane;

/// <summary>
/// Asks the computer's fonts for characters that no font of a text has. Any thread may ask. Every answer, also that there is no such font, is
/// remembered by thread and for all of them, until the version moves on.
/// </summary>
static partial class SystemFont
{
    const int LockStripeCount = 256;

    internal enum ResolutionMode : byte
    {
        Standard,
        /// <summary>One font must draw the whole sequence.</summary>
        CoveringSequence,
        /// <summary>The answer may depend on where in the text the sequence stands.</summary>
        Contextual,
    }

    /// <summary>Guards what is remembered and which fonts are open. Taken after a stripe, <see cref="defaultLock"/> and
    /// <see cref="platformLifecycleLock"/>.</summary>
    static readonly ReaderWriterLockSlim rwLock = new();
    /// <summary>Held for reading while the platform is asked, for writing while everything is forgotten.</summary>
    static readonly ReaderWriterLockSlim platformLifecycleLock = new();
    static int globalVersion;

    static readonly Lock defaultLock = new();
    static volatile bool defaultFontResolved;
    static GlyphoraFont.Core? defaultFont;
    static volatile bool disabled;

    /// <summary>Other fonts may be found than before.</summary>
    public static event Action? Changed;
    public static event Action? DisableChanged;

    static int Version => Volatile.Read(ref globalVersion);

    /// <summary>Whether the platform looks at the text around a sequence to draw it in the same font.</summary>
    public static bool SupportsCoherentSequenceResolution => false;

    static Lock[] CreateStripes() => [.. Enumerable.Range(0, LockStripeCount).Select(_ => new Lock())];

    static Lock StripeOf(Lock[] stripes, int hash) => stripes[hash & LockStripeCount - 1];

    /// <summary>The font that stands in for every text's own. Null while disabled.</summary>
    public static GlyphoraFont.Core? Default
    {
        get
        {
            if (disabled) return null;
            if (GlyphoraSettings.SystemFont?.Runtime is { } chosen) return chosen;
            if (defaultFontResolved) return defaultFont;
            lock (defaultLock)
            {
                if (defaultFontResolved) return defaultFont;
                // None is only an answer if the fonts were the same all the while.
                var version = Version;
                defaultFont = ResolveDefault();
                defaultFontResolved = defaultFont is not null || version == Version;
                return defaultFont;
            }
        }
    }

    static GlyphoraFont.Core? ResolveDefault()
    {
        var family = SystemFontCatalog.FamilyOf(SystemFontCatalog.ResolveCommon(SystemFontCatalog.CommonSansSerif, SystemFontCatalog.CurrentPlatform));
        // Every text asks for this font, and few for another: the computer's are not looked through until one does.
        if (AndroidFontsXmlResolver.FontsXmlPath is null && SystemFontConfiguration.FindShippedSansSerif(textLength: 1) is { } shipped)
            return ResolveSource(shipped, "A", family ?? "", requireFamily: false, Version);
        return TryResolveSequence(['A'], "", 0, false, null, family) ?? TryResolve('A', null);
    }

    public static bool Disabled
    {
        get => disabled;
        set
        {
            if (value == disabled) return;
            disabled = value;
            using (rwLock.Writing()) globalVersion++;
            ForgetAnswers();
            Changed?.Invoke();
            DisableChanged?.Invoke();
        }
    }

    static void ForgetAnswers()
    {
        ClearThreadCaches();
        SharedFontCache.InvalidateAll();
    }

    public static bool IsUnicodeScalar(int codePoint) => System.Text.Rune.IsValid(codePoint);

    public static GlyphoraFont.Core? TryResolve(int codePoint, GlyphoraFont.Core? stylePrimary) =>
        IsUnicodeScalar(codePoint) ? TryResolveSequence([codePoint], "", 0, false, stylePrimary, null) : null;

    public static GlyphoraFont.Core? TryResolveStyled(int codePoint, int weight, bool italic, GlyphoraFont.Core? stylePrimary) =>
        weight > 0 && IsUnicodeScalar(codePoint) ? TryResolveSequence([codePoint], "", weight, italic, stylePrimary, null) : null;

    /// <summary>Only a font of that family.</summary>
    public static GlyphoraFont.Core? TryResolveStyledFamily(string? family, int codePoint, int weight, bool italic, GlyphoraFont.Core? stylePrimary) =>
        weight > 0 && !string.IsNullOrEmpty(family) && IsUnicodeScalar(codePoint)
            ? Resolve([codePoint], "", family, weight, italic, true, stylePrimary, ResolutionMode.Standard, -1, out _)
            : null;

    public static GlyphoraFont.Core? TryResolveSequence(
        ReadOnlySpan<int> sequence, string? language, int weight, bool italic, GlyphoraFont.Core? stylePrimary, string? baseFamily) =>
        TryResolveSequence(sequence, language, weight, italic, stylePrimary, baseFamily, -1, ResolutionMode.Standard, out _);

    /// <summary>Deferred means that the thread's batch will find out: ask again after <see cref="ResolutionBatch.ResolvePending"/>.</summary>
    public static GlyphoraFont.Core? TryResolveSequence(
        ReadOnlySpan<int> sequence, string? language, int weight, bool italic, GlyphoraFont.Core? stylePrimary, string? baseFamily,
        int sequenceStart, ResolutionMode mode, out bool deferred)
    {
        deferred = false;
        return sequence.IsEmpty
            ? null
            : Resolve(sequence, language, baseFamily, weight, italic, false, stylePrimary, mode, sequenceStart, out deferred);
    }

    /// <summary>The font as it looks when it stands in for another one.</summary>
    static GlyphoraFont.Core? Style(GlyphoraFont.Core? stylePrimary, GlyphoraFont.Core? resolved) =>
        stylePrimary is null || resolved is null ? resolved : stylePrimary.GetStyledFallback(resolved);
}
