/*
 * Finds the font instance for one character or a group that belongs together. ResolveSequence
 * tries the shared cache, for a group through its first visible character, and then
 * ResolveSequenceUncached. That asks the family of an explicit font, the families preferred for
 * the language, the remaining ones and finally the primary font. Asset families are searched with
 * FindBestCoveringFace, system families through SystemFont, which may defer its answer. Each font
 * found goes through BuildInstance, and its id is tied to the family it came from.
 */
namespace Halvane;

// From characters to a font: the families in order, each asked for its best face.
partial class GlyphoraFontProvider
{
    public bool SupportsCoherentSequenceResolution => hasSystemFamily && SystemFont.SupportsCoherentSequenceResolution;

    /// <summary>Whether a font has a glyph for every character that is not invisible, or one for a letter with its accents.</summary>
    public static bool CoversSequence(GlyphoraFont.Core? font, ReadOnlySpan<int> sequence)
    {
        // An empty sequence counts as not covered, so no font is accepted for nothing.
        if (font is null || sequence.IsEmpty) return false;
        foreach (var codePoint in sequence)
            if (!Covers(font, codePoint)) return Covers(font, sequence[0]) && Shaper.ComposesAccents(font, sequence);
        return true;
    }

    /// <summary>
    /// Invisible characters need no glyph, and glyph index 0 means that the font has none.
    /// </summary>
    static bool Covers(GlyphoraFont.Core font, int codePoint) =>
        UnicodeData.Provider.IsDefaultIgnorable(codePoint) || Shaper.GetGlyphIndex(font, codePoint) != 0;

    /// <summary>Whether a character must be drawn by another font than the rest of its text.</summary>
    public static bool NeedsOwnFace(in ResolvedFontInstance instance, int codePoint) => instance.font is null || !Covers(instance.font, codePoint);

    /// <summary>Whether a font is none of the text's own, but one of the computer's that was found for a character they lack.</summary>
    public bool IsHelper(GlyphoraFont.Core? font) =>
        font is { isSystemFont: true } && !Array.Exists(resolvedFamilies, family => family.Primary.ExistingRuntime == font);

    /// <summary>
    /// Always gives an id for a valid character: if nothing resolves, that of the primary font.
    /// Characters shown as emoji by default take the colour path and ignore the language.
    /// </summary>
    public int FindFontForCodepoint(int codepoint, byte language = LanguageRegistry.Unset)
    {
        // The unsigned cast turns negative values into large ones, so one comparison catches both
        // ends.
        if ((uint)codepoint > 0x10FFFF || codepoint is >= 0xD800 and <= 0xDFFF)
            throw new ArgumentOutOfRangeException(nameof(codepoint), codepoint, "The value must be a Unicode scalar value.");
        if (UnicodeData.Provider.IsEmojiPresentation(codepoint)) return ResolveColorClusterFontId([codepoint]);
        return ResolveSequence([codepoint], language, 0, default, out var instance) ? instance.fontId : primaryFontId;
    }

    /// <summary>The font of an emoji: a colour font of the text's own, else the emoji font.</summary>
    public int ResolveColorClusterFontId(ReadOnlySpan<int> cluster)
    {
        if (cluster.IsEmpty) return 0;
        GlyphoraFont.Core? font = null;
        // Just the first character of the cluster is checked against the text's own colour fonts;
        // the emoji font gets the whole cluster.
        if (hasColorFamily)
            foreach (var family in resolvedFamilies)
                if (family.Primary is { isColor: true, Runtime: { IsColor: true } own } && Covers(own, cluster[0]))
                {
                    font = own;
                    break;
                }
        font ??= EmojiFont.ResolveCluster(cluster);
        var id = GetFontId(font);
        RegisterFont(id, font);
        return id;
    }

    /// <summary>
    /// For callers that can't wait for a batch: it passes -1 as the start and drops the deferred
    /// flag.
    /// </summary>
    public bool ResolveSequence(
        ReadOnlySpan<int> sequence, byte language, int explicitFontId, in FontFaceRequest request, out ResolvedFontInstance instance) =>
        ResolveSequence(sequence, language, explicitFontId, request, -1, contextual: false, out instance, out _);

