namespace Halvane.Benchmarks;

/// <summary>The font that everything is measured with.</summary>
static class OpenSans
{
    public static Stream Open() => typeof(OpenSans).Assembly.GetManifestResourceStream("Font")!;

    /// <summary>A font of its own each time, of which no cache knows anything.</summary>
    public static GlyphoraFont Create()
    {
        using var file = new MemoryStream();
        Open().CopyTo(file);
        return GlyphoraFont.CreateFontAsset(file.ToArray())!;
    }
}
