namespace Halvane;

/// <summary>A selection is about to change. All listeners get the same object, and may refuse the change or propose another.</summary>
public sealed class SelectionChangingArgs(TextSelection previous, TextSelection proposed, string? userEvent)
{
    public TextSelection Previous { get; } = previous;

    /// <summary>Stored as it is: a listener that replaces it keeps it inside the text.</summary>
    public TextSelection Proposed { get; set; } = proposed;
    public string? UserEvent { get; } = userEvent;
    public bool Cancel { get; set; }
}

public readonly record struct SelectionChangedArgs(TextSelection Previous, TextSelection Current, string? UserEvent);

/// <summary>The causes that a selectable names for its changes. An editor has more.</summary>
public static class SelectionEvents
{
    public const string Pointer = "select.pointer";
    public const string Extend = "select.extend";
    public const string Word = "select.word";
    public const string Line = "select.line";
    public const string Paragraph = "select.paragraph";
    public const string All = "select.all";
    public const string Command = "select.command";
    public const string Clamp = "select.clamp";
    public const string Defocus = "select.defocus";

    // Those of an editor.
    public const string Move = "select.move";
    public const string Input = "select.input";
    public const string Restore = "select.restore";
    public const string Style = "select.style";
    public const string Programmatic = "select.programmatic";

    /// <summary>The same place of the text, on another side of its markup.</summary>
    public const string Normalize = "select.normalize";
}
