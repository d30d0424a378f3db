namespace Halvane;

/// <summary>A text that came with the program.</summary>
public sealed partial class TextAssetDocumentSource : DocumentSource
{
    [StateProperty] byte[]? asset;
    [StateProperty] TextFileEncoding encoding;

    public override bool IsEmpty => asset is null;

    public override IDisposable? Load(ScanProfile? profile, Action<Rope> onLoaded)
    {
        ArgumentNullException.ThrowIfNull(onLoaded);
        if (asset is null) throw new InvalidOperationException("TextAssetDocumentSource has no asset.");
        onLoaded(FileTextSource.FromBytes(asset, profile, encoding));
        return null;
    }
}
