namespace Halvane;

/// <summary>
/// A box in a text that its owner lays out. Widths and places across are in the size at which the text was shaped, heights and places down in
/// the size at which it is laid out.
/// </summary>
struct LayoutBlock
{
    public ILayoutBlockOwner owner;
    public int cpStart, cpEnd;

    /// <summary>Its frames, one behind the other.</summary>
    public int frameStart, frameCount;

    /// <summary>The frame that it stands in; -1 in the text's own flow.</summary>
    public int parentFrame;
    public int depth;

    // The owner measures and arranges.
    public float minWidth, maxWidth;
    public HorizontalAlignment? alignment;
    public bool rtl;
    public float width;
    public float height;
    public float baseline;

    /// <summary>Its top in the content of its parent frame.</summary>
    public float flowY;

    /// <summary>Where it stands in the text's box.</summary>
    public float left, top;
}
