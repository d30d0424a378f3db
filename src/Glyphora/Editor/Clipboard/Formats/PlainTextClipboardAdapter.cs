namespace Halvane;

public sealed class PlainTextClipboardAdapter : IClipboardAdapter
{
    public static PlainTextClipboardAdapter Instance { get; } = new();

    public ClipboardFormat Format => ClipboardFormat.PlainText;
    public int Priority => 0;

    public string SerializeCopy(ClipboardCopyContext context) => context.SelectedPlainText;

    public ClipboardPasteContent? DeserializePaste(string? payload, ClipboardPasteContext context) => string.IsNullOrEmpty(payload) ? null : new(payload);
}
