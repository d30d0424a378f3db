namespace Halvane;

/// <summary>An edit that is about to be made. Filters change it in place; all places are code points.</summary>
public struct InputEdit(ITextDocument document, string? text, int insertCodepointIndex, int replacedCodepoints, string reason)
{
    public string? text = text;
    public int insertCodepointIndex = insertCodepointIndex;
    public int replacedCodepoints = replacedCodepoints;

    /// <summary>As it is before the edit.</summary>
    public readonly ITextDocument document = document;

    /// <summary>Where the caret goes in the edited text; negative for behind what is inserted.</summary>
    public int caret = -1;

    /// <summary>The styles of what is pasted; null for other input.</summary>
    public List<SourceAnnotation>? annotations;

    /// <summary>One of the <see cref="EditReasons"/>.</summary>
    public string Reason { get; set; } = reason;

    /// <summary>Once true it stays so.</summary>
    public bool Rejected { readonly get; set => field |= value; }

    internal readonly bool IsEmpty => string.IsNullOrEmpty(text) && replacedCodepoints == 0;

    /// <summary>Takes a style off what is pasted, with all that has it as a part; only a link stays one.</summary>
    public readonly void RemoveFormatting(BaseModifier? modifier) =>
        annotations?.RemoveAll(annotation => annotation.IsStyle && annotation.modifier.IsMeantBy(modifier));

    /// <summary>Whether the filters have left it as it was asked for.</summary>
    internal readonly bool Is(string inserted, int start, int end) =>
        (text ?? "") == inserted && insertCodepointIndex == start && replacedCodepoints == end - start && caret < 0;
}