    /// <summary>
    /// The font instance for characters that belong together. Deferred means that the operating system was asked together with others and
    /// answers after this batch. A contextual request wants a font for this place only, whatever was found elsewhere.
    /// </summary>
    public bool ResolveSequence(
        ReadOnlySpan<int> sequence, byte language, int explicitFontId, in FontFaceRequest request, int sequenceStart, bool contextual,
        out ResolvedFontInstance instance, out bool deferred)
    {
        (instance, deferred) = (default, false);
        // The primary font is the last resort of the search, so without it nothing is resolved.
        if (sequence.IsEmpty || primaryFont is null) return false;
        var mode = contextual ? SystemFont.ResolutionMode.Contextual : SystemFont.ResolutionMode.Standard;
        // The style key holds no axis values, so two different variations would share one cache
        // entry. Such requests go round the cache.
        if (request.hasVariation)
            return ResolveSequenceUncached(sequence, language, explicitFontId, request, sequenceStart, mode, out instance, out deferred);

        var styleKey = GetStyleCacheKey(request);
        // The cache is keyed by a single character, so the result for a group is not stored. A
        // contextual request skips the lead as well, since that reuses an answer found elsewhere.
        if (sequence.Length > 1)
            return !contextual && TryResolveThroughLead(sequence, language, explicitFontId, request, styleKey, out instance)
                || ResolveSequenceUncached(sequence, language, explicitFontId, request, sequenceStart, mode, out instance, out deferred);

        var codePoint = sequence[0];
        if (TryGetCachedInstance(codePoint, language, explicitFontId, request, styleKey, contextual, out instance)) return true;
        // A deferred answer also returns false here, so nothing provisional gets into the cache.
        if (!ResolveSequenceUncached(sequence, language, explicitFontId, request, sequenceStart, mode, out instance, out deferred)) return false;
        // A system font found for a contextual request fits just this place and must not become
        // the general answer. An asset font that has the character is stored; a fallback that
        // lacks it is not.
        if (!contextual || !instance.font!.isSystemFont && Covers(instance.font, codePoint))
            SharedFontCache.Set(codePoint, chainKey, language, styleKey, explicitFontId, instance.fontId);
        return true;
    }

    /// <summary>
    /// Packs the style into 16 bits, the weight in the low ten. A request for 700 with real weight
    /// allowed gives 700 + 1024 + 4096 = 5820. The clamp keeps an odd weight from spilling into the
    /// flags, and a new style option that affects the choice needs its own bit.
    /// </summary>
    static int GetStyleCacheKey(in FontFaceRequest request) =>
        Math.Clamp(request.weight, 0, 1023)
        | Bit(request.requestsWeight, 10) | Bit(request.requestsSlant, 11) | Bit(request.allowsRealWeight, 12) | Bit(request.allowsRealSlant, 13)
        | Bit(request.allowsSyntheticWeight, 14) | Bit(request.allowsSyntheticSlant, 15);

    static int Bit(bool value, int position) => (value ? 1 : 0) << position;

    bool TryGetCachedInstance(
        int codePoint, byte language, int explicitFontId, in FontFaceRequest request, int styleKey, bool contextual, out ResolvedFontInstance instance)
    {
        instance = default;
        // A cached id whose font can't be found any more counts as a miss.
        if (!SharedFontCache.TryGet(codePoint, chainKey, language, styleKey, explicitFontId, out var id) || !TryGetFont(id, out var font)) return false;
        // An ordinary request may have cached a system font, or the primary font without the
        // glyph; neither will do for a contextual one.
        if (contextual && (font.isSystemFont || !Covers(font, codePoint))) return false;
        if (!BuildInstance(font, request, out instance)) return false;
        // BuildInstance may give another id than the cached one, for example that of a variation.
        // Storing it keeps later hits in step.
        if (instance.fontId != id) SharedFontCache.Set(codePoint, chainKey, language, styleKey, explicitFontId, instance.fontId);
        return true;
    }

