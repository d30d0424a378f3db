/*
 * Holds a pixel size for picture glyphs and builds the runtime core that loads the embedded font
 * at that size.
 */
namespace Halvane;

/// <summary>A font asset whose glyphs are pictures, drawn at a size of their own.</summary>
public sealed partial class GlyphoraColorFont : GlyphoraFont
{
    const int MinPixelSize = 8;
    const int MaxPixelSize = 2040;

    [StateField(nameof(ApplyColorPixelSizeChange))] int colorPixelSize = ColorFontCore.DefaultSize;

    public override bool IsColor => true;

    /// <summary>
    /// A stored value below 1 reads as the default size; one such as 3 is returned unchanged until
    /// a clamp reaches it.
    /// </summary>
    public int ColorPixelSize { get => colorPixelSize < 1 ? ColorFontCore.DefaultSize : colorPixelSize; set => SetColorPixelSizeState(value); }

    void ApplyColorPixelSizeChange(StateMember member, int previous, ref int current)
    {
        // Clamped before the comparison: 5000 set on a font at 2040 becomes 2040, counts as no
        // change and invalidates nothing.
        current = Math.Clamp(current, MinPixelSize, MaxPixelSize);
        if (current == previous) return;
        InvalidateRuntime();
        PublishStateChange(member);
    }

    protected override void OnEnabled()
    {
        // What is stored was never checked.
        SetColorPixelSizeState(Math.Clamp(colorPixelSize, MinPixelSize, MaxPixelSize));
        base.OnEnabled();
    }

    internal override Func<Core?> CaptureRuntimeFactory()
    {
        // Read outside the lambda, so the factory keeps the size of this moment.
        var pixelSize = ColorPixelSize;
        return CaptureEmbeddedRuntimeFactory((source, snapshot) =>
        {
            var font = new ColorFontCore();
            if (!font.LoadFromSource(source, Math.Max(0, snapshot.faceInfo.faceIndex), pixelSize, snapshot.name))
            {
                font.Dispose();
                return null;
            }
            snapshot.ApplyMeasures(font);
            return font;
        });
    }
}
