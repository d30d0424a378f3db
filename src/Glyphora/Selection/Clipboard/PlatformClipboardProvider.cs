/*
 * Reads and writes the system clipboard through the engine's platform layer, one media type at a
 * time. Reads go through HasFormat and GetData, which turn away a format without an identifier;
 * GetText decodes the bytes, and GetFiles takes its list of addresses from such a text. SetItems
 * sorts the items with ClipboardWrite and offers those that have bytes. The asynchronous methods
 * do their work at once and return finished tasks, reading files apart.
 */
using System.Diagnostics.CodeAnalysis;
using System.Text;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;

namespace Halvane;

/// <summary>The machine's clipboard, which holds all forms of a copy side by side.</summary>
public sealed class PlatformClipboardProvider : IAsyncClipboardProvider, IMediaClipboardProvider
{
    static IClipboard Clipboard => GameHost.Current.Platform.Clipboard;

    /// <summary>
    /// GetAvailableFormats reports these alone, in this order; a custom format makes HasContent
    /// true but isn't listed.
    /// </summary>
    static ClipboardFormat[] ProbeFormats =>
    [
        ClipboardFormat.PlainText, ClipboardFormat.Html, ClipboardFormat.Markdown, ClipboardFormat.GlyphoraSource, ClipboardFormat.Url,
        ClipboardFormat.Png, ClipboardFormat.Jpeg, ClipboardFormat.Gif,
    ];

    public bool HasContent() => HasFormat(ClipboardFormat.PlainText) || Clipboard.Types.Count > 0;

    public bool HasFormat(ClipboardFormat format) => format.Identifier != "" && Clipboard.Has(format.Identifier);

    public byte[]? GetData(ClipboardFormat format) => format.Identifier == "" ? null : Clipboard.Get(format.Identifier);

    /// <summary>Some programs put a byte order mark before a text, or a zero behind it.</summary>
    public string? GetText(ClipboardFormat format) => (format.IsImage ? null : GetData(format)) switch
    {
        null => null,
        [0xFF, 0xFE, .. var utf16] => Encoding.Unicode.GetString(utf16).TrimEnd('\0'),
        [0xEF, 0xBB, 0xBF, .. var utf8] => Encoding.UTF8.GetString(utf8).TrimEnd('\0'),
        var utf8 => Encoding.UTF8.GetString(utf8).TrimEnd('\0'),
    };

    public bool TryGetText(ClipboardFormat format, [NotNullWhen(true)] out string? text) => !string.IsNullOrEmpty(text = GetText(format));

    /// <summary>Texts that are all empty clear the clipboard.</summary>
    public void SetItems(IReadOnlyList<ClipboardItem>? items)
    {
        var write = ClipboardWrite.Partition(items ?? []);
        // A list that is null, empty or holds just pictures without bytes ends here and leaves the
        // clipboard as it was.
        if (write.IsEmpty) return;
        // The picture goes before the texts. When there is none, the default item has no
        // identifier and drops out here. The bytes are handed over as a callback that asks the
        // item for them again.
        ClipboardOffer[] offers =
        [
            .. write.Texts!.Prepend(write.Image)
                .Where(item => item.Format.Identifier != "" && item.Data.Length > 0)
                .Select(item => new ClipboardOffer(item.Format.Identifier, () => item.Data)),
        ];
        // With a single offer, the second try below would only repeat the first, hence the check
        // of the length.
        if (offers.Length == 0) Clipboard.Clear();
        // A system that can't take all forms may take the plain text.
        else if (!Clipboard.Set(offers) && offers.Length > 1 && Array.Find(offers, static offer => offer.Type == ClipboardOffer.PlainText) is { } plain) Clipboard.Set(plain);
    }

    public Task<string?> GetTextAsync(ClipboardFormat format) => Task.FromResult(GetText(format));

    public Task<bool> HasFormatAsync(ClipboardFormat format) => Task.FromResult(HasFormat(format));

    public Task<IReadOnlyList<ClipboardItem>> GetItemsAsync(IReadOnlyList<ClipboardFormat>? formats)
    {
        var items = new List<ClipboardItem>();
        // GetText gives null for a picture's format, so pictures are skipped like empty texts.
        foreach (var format in formats ?? [])
            if (HasFormat(format) && TryGetText(format, out var text)) items.Add(new(format, text));
        return Task.FromResult<IReadOnlyList<ClipboardItem>>(items);
    }

    public bool HasFiles() => GetFiles() is not null;

    /// <summary>File managers copy a list of addresses.</summary>
    public string[]? GetFiles()
    {
        if (!HasFormat(ClipboardFormat.Url) || !TryGetText(ClipboardFormat.Url, out var list)) return null;
        // A list with "\r\n" between its lines gives empty pieces; these fail the test, as do
        // comments and web addresses. Three lines with one local file among them give an array of
        // one. None at all gives null, on which HasFiles relies.
        var files = Array.FindAll(list.Split(['\r', '\n'], StringSplitOptions.TrimEntries), MediaFileReader.IsLocalFileAddress);
        return files.Length > 0 ? files : null;
    }

    public byte[]? ReadFile(string fileReference) => MediaFileReader.Read(fileReference);

    public Task<byte[]?> ReadFileAsync(string fileReference) => MediaFileReader.ReadAsync(fileReference);

    public IReadOnlyList<ClipboardFormat> GetAvailableFormats() => Array.FindAll(ProbeFormats, HasFormat);
}
