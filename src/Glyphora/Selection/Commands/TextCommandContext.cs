namespace Halvane;

/// <summary>What a command acts on.</summary>
public readonly struct TextCommandContext(GlyphoraSelectable selectable)
{
    public GlyphoraSelectable Selectable { get; } = selectable ?? throw new ArgumentNullException(nameof(selectable));

    /// <summary>Null for a text that can only be read.</summary>
    public GlyphoraEditable? Editable { get; } = selectable.editingLayer as GlyphoraEditable;

    public bool CanCopy => !Selectable.Selection.IsCollapsed && Editable?.IsCopyAllowed() != false;
    public bool CanEdit => Editable is { ReadOnly: false };

    /// <summary>For a result that comes later.</summary>
    public CapturedSelection CaptureSelection() => CanEdit
        ? new(Editable!, Selectable.Selection)
        : throw new InvalidOperationException("A selection is captured for replacement only in a field that accepts edits (TextCommandContext.CanEdit).");
}
