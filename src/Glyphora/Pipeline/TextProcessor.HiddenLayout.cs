namespace Halvane;

// Text that is there and takes no room: the cut end of a text behind dots, for one. Who hides it can only do so once there are lines, so these
// are broken a second time without it.
partial class TextProcessor
{
    /// <summary>The hidden-cluster bits whose text the lines at hand leave out.</summary>
    byte layoutHiddenMask;
    byte pendingHiddenMask;
    bool collectingHiddenLayout;

    /// <summary>The width of each code point, 0 for hidden ones.</summary>
    PooledBuffer<float> effectiveWidths;

    /// <summary>Mandatory breaks inside hidden text, which break no line while the text is broken without it.</summary>
    PooledBuffer<int> suppressedLayoutBreaks;

    /// <summary>True while listeners of <see cref="LinesBroken"/> may hide text from the layout.</summary>
    public bool IsCollectingHiddenLayout => collectingHiddenLayout;

    /// <summary>Has the lines broken again without the text that carries these bits.</summary>
    public void RebreakHidden(byte mask)
    {
        if (collectingHiddenLayout) pendingHiddenMask |= mask;
    }

    public bool IsClusterHiddenFromLayout(int cluster) => HiddenClusterBits.IsHidden(buffers.hiddenClusters.Span, cluster, layoutHiddenMask);

    /// <summary>Ends no line inside text that carries these bits, until the next text.</summary>
    public void SuppressHiddenBreaks(byte mask) => SuppressHiddenBreaks(mask, record: false);

    /// <summary>The width that each code point has in the lines at hand.</summary>
    public ReadOnlySpan<float> CurrentLayoutWidths =>
        !hasValidFirstPassData ? default : layoutHiddenMask != 0 ? effectiveWidths.Span : buffers.cpWidths.Span;

    void ForgetHiddenLayout()
    {
        layoutHiddenMask = pendingHiddenMask = 0;
        collectingHiddenLayout = false;
        effectiveWidths.FakeClear();
        suppressedLayoutBreaks.FakeClear();
    }

    bool TryHideFromLayout(ReadOnlySpan<float> widths)
    {
        if (pendingHiddenMask == 0 || !BuildEffectiveWidths(widths, pendingHiddenMask)) return false;
        SuppressHiddenBreaks(pendingHiddenMask, record: true);
        layoutHiddenMask = pendingHiddenMask;
        return true;
    }

    /// <summary>False when nothing is hidden.</summary>
    bool BuildEffectiveWidths(ReadOnlySpan<float> source, byte mask)
    {
        var hidden = (ReadOnlySpan<byte>)buffers.hiddenClusters.Span;
        effectiveWidths.SetCount(buffers.codepoints.count);
        source[..buffers.codepoints.count].CopyTo(effectiveWidths.Span);
        var any = false;
        for (var i = 0; i < hidden.Length; i++)
        {
            if ((hidden[i] & mask) == 0) continue;
            effectiveWidths[i] = 0;
            any = true;
        }
        return any;
    }

    /// <summary>A line ending belongs to the text after it: before visible text it stays one.</summary>
    void SuppressHiddenBreaks(byte mask, bool record)
    {
        ForgetPlainPass();
        var breaks = buffers.breakOpportunities.Span;
        var isHidden = false;
        for (var i = buffers.codepoints.count - 1; i > 0; i--)
        {
            if (!UnicodeData.IsMandatoryBreakChar(buffers.codepoints[i])) isHidden = HiddenClusterBits.IsHidden(buffers.hiddenClusters.Span, i, mask);
            if (!isHidden || breaks[i] != LineBreakType.Mandatory) continue;
            breaks[i] = LineBreakType.Optional;
            if (record) suppressedLayoutBreaks.Add(i);
        }
    }

    void RestoreSuppressedBreaks()
    {
        foreach (var at in suppressedLayoutBreaks.Span) buffers.breakOpportunities[at] = LineBreakType.Mandatory;
    }
}
