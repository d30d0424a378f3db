using System.Numerics;

namespace Halvane;

// The clipboard: EditorClipboard has the work.
partial class GlyphoraEditable
{
    /// <summary>Raised with what lies on the clipboard or is dropped, before it is pasted as text: a listener may take it.</summary>
    public event MediaReceivedHook MediaReceived { add => clipboard.MediaReceived += value; remove => clipboard.MediaReceived -= value; }

    /// <summary>What is pasted keeps those of its styles that this text has too.</summary>
    public bool RichPaste { get; set; } = true;

    public PlainTextPastePolicy PlainTextPaste { get; set; }

    public PlainTextPastePolicy EffectivePlainTextPaste => PlainTextPaste is not PlainTextPastePolicy.Auto ? PlainTextPaste
        : MarkupVisibility is MarkupVisibility.Raw ? PlainTextPastePolicy.Parse : PlainTextPastePolicy.Literal;

    /// <summary>Whether a plain text that is pasted is read as markup. One that has none makes items and rows, whatever the policy is.</summary>
    internal bool ReadsAsMarkup(string pasted)
    {
        if (EffectivePlainTextPaste is not PlainTextPastePolicy.Parse) return false;
        if (HasMarkupView) return true;
        var annotations = new List<SourceAnnotation>();
        return AttributedDocumentMarkup.Import(InputParser, pasted, annotations) != pasted || annotations.Count > 0;
    }

    public void Copy() => clipboard.Copy();
    public void Cut() => clipboard.Cut();
    public void Paste() => clipboard.Paste();
    public void PastePlain() => clipboard.PastePlain();

    /// <summary>Pastes from a clipboard that may take a while to answer.</summary>
    public Task PasteAsync() => clipboard.PasteAsync();
    public Task PastePlainAsync() => clipboard.PastePlainAsync();
    public void DispatchPaste(bool plain) => Watch(plain ? PastePlainAsync() : PasteAsync());

    /// <summary>Pastes the richest of several forms of one thing.</summary>
    public void PasteFromItems(IReadOnlyList<ClipboardItem>? items) => clipboard.PasteFromItems(items);

    /// <summary>Takes what was let go at a point of the screen: files if somebody wants them, or else the text.</summary>
    public void ReceiveDrop(Vector2 screenPoint, string[] files, string text) => clipboard.ReceiveDrop(screenPoint, files, text);

    /// <summary>Whether pasting as plain text would be something else than pasting.</summary>
    public bool ClipboardOffersFormatting() => clipboard.OffersFormatting();

    /// <summary>
    /// Puts markup in place of the selection. In a table, two backslashes begin a row behind that of the caret: <c>InsertMarkupText(@"\\ Bus &amp; 2.40")</c>. It
    /// gets a cell for each column, and a line if there is one between all others. The caret is behind what was written: for a row to be filled, insert
    /// <c>@"\\"</c> alone, and it is in the first cell. To leave nothing there, use <see cref="DeleteSelection"/>.
    /// </summary>
    public void InsertMarkupText(string source, string reason = EditReasons.Paste) => clipboard.InsertMarkup(source, reason);
}
