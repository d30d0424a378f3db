namespace Halvane;

/// <summary>Tells whether a user-perceived character is drawn by the emoji font.</summary>
public static class EmojiSequenceClassifier
{
    public static bool IsEmojiCluster(ReadOnlySpan<int> cluster)
    {
        if (cluster.IsEmpty) return false;
        var first = cluster[0];
        var second = cluster.Length > 1 ? cluster[1] : 0;
        if (second == UnicodeData.VariationSelector15) return false;
        if (UnicodeData.IsKeycapBase(first)) return IsKeycapSequence(cluster);
        if (first < UnicodeData.EmojiRangeThreshold) return second == UnicodeData.VariationSelector16;
        if (UnicodeData.IsRegionalIndicator(first)) return cluster.Length == 2 && UnicodeData.IsRegionalIndicator(second);
        if (first == UnicodeData.BlackFlagEmoji) return IsTagSequence(cluster) || ContainsZWJ(cluster); // of a region, or of pirates

        return UnicodeData.IsExtendedPictographic(first) || UnicodeData.IsEmojiPresentation(first)
            || second == UnicodeData.VariationSelector16 || ContainsZWJ(cluster);
    }

    /// <summary>A digit or sign in a key's frame; the first code point isn't looked at.</summary>
    public static bool IsKeycapSequence(ReadOnlySpan<int> cluster) =>
        cluster is [_, UnicodeData.CombiningEnclosingKeycap] or [_, UnicodeData.VariationSelector16, UnicodeData.CombiningEnclosingKeycap];

    /// <summary>A flag spelled out in tags, as of a part of a country; the first code point isn't looked at.</summary>
    public static bool IsTagSequence(ReadOnlySpan<int> cluster) =>
        cluster is [_, .. { Length: > 0 } tags, UnicodeData.CancelTag]
        && !tags.ContainsAnyExceptInRange(UnicodeData.TagSequenceStart, UnicodeData.TagSequenceEnd);

    public static bool ContainsZWJ(ReadOnlySpan<int> cluster) => cluster.LastIndexOf(UnicodeData.ZeroWidthJoiner) > 0;
}
