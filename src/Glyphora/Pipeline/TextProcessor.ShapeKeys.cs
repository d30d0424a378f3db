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
        return XxHash64.Combine(hash, EmojiFont.Disabled ? 0 : 1u);
    }

    /// <summary>Directions and scripts come from the characters, so that the key of their analysis stands for all three.</summary>
    ulong ComputeShapeHash(ulong seed, in Paragraph paragraph, ReadOnlySpan<byte> hidden)
    {
        var (start, count) = (paragraph.cpStart, paragraph.cpCount);
        var hash = XxHash64.Combine(seed, paragraph.analysisHash);
        hash = XxHash64.Hash<int>(fontIdOverrides.data.AsSpan(start, count), hash);
        // The names keep the same numbers apart when they mean something else.
        if (passLangData is not null) hash = XxHash64.Hash<byte>(passLangData.AsSpan(start, count), XxHash64.Combine(hash, 'l'));
        if (passFontData is not null) hash = XxHash64.Hash<int>(passFontData.AsSpan(start, count), XxHash64.Combine(hash, 'f'));
        if (passFeatureIds is not null) hash = XxHash64.Hash<byte>(passFeatureIds.AsSpan(start, count), XxHash64.Combine(hash, 'o'));
        return CombineCollapsed(hash, hidden, start, paragraph.CpEnd);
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
