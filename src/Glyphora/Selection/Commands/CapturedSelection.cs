using Zarnock.Engine;

namespace Halvane;

/// <summary>A selection of an editor that can be replaced later, as long as the text stays as it is.</summary>
public readonly struct CapturedSelection(GlyphoraEditable editable, TextSelection selection)
{
    readonly int version = editable.Version;

    /// <returns>False, with nothing changed, when the text has been edited or the editor is gone.</returns>
    public bool Replace(string text)
    {
        ArgumentNullException.ThrowIfNull(text);
        if (!EngineObject.Exists(editable) || editable.Version != version) return false;
        editable.Select(selection.Start, selection.End);
        if (text == "") editable.DeleteSelection("input.paste");
        else editable.PasteFromItems([new(ClipboardFormat.PlainText, text)]);
        return true;
    }
}
