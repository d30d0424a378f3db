/*
 * Turns a paste over a selection into a link: if the trimmed text is a bare URL and the field has
 * a Markdown link style, that style is applied to the selected range and the paste is rejected.
 * Otherwise the edit goes on unchanged.
 */
namespace Halvane;

[TypeGroup("Formatting", 1), TypeDescription("Paste a URL over selected text to turn the selection into a link")]
public sealed class LinkOnPasteBehavior : EditBehavior
{
    protected override void Filter(ref InputEdit edit)
    {
        if (edit is not { Reason: EditReasons.Paste, replacedCodepoints: > 0 } || !RawUrlParseRule.IsBareUrl(edit.text.AsSpan().Trim(), out var url)) return;
        // An address within markup that is shown is replaced like any text.
        if (Editable.ToPlainText(edit.insertCodepointIndex, edit.replacedCodepoints).length == 0) return;
        foreach (var (link, schema) in new ClipboardPasteContext(Editable).StyleSchemas)
        {
            if (schema.Markdown?.Kind is not MarkdownSyntaxKind.Link) continue;
            var start = edit.insertCodepointIndex;
            Editable.ApplyStyleRange(link.Modifier, link.Rule, start, start + edit.replacedCodepoints, link.ParameterFor(url));
            // Who writes on would replace what is selected.
            Editable.MoveCaretTo(Editable.SelectionEnd);
            // The link is in place already; if the edit went on, the address would replace the
            // selected words.
            edit.Rejected = true;
            return;
        }
    }
}
