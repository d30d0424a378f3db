namespace Halvane;

public enum MediaSource { Paste, Drop, Pick }

/// <summary>Sets <see cref="MediaContent.Handled"/> to keep the editor from pasting.</summary>
public delegate void MediaReceivedHook(ref MediaContent content);

/// <summary>Pictures, files and whatever else an editor is given beside text.</summary>
public struct MediaContent
{
    readonly IClipboardProvider? provider;
    readonly IReadOnlyDictionary<string, byte[]>? inlineData;
    readonly string[]? fileRefs;

    /// <summary>What lies on a clipboard.</summary>
    public MediaContent(GlyphoraEditable editable, IClipboardProvider provider, MediaSource source) =>
        (Editable, this.provider, Source) = (editable, provider, source);

    /// <summary>What is handed over as it is: data by the identifiers of their formats, and files.</summary>
    public MediaContent(GlyphoraEditable editable, MediaSource source, IReadOnlyDictionary<string, byte[]>? inlineData, string[]? fileRefs) =>
        (Editable, Source, this.inlineData, this.fileRefs) = (editable, source, inlineData, fileRefs);

    public GlyphoraEditable Editable { get; }
    public MediaSource Source { get; }

    /// <summary>Once true it stays so.</summary>
    public bool Handled { readonly get; set => field |= value; }

    public readonly bool HasFiles => provider is IMediaClipboardProvider media ? media.HasFiles() : fileRefs is { Length: > 0 };

    public readonly bool Has(ClipboardFormat format) => provider?.HasFormat(format) ?? inlineData?.ContainsKey(format.Identifier) ?? false;

    public readonly byte[]? GetData(ClipboardFormat format) =>
        provider is not null ? provider.GetData(format) : inlineData?.GetValueOrDefault(format.Identifier);

    public readonly string[]? GetFiles() => provider is IMediaClipboardProvider media ? media.GetFiles()?.ToArray() : fileRefs;

    /// <summary>Null when it can't be read.</summary>
    public readonly byte[]? ReadFile(string? reference) => MediaFileReader.Read(reference);

    public readonly Task<byte[]?> ReadFileAsync(string? reference) => MediaFileReader.ReadAsync(reference);
}
