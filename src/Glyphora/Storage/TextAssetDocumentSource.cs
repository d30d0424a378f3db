namespace Halvane;

/// <summary>A text that came with the program.</summary>
public sealed partial class TextAssetDocumentSource : DocumentSource
{
    /// <summary>In UTF-8 or whatever the encoding says. Copies of the source share it.</summary>
    [StateProperty] ReadOnlyMemory<byte>? asset;
    [StateProperty] TextFileEncoding encoding;

    public override bool IsEmpty => asset is null;

    public override IDisposable? Load(ScanProfile? profile, Action<Rope> onLoaded)
    {
        ArgumentNullException.ThrowIfNull(onLoaded);
        if (asset is not { } bytes) throw new InvalidOperationException("TextAssetDocumentSource has no asset.");
        onLoaded(FileTextSource.FromBytes(bytes, profile, encoding));
        return null;
    }
}
