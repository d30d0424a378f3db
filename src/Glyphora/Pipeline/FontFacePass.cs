namespace Halvane;

/// <summary>Finds the fonts of a text in one walk, from one cluster of characters to the next.</summary>
ref struct FontFacePass(CharacterFonts result, GlyphoraBuffers buffers, ushort[]? bold, byte[]? italic)
{
    const int KnownSlots = 256;

    /// <summary>
    /// Characters that a font is known to draw, each with the font's number. Texts without styles, one after the other on a thread, mostly
    /// want the same font of the same families: then what was found for one holds for the next.
    /// </summary>
    [ThreadStatic] static ulong[]? knownCharacters;
    [ThreadStatic] static uint latestNumber, plainNumber;
    [ThreadStatic] static (ulong Families, int Version, int FontId, Place Place) latestPlain;

    /// <summary>What a font is chosen by, besides the characters.</summary>
    record struct Place(byte Level, byte Language, int FontId, ushort Bold, byte Italic, byte Variation);

    readonly GlyphoraFontProvider provider = result.Provider;
    readonly byte[]? languages = buffers.AttributeArray<byte>(AttributeKeys.Language);
    readonly int[]? fonts = buffers.AttributeArray<int>(AttributeKeys.Font);
    readonly byte[]? variations = buffers.AttributeArray<byte>(AttributeKeys.Variation);
    bool isPlain;

    Place place;
    FontFaceRequest request = RequestFor(0, 0, default, false);

    // The characters from here to where the walk stands are all drawn by one font; -1 when there are none.
    int runStart = -1;
    ResolvedFontInstance run;

    /// <summary>Another one for each font, and whenever something else is asked of it.</summary>
    uint fontNumber = ++latestNumber;
    bool previousDeferred, anyDeferred;

    /// <summary>True when fonts are still to be asked for: then the walk must be repeated.</summary>
    public bool Run(int from, int to)
    {
        var codepoints = (ReadOnlySpan<int>)buffers.codepoints.Span[..to];
        var graphemeBreaks = (ReadOnlySpan<bool>)buffers.graphemeBreaks.Span;
        var hidden = (ReadOnlySpan<byte>)buffers.hiddenClusters.Span;
        var levels = (ReadOnlySpan<byte>)buffers.bidiLevels.Span;
        isPlain = bold is null && italic is null && languages is null && fonts is null && variations is null && hidden.IsEmpty;
        var known = (knownCharacters ??= new ulong[KnownSlots]).AsSpan();

        for (int i = from, end; i < codepoints.Length; i = end)
        {
            end = i + 1;
            // Most of a text takes no more than this look.
            if (isPlain && graphemeBreaks[end] && levels[i] == place.Level
                && known[codepoints[i] & (KnownSlots - 1)] == ((ulong)fontNumber << 32 | (uint)codepoints[i]))
            {
                if (runStart >= 0) continue;
                if (!IsShared(codepoints[i..end]))
                {
                    runStart = i;
                    previousDeferred = false;
                    continue;
                }
            }
            end = RunItemizer.NextClusterStart(graphemeBreaks, i + 1, codepoints.Length);
            // No font has tabs.
            var cluster = codepoints[i] == UnicodeData.Tab ? [UnicodeData.Space] : codepoints[i..end];
            if (RunItemizer.IsExcluded(codepoints, hidden, i) || RunItemizer.IsEmoji(cluster))
            {
                EndRun(i);
                previousDeferred = false;
                continue;
            }

            var previousPlace = place;
            if (MoveTo(i)) fontNumber = ++latestNumber;
            ref var slot = ref known[cluster[0] & (KnownSlots - 1)];
            if (runStart >= 0 && cluster.Length == 1 && slot == ((ulong)fontNumber << 32 | (uint)cluster[0])) continue;

            var fontId = place.FontId;
            if (fontId == 0 && RunItemizer.IsSpace(cluster[0])
                && (place.Level, place.Language, place.FontId) == (previousPlace.Level, previousPlace.Language, previousPlace.FontId))
            {
                // A space goes with the word before it, unless markup gave that its font. A picture or a "✔" is no word.
                if (previousDeferred) continue;
                if (runStart >= 0 && !RunItemizer.IsBehindSymbol(codepoints, graphemeBreaks, i)) fontId = run.fontId;
            }
            if (!Resolve(cluster, fontId, i, out var instance))
            {
                EndRun(i);
                continue;
            }
            if (cluster.Length > 1 && TryPartition(cluster, i, fontId, instance)) continue;
            if (runStart >= 0 && instance.fontId != run.fontId && place == previousPlace) JoinNeighbours(codepoints[runStart..i], cluster, ref instance);
            Continue(instance, i);
            // The font that is known for a space behind words isn't that of the one behind a symbol.
            if (fontId == 0 && instance.fontId != provider.PrimaryFontId && RunItemizer.IsSymbol(cluster[0])) fontNumber = ++latestNumber;
            else if (cluster.Length == 1) slot = (ulong)fontNumber << 32 | (uint)cluster[0];
        }
        EndRun(codepoints.Length);
        return anyDeferred;
    }

    /// <summary>Reads what is asked of the font here; true when it is something else than before.</summary>
    bool MoveTo(int i)
    {
        var next = new Place(
            buffers.bidiLevels[i], result.LanguageAt(languages, i), fonts?[i] ?? 0, bold?[i] ?? 0, italic?[i] ?? 0, variations?[i] ?? 0);
        if (next == place) return false;
        if ((next.Bold, next.Italic, next.Variation) != (place.Bold, place.Italic, place.Variation))
        {
            var hasVariation = next.Variation > 0 && next.Variation <= buffers.variationConfigs.count;
            request = RequestFor(next.Bold, next.Italic, hasVariation ? buffers.variationConfigs[next.Variation - 1] : default, hasVariation);
        }
        place = next;
        return true;
    }

    bool Resolve(ReadOnlySpan<int> cluster, int fontId, int at, out ResolvedFontInstance instance)
    {
        var found = provider.ResolveSequence(
            cluster, place.Language, fontId, request, at, contextual: false, out instance, out previousDeferred);
        anyDeferred |= previousDeferred;
        return found;
    }

    void Continue(in ResolvedFontInstance instance, int at)
    {
        var isSame = instance.fontId == run.fontId && instance.realization == run.realization && instance.effectiveWeight == run.effectiveWeight;
        if (isSame && runStart >= 0) return;
        EndRun(at);
        if (!isSame) fontNumber = NumberOf(instance.fontId);
        (runStart, run) = (at, instance);
    }

    /// <summary>
    /// Where the computer's fonts help out, many have the marks that scripts share: those go with the letters before them or, at the start, after them.
    /// </summary>
    void JoinNeighbours(ReadOnlySpan<int> before, ReadOnlySpan<int> cluster, ref ResolvedFontInstance instance)
    {
        if (!provider.IsHelper(instance.font)) return;
        if (IsShared(cluster) && GlyphoraFontProvider.CoversSequence(run.font, cluster)) instance = run;
        else if (IsShared(before) && provider.IsHelper(run.font) && GlyphoraFontProvider.CoversSequence(instance.font, before))
        {
            run = instance;
            fontNumber = NumberOf(instance.fontId);
        }
    }

    static bool IsShared(ReadOnlySpan<int> characters)
    {
        foreach (var character in characters)
            if (UnicodeData.GetScript(character) is not (UnicodeScript.Common or UnicodeScript.Inherited)) return false;
        return true;
    }

    readonly uint NumberOf(int fontId)
    {
        if (!isPlain) return ++latestNumber;
        var plain = (provider.chainKey, SharedFontCache.Version, fontId, place);
        if (latestPlain == plain) return plainNumber;
        latestPlain = plain;
        return plainNumber = ++latestNumber;
    }

    void EndRun(int end)
    {
        if (runStart >= 0) result.Assign(runStart, end, run);
        runStart = -1;
    }

    /// <summary>Gives characters of a cluster that the cluster's font lacks a font of their own. False when it lacks none.</summary>
    bool TryPartition(ReadOnlySpan<int> cluster, int start, int fontId, in ResolvedFontInstance clusterInstance)
    {
        var lacksAny = false;
        foreach (var codepoint in cluster) lacksAny |= GlyphoraFontProvider.NeedsOwnFace(clusterInstance, codepoint);
        if (!lacksAny || GlyphoraFontProvider.CoversSequence(clusterInstance.font, cluster)) return false;

        ResolvedFontInstance current = clusterInstance, first = default;
        var deferred = false;
        for (var k = 0; k < cluster.Length; k++)
        {
            if (!UnicodeData.IsDefaultIgnorable(cluster[k]))
            {
                if (Resolve(cluster.Slice(k, 1), fontId, start + k, out var own)) current = own;
                deferred |= previousDeferred;
            }
            if (k == 0) first = current;
            Continue(current, start + k);
        }
        // A space after it goes with the letter, not with its accent.
        Continue(first, start + cluster.Length);
        previousDeferred = deferred;
        return true;
    }

    static FontFaceRequest RequestFor(ushort bold, byte italic, in VariationConfig variation, bool hasVariation)
    {
        var mode = bold & FontStyleEncoding.BoldModeMask;
        return new(
            bold == 0 ? 400 : FontStyleEncoding.DecodeCssWeight(bold),
            requestsWeight: bold != 0,
            requestsSlant: italic != 0,
            allowsRealWeight: bold != 0 && mode != FontStyleEncoding.BoldModeFake,
            allowsRealSlant: italic is FontStyleEncoding.ItalicAuto or FontStyleEncoding.ItalicRealOnly,
            allowsSyntheticWeight: bold != 0 && mode != FontStyleEncoding.BoldModeRealOnly,
            allowsSyntheticSlant: italic is not (0 or FontStyleEncoding.ItalicRealOnly),
            variation, hasVariation);
    }
}
