namespace Halvane;

// A paragraph is shaped again only when something that shaping depends on has changed: all of it is in its key.
partial class TextProcessor
{
    /// <summary>What all paragraphs of a pass have in common.</summary>
    internal ulong ComputeShapeSeed()
    {
        var hash = fontProvider.ShapeStateKey;
        hash = XxHash64.Combine(hash, (uint)GlyphoraFont.RuntimeMetricsRevision);
        hash = XxHash64.Combine(hash, BitConverter.SingleToUInt32Bits(buffers.shapingFontSize));
        hash = XxHash64.Combine(hash, cachedSettingsLanguageIndex);
        return XxHash64.Combine(hash, EmojiFont.IsAvailable ? 1u : 0);
    }

    internal ulong ComputeShapeHash(
        ulong seed, int start, int count, byte[]? langData, int[]? fontData, int[]? overrides, ReadOnlySpan<byte> hidden, byte[]? featureIds)
    {
        var hash = XxHash64.Hash<int>(buffers.codepoints.data.AsSpan(start, count), seed);
        hash = XxHash64.Hash<byte>(buffers.bidiLevels.data.AsSpan(start, count), hash);
        hash = XxHash64.Hash<UnicodeScript>(buffers.scripts.data.AsSpan(start, count), hash);
        if (langData is not null) hash = XxHash64.Hash<byte>(langData.AsSpan(start, count), hash);
        if (fontData is not null) hash = XxHash64.Hash<int>(fontData.AsSpan(start, count), hash);
        if (overrides is not null) hash = XxHash64.Hash<int>(overrides.AsSpan(start, count), hash);
        hash = CombineCollapsed(hash, hidden, start, start + count);
        return featureIds is null ? hash : XxHash64.Hash<byte>(featureIds.AsSpan(start, count), hash);
    }

    internal static ulong CombineCollapsed(ulong hash, ReadOnlySpan<byte> hidden, int start, int end)
    {
        if (start >= end || hidden.IsEmpty) return hash;
        ulong collapsed = 0;
        var any = false;
        for (var i = start; i < end; i++)
        {
            if ((hidden[i] & HiddenClusterBits.Collapse) == 0) continue;
            collapsed = XxHash64.Combine(collapsed, (ulong)(i - start));
            any = true;
        }
        return any ? XxHash64.Combine(hash, collapsed) : hash;
    }

    /// <summary>Empty unless there is a flag for every character.</summary>
    ReadOnlySpan<byte> PassHiddenSpan() =>
        buffers.hiddenClusters.count >= buffers.codepoints.count ? buffers.hiddenClusters.Span : [];
}
