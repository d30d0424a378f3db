namespace Halvane;

/// <summary>For a field that takes files and pictures. Each method says whether it has taken what it was offered; if none has, text is pasted.</summary>
public abstract class MediaInputBehavior : InputBehavior
{
    protected static byte[]? ReadFile(string? fileReference) => MediaFileReader.Read(fileReference);
    protected static Task<byte[]?> ReadFileAsync(string? fileReference) => MediaFileReader.ReadAsync(fileReference);

    protected virtual bool OnMedia(ref MediaContent content) => false;
    protected virtual bool OnFiles(string[] paths) => false;
    protected virtual bool OnImage(byte[] data, ClipboardFormat format) => false;

    protected override void OnEnable() => Editable.MediaReceived += Receive;
    protected override void OnDisable() => Editable.MediaReceived -= Receive;

    void Receive(ref MediaContent content)
    {
        if (content.Handled) return;
        content.Handled = OnMedia(ref content) || content.HasFiles && content.GetFiles() is { Length: > 0 } paths && OnFiles(paths);
        foreach (var format in (ReadOnlySpan<ClipboardFormat>)[ClipboardFormat.Png, ClipboardFormat.Jpeg, ClipboardFormat.Gif])
            content.Handled = content.Handled || content.Has(format) && content.GetData(format) is { Length: > 0 } data && OnImage(data, format);
    }
}