    /// <summary>A cluster is mostly drawn by the font of its first visible character, which is known already.</summary>
    bool TryResolveThroughLead(
        ReadOnlySpan<int> sequence, byte language, int explicitFontId, in FontFaceRequest request, int styleKey, out ResolvedFontInstance instance)
    {
        instance = default;
        // Stops at the first visible character. If that one isn't cached, came from a system font
        // or its font lacks part of the group, the caller does the full search.
        foreach (var codePoint in sequence)
            if (!UnicodeData.Provider.IsDefaultIgnorable(codePoint))
                return TryGetCachedInstance(codePoint, language, explicitFontId, request, styleKey, contextual: false, out instance)
                    && !instance.font!.isSystemFont && CoversSequence(instance.font, sequence);
        return false;
    }

    /// <summary>One font for a whole stretch of text; fails where none has it all.</summary>
    public bool TryResolveCoveringSequence(
        ReadOnlySpan<int> sequence, byte language, int explicitFontId, in FontFaceRequest request, int sequenceStart,
        out ResolvedFontInstance instance, out bool deferred)
    {
        (instance, deferred) = (default, false);
        // Works just with a system family and an operating system that can resolve a whole
        // stretch. It doesn't use the cache, since its answer holds for the stretch and not for
        // single characters.
        return !sequence.IsEmpty && primaryFont is not null && SupportsCoherentSequenceResolution && ResolveSequenceUncached(
            sequence, language, explicitFontId, request, sequenceStart, SystemFont.ResolutionMode.CoveringSequence, out instance, out deferred);
    }

    /// <summary>
    /// The full search. True with an instance means a font was chosen; false with deferred set
    /// means the answer is still to come, and the caller must not treat it as a failure.
    /// </summary>
    bool ResolveSequenceUncached(
        ReadOnlySpan<int> sequence, byte language, int explicitFontId, in FontFaceRequest request, int sequenceStart,
        SystemFont.ResolutionMode mode, out ResolvedFontInstance instance, out bool deferred)
    {
        (instance, deferred) = (default, false);
        var tag = LanguageRegistry.GetTag(language);

        if (explicitFontId != 0 && TryGetFont(explicitFontId, out var wanted))
        {
            // Searching the family and not just the explicit font lets a better face of it win,
            // such as a bold one for a bold request.
            if (TryGetFamilyIndex(explicitFontId, out var index) && index < resolvedFamilies.Length)
            {
                var found = wanted.isSystemFont
                    ? TryResolveSystemFamily(index, wanted, sequence, tag, request, sequenceStart, mode, out instance, out deferred)
                    : TryResolveAssetFamily(index, sequence, request, out instance);
                // A deferred answer ends the search here, or another family would take the
                // characters too early.
                if (found || deferred) return found;
            }
            // The explicit font can still serve by itself if its family gave nothing, provided it
            // has the sequence.
            if (CoversSequence(wanted, sequence)) return BuildInstance(wanted, request, out instance);
        }

        // First the families meant for the text's language, then the others.
        for (var pass = tag.Length == 0 ? 1 : 0; pass < 2; pass++)
            for (var i = 0; i < resolvedFamilies.Length; i++)
            {
                var isPreferred = tag.Length > 0 && Glyphora.LanguageMatches(resolvedFamilies[i].preferredLanguage, tag);
                // Pass 0 takes the preferred families and pass 1 the others, so each family is
                // asked once. Without a language tag none is preferred, and pass 0 is left out.
                if (isPreferred != (pass == 0)) continue;
                if (TryResolveFamily(i, sequence, tag, request, sequenceStart, mode, out instance, out deferred)) return true;
                // Later families must not step in while the operating system still owes an answer
                // for this one.
                if (deferred) return false;
            }

        // A whole stretch needs a font that has it all. In the other modes the primary font is
        // used even if it lacks the characters, so success doesn't prove that they are covered.
        if (mode == SystemFont.ResolutionMode.CoveringSequence && !CoversSequence(primaryFont, sequence)) return false;
        return BuildInstance(primaryFont, request, out instance);
    }

