namespace Halvane;

/// <summary>Writes and reads styled text in one format of the clipboard.</summary>
public interface IClipboardAdapter
{
    ClipboardFormat Format { get; }

    /// <summary>A paste tries the greatest first.</summary>
    int Priority { get; }

    /// <summary>Null or empty when there is nothing to write.</summary>
    string? SerializeCopy(ClipboardCopyContext context);

    /// <summary>Null when nothing can be made of it.</summary>
    ClipboardPasteContent? DeserializePaste(string? payload, ClipboardPasteContext context);
}
