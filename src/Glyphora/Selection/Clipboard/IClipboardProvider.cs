using System.Diagnostics.CodeAnalysis;

namespace Halvane;

/// <summary>A clipboard.</summary>
public interface IClipboardProvider
{
    bool HasContent();
    bool HasFormat(ClipboardFormat format);
    string? GetText(ClipboardFormat format);

    /// <summary>False for an empty text, too.</summary>
    bool TryGetText(ClipboardFormat format, [NotNullWhen(true)] out string? text);
    byte[]? GetData(ClipboardFormat format);

    /// <summary>Replaces what it holds with several forms of one thing.</summary>
    void SetItems(IReadOnlyList<ClipboardItem> items);
}

/// <summary>A clipboard that may take its time.</summary>
public interface IAsyncClipboardProvider : IClipboardProvider
{
    Task<string?> GetTextAsync(ClipboardFormat format);
    Task<bool> HasFormatAsync(ClipboardFormat format);

    /// <summary>Those of the formats that it has a text for, in their order.</summary>
    Task<IReadOnlyList<ClipboardItem>> GetItemsAsync(IReadOnlyList<ClipboardFormat> formats);
}

/// <summary>A clipboard on which files can lie.</summary>
public interface IMediaClipboardProvider : IClipboardProvider
{
    bool HasFiles();
    string[]? GetFiles();
    byte[]? ReadFile(string fileReference);
    Task<byte[]?> ReadFileAsync(string fileReference);
    IReadOnlyList<ClipboardFormat> GetAvailableFormats();
}
