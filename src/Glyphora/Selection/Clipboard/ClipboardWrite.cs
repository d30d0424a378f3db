namespace Halvane;

/// <summary>All forms of what is copied, sorted for a platform: texts, and one picture at most.</summary>
public readonly record struct ClipboardWrite(IReadOnlyList<ClipboardItem>? Texts, ClipboardItem Image = default)
{
    public bool HasImage => Image.Data.Length > 0;
    public bool IsEmpty => Texts is null or [] && !HasImage;

    // Of two items of one format the first counts.
    public ClipboardItem Plain => Find(ClipboardFormat.PlainText);
    public ClipboardItem Html => Find(ClipboardFormat.Html);
    public bool HasPlain => Plain.Format == ClipboardFormat.PlainText;
    public bool HasHtml => Html.Format == ClipboardFormat.Html;

    /// <summary>Takes the first picture that has bytes. Markdown reads well enough to stand in for a missing plain text.</summary>
    public static ClipboardWrite Partition(IReadOnlyList<ClipboardItem> items)
    {
        List<ClipboardItem> texts = [.. items.Where(item => !item.Format.IsImage)];
        var write = new ClipboardWrite(texts, items.FirstOrDefault(item => item.Format.IsImage && item.Data.Length > 0));
        var markdown = write.Find(ClipboardFormat.Markdown);
        if (!write.HasPlain && markdown.Format == ClipboardFormat.Markdown) texts.Insert(0, new(ClipboardFormat.PlainText, markdown.Data));
        return write;
    }

    ClipboardItem Find(ClipboardFormat format) => Texts?.FirstOrDefault(item => item.Format == format) ?? default;
}
