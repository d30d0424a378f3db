namespace Halvane;

/// <summary>The styles at the caret, or over all of the selection. The lists are the editor's own, and good until it tells of the next change.</summary>
/// <param name="Active">Those that apply.</param>
/// <param name="Entered">Of these, the ones that didn't before.</param>
/// <param name="Exited">Those that applied before and don't now.</param>
/// <param name="Selection">The selection.</param>
/// <param name="IsComposing">Something is being composed.</param>
/// <param name="Editable">The editor.</param>
public readonly record struct CaretContext(
    IReadOnlyList<BaseModifier> Active, IReadOnlyList<BaseModifier> Entered, IReadOnlyList<BaseModifier> Exited, TextSelection Selection,
    bool IsComposing, GlyphoraEditable Editable);
