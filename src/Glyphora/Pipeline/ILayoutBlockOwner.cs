namespace Halvane;

/// <summary>
/// Something that stands in a text as a box with a layout of its own, such as a table. The pipeline breaks and stacks what is in its frames;
/// where the frames stand is the owner's business.
/// </summary>
interface ILayoutBlockOwner
{
    /// <summary>Says how narrow the block can be and how wide it would like to be, from what its frames hold.</summary>
    void MeasureBlock(GlyphoraBuffers buffers, int blockIndex, out float minWidth, out float maxWidth);

    /// <summary>Gives the block its width and each frame its width and place across. There may be room without end.</summary>
    void ArrangeBlock(GlyphoraBuffers buffers, int blockIndex, float availableWidth);

    /// <summary>Gives the block its height and baseline and each frame its place down, once the heights of the frames' content are known.</summary>
    void PlaceBlock(GlyphoraBuffers buffers, int blockIndex, float fontSize);
}