    bool TryResolveFamily(
        int index, ReadOnlySpan<int> sequence, string tag, in FontFaceRequest request, int sequenceStart, SystemFont.ResolutionMode mode,
        out ResolvedFontInstance instance, out bool deferred)
    {
        (instance, deferred) = (default, false);
        var primary = resolvedFamilies[index].Primary;
        if (!primary.IsValid) return false;
        if (!primary.isSystemFont) return TryResolveAssetFamily(index, sequence, request, out instance);
        // Reading Runtime may load the font; a family whose font can't be loaded is passed over.
        return primary.Runtime is { } font
            && TryResolveSystemFamily(index, font, sequence, tag, request, sequenceStart, mode, out instance, out deferred);
    }

    bool TryResolveAssetFamily(int index, ReadOnlySpan<int> sequence, in FontFaceRequest request, out ResolvedFontInstance instance)
    {
        instance = default;
        if (FindBestCoveringFace(resolvedFamilies[index], sequence, request) is not { } face || !BuildInstance(face, request, out instance)) return false;
        // Ties the id to its family, so that a later call with this id as the explicit font can
        // start from that family.
        RegisterResolvedFamily(instance.fontId, index);
        return true;
    }

    bool TryResolveSystemFamily(
        int index, GlyphoraFont.Core candidate, ReadOnlySpan<int> sequence, string tag, in FontFaceRequest request, int sequenceStart,
        SystemFont.ResolutionMode mode, out ResolvedFontInstance instance, out bool deferred)
    {
        (instance, deferred) = (default, false);
        DeriveSystemStyle(request, out var weight, out var italic);
        var familyWeight = resolvedFamilies[index].Primary.ExistingRuntime?.systemWeight ?? 0;
        // No requested weight means the family's own, so that the comparison below sees a plain
        // request as the family's own style.
        if (weight == 0) weight = familyWeight;
        var isOwnStyle = weight == familyWeight && !italic;

        // For a whole stretch the family's own font is tried first, which saves asking the
        // operating system. With another weight or italic asked, it has to be asked.
        if (mode == SystemFont.ResolutionMode.CoveringSequence && isOwnStyle && CoversSequence(candidate, sequence)
            && BuildInstance(candidate, request, out instance))
        {
            RegisterResolvedFamily(instance.fontId, index);
            return true;
        }

        var baseFamily = candidate.faceInfoField.familyName;
        var font = SystemFont.TryResolveSequence(sequence, tag, weight, italic, candidate, baseFamily, sequenceStart, mode, out deferred);
        // A second try in the family's own style. If 700 italic finds nothing in a family of
        // weight 400, 400 upright is asked for. It is skipped while the first answer is pending,
        // or if it would repeat the same question.
        if (font is null && !deferred && !isOwnStyle)
            font = SystemFont.TryResolveSequence(sequence, tag, familyWeight, false, candidate, baseFamily, sequenceStart, mode, out deferred);
        // BuildInstance gets the original request, so a font found in the plain style can still be
        // varied or marked for synthetic weight and slant.
        if (deferred || font is null || !BuildInstance(font, request, out instance)) return false;
        RegisterResolvedFamily(instance.fontId, index);
        return true;
    }

    /// <summary>What the operating system can be asked for; weight 0 asks for none.</summary>
    static void DeriveSystemStyle(in FontFaceRequest request, out int weight, out bool italic)
    {
        weight = request is { requestsWeight: true, allowsRealWeight: true } ? request.weight : 0;
        italic = request is { requestsSlant: true, allowsRealSlant: true };
        if (!request.hasVariation) return;

        ref readonly var variation = ref request.variation;
        // A directly requested weight goes before the variation's. Just a finite, absolute value
        // is taken, and its fraction is cut: 650.7 asks for 650.
        if (weight == 0 && variation.mask.HasFlag(AxisMask.Wght) && variation.wght is { mode: AxisValueMode.Absolute, value: var value } && float.IsFinite(value))
            weight = (int)Math.Clamp(value, 1, 1000);
        // Axis settings can ask for italic too: an italic value of 0.5 or more, or a slant in
        // either direction, such as -12.
        italic = italic || variation.mask.HasFlag(AxisMask.Ital) && variation.ital.value >= 0.5f
            || variation.mask.HasFlag(AxisMask.Slnt) && MathF.Abs(variation.slnt.value) > 0.01f;
    }
}
