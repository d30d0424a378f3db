/*
 * Gives outside code a lasting view of a described range, along with the types that report changes
 * and ask for actions. A node wraps a SemanticDescription that its properties read through. Update
 * replaces pieces, description and bounds together and tells whether anything differs, while
 * SetFocused touches the focus flag alone. An action request carries two separate answers, Handled
 * and DefaultPrevented, which can be set but not taken back.
 */
using Zarnock.Engine;

namespace Halvane;

public enum TextSemanticRole : byte { Text, Link, Button, Mention, Tag, Code, Math, Heading, Image, Comment, Error, Status }

[Flags]
public enum TextSemanticStates
{
    None = 0, Disabled = 1, Selected = 2, Focused = 4, Expanded = 8, Checked = 16, Busy = 32, Invalid = 64, Concealed = 128, Visited = 256, ReadOnly = 512,
}

[Flags]
public enum TextSemanticActions { None = 0, Activate = 1, Context = 2, Expand = 4, Collapse = 8, Copy = 16, Increment = 32, Decrement = 64 }

public enum TextSemanticChangeKind : byte { Added, Updated, Removed }

public readonly record struct TextSemanticChange(TextSemanticChangeKind Kind, TextSemanticNode Node);

/// <summary>What a range means, for who can't see it. It stays the same object for as long as the range is in the text.</summary>
public sealed class TextSemanticNode
{
    readonly GlyphoraBase owner;
    RangeSegment[] segments = [];
    SemanticDescription description;
    /// <summary>
    /// As the mesh has it. Bounds converts it on each read, so the result follows the owner's
    /// current conversion.
    /// </summary>
    Rect meshBounds;

    internal TextSemanticNode(GlyphoraBase owner, RangeIdentity identity) => (this.owner, Identity) = (owner, identity);

    public RangeIdentity Identity { get; }

    /// <summary>In the order of the text.</summary>
    public ReadOnlySpan<RangeSegment> Segments => segments;

    /// <summary>In the text's own space.</summary>
    public Rect Bounds => owner.MeshToLocal(meshBounds);

    public RangeChannel? Channel => description.Channel;
    public RangePayloadView Payload => new(description.Payload);
    public TextRevision Revision => description.Revision;
    public TextSemanticRole Role => description.Role;
    public string? Label => description.Label;
    public string? Value => description.Value;
    public string? Hint => description.Hint;
    public string? Language => description.Language;
    public TextSemanticStates States => description.States;
    public TextSemanticActions Actions => description.Actions;

    /// <summary>True when anything is different.</summary>
    internal bool Update(ReadOnlySpan<RangeSegment> newSegments, SemanticDescription newDescription, bool isFocused, Rect bounds)
    {
        // Taken before anything is overwritten; later there would be nothing old left to compare
        // with.
        var (before, isSamePlace) = (description, newSegments.SequenceEqual(segments) && bounds == meshBounds);
        // A span can't be kept in a field, so the pieces are copied, but only when they differ.
        // Spans handed out earlier still show the old array.
        if (!newSegments.SequenceEqual(segments)) segments = newSegments.ToArray();
        (description, meshBounds) = (newDescription, bounds);
        // Must come before the comparison: the new description may lack the focus flag, and a
        // focused node would then count as changed on each update.
        SetFocused(isFocused);
        return !isSamePlace || description != before;
    }

    /// <summary>
    /// The bit is cleared before it is set, so the argument overrides whatever the description says
    /// of focus. Disabled and Focused make 5: false leaves 1, and true gives 5 again.
    /// </summary>
    internal void SetFocused(bool isFocused) =>
        description = description with { States = States & ~TextSemanticStates.Focused | (isFocused ? TextSemanticStates.Focused : 0) };
}

public delegate void TextSemanticActionHandler(TextSemanticActionRequest request);

public sealed class TextSemanticActionRequest(TextSemanticNode node, TextSemanticActions action)
{
    public TextSemanticNode Node { get; } = node;
    public TextSemanticActions Action { get; } = action;
    public bool Handled { get; private set; }
    public bool DefaultPrevented { get; private set; }

    public void Handle() => Handled = true;
    public void PreventDefault() => DefaultPrevented = true;
}
