namespace Halvane;

/// <summary>
/// Text that is there and takes no room: the cut end of a text behind dots, for one. Who hides it can only do so once there are lines, so these
/// are broken a second time without it.
/// </summary>
sealed class HiddenLayout(GlyphoraBuffers buffers)
{
    byte requestedMask;

    /// <summary>The width of each code point, 0 for hidden ones.</summary>
    PooledBuffer<float> widths;

    /// <summary>Mandatory breaks inside hidden text, which break no line while the text is broken without it.</summary>
    PooledBuffer<int> suppressedBreaks;

    /// <summary>The hidden-cluster bits whose text the lines at hand leave out.</summary>
    public byte Mask { get; private set; }

    /// <summary>The lines were broken with all text: now listeners may hide some.</summary>
    public bool IsCollecting { get; private set; }

    /// <summary>The width that each code point has in the lines at hand.</summary>
    public ReadOnlySpan<float> Widths => Mask != 0 ? widths.Span : buffers.cpWidths.Span;

    public bool Hides(int cluster) => HiddenClusterBits.IsHidden(buffers.hiddenClusters.Span, cluster, Mask);

    /// <summary>Ignored unless <see cref="IsCollecting"/>.</summary>
    public void Request(byte mask)
    {
        if (IsCollecting) requestedMask |= mask;
    }

    public void BeginCollecting() => IsCollecting = true;

    /// <summary>Takes out what was asked for. False when nothing is hidden: then the lines can stay.</summary>
    public bool TryHide(ReadOnlySpan<float> shownWidths)
    {
        IsCollecting = false;
        if (requestedMask == 0 || !TryTakeWidths(shownWidths)) return false;
        SuppressBreaks(requestedMask, record: true);
        Mask = requestedMask;
        return true;
    }

    /// <summary>Lets mandatory breaks inside hidden text be mandatory again: the lines are broken.</summary>
    public void EndBreaking()
    {
        IsCollecting = false;
        requestedMask = 0;
        foreach (var at in suppressedBreaks.Span) buffers.breakOpportunities[at] = LineBreakType.Mandatory;
    }

    public void Reset()
    {
        Mask = requestedMask = 0;
        IsCollecting = false;
        widths.FakeClear();
        suppressedBreaks.FakeClear();
    }

    public void Return()
    {
        widths.Return();
        suppressedBreaks.Return();
    }

    bool TryTakeWidths(ReadOnlySpan<float> source)
    {
        var hidden = (ReadOnlySpan<byte>)buffers.hiddenClusters.Span;
        widths.SetCount(buffers.codepoints.count);
        source[..buffers.codepoints.count].CopyTo(widths.Span);
        var any = false;
        for (var i = 0; i < hidden.Length; i++)
        {
            if ((hidden[i] & requestedMask) == 0) continue;
            widths[i] = 0;
            any = true;
        }
        return any;
    }

    /// <summary>Ends no line inside hidden text. A line ending belongs to the text after it: before visible text it stays one.</summary>
    /// <param name="mask">The bits of the hidden text.</param>
    /// <param name="record">Until <see cref="EndBreaking"/>, and not until the next text.</param>
    public void SuppressBreaks(byte mask, bool record)
    {
        var breaks = buffers.breakOpportunities.Span;
        var isHidden = false;
        for (var i = buffers.codepoints.count - 1; i > 0; i--)
        {
            if (!UnicodeData.IsMandatoryBreakChar(buffers.codepoints[i])) isHidden = HiddenClusterBits.IsHidden(buffers.hiddenClusters.Span, i, mask);
            if (!isHidden || breaks[i] != LineBreakType.Mandatory) continue;
            breaks[i] = LineBreakType.Optional;
            if (record) suppressedBreaks.Add(i);
        }
    }
}
