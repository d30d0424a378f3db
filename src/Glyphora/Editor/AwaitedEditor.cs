/*
 * Declares the editor types that selection and input code can be written against, with nearly all
 * members answering by constants. GlyphoraEditable reports an inactive, read-only and empty
 * editor: its commands do nothing and its queries return zero, false or -1. What does compute a
 * result is the key map, which turns a key and its modifiers into an action, the order of
 * clipboard spans, and the lookup of the text component. State is held only in a few settable
 * members, such as the static request delegates of GlyphoraEditable.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;

namespace Halvane;

// What selections and the input session ask of the editor. This file goes as a whole when the editor comes.

public enum MarkupViewStick { Before, After }
/// <summary>
/// Default has to keep the value zero, because NativeKeyboardConfig.ReturnKeyType answers with the
/// default of this enum.
/// </summary>
public enum ReturnKeyType { Default, Go, Search, Send, Next, Previous, Done, Enter }
public enum EditAction { None, SelectAll, Copy, Cut, Paste, PasteAsPlain, Undo, Redo, Submit, Cancel, OpenContextMenu }

public readonly struct CaretContext;

public struct KeyboardRequest
{
    public NativeKeyboardConfig? config;
}

interface ITextEditingLayer
{
    bool IsActive { get; }
    bool ScrollsOnTouchDrag { get; }

    bool Activate(bool showKeyboard);
    int RenderedToCaret(int renderedCluster);
    Rect CaretLocalRect(int index);
    void BeginPointerGesture();
}

[StateHierarchy]
public interface IFormatStyleSource
{
    event Action? Changed;

    /// <summary>
    /// With the defaults from here on, an implementer has to supply only Changed. A class that does
    /// not define them itself, like ReferencedStyle, offers them only through a reference of the
    /// interface type.
    /// </summary>
    string? Label => null;

    bool CanToggle(GlyphoraEditable editor) => false;
    bool IsActive(GlyphoraEditable editor) => false;
    bool Matches(IFormatStyleSource other) => false;
    bool Toggle(GlyphoraEditable editor) => false;
}

[Unfinished("toggles nothing")]
public sealed class ReferencedStyle : IFormatStyleSource
{
    public event Action? Changed { add { } remove { } }

    public BaseModifier? Modifier { get; set; }
}

[Unfinished("has no settings")]
public sealed class NativeKeyboardConfig
{
    public int Version => 0;
    public ReturnKeyType ReturnKeyType => default;

    public void Validate() { }
}

[Unfinished("has no settings")]
public sealed class NativeFieldOverlayBehavior
{
    /// <summary>
    /// Only the placeholder comes from the caller, null included; the other values are the same in
    /// every capture.
    /// </summary>
    internal NativeFieldPresentationState Capture(string? placeholder) => new("system", placeholder, null, null);
}

[Unfinished("shows nothing")]
public sealed class PlaceholderDecorator
{
    public string? PlaceholderText => null;
}

[Unfinished("knows the keys of a text that is only read")]
sealed class InputPlatformKeyMap
{
    public static InputPlatformKeyMap Instance { get; } = new();

    /// <summary>
    /// Modifiers must match exactly: Ctrl+A selects all, but Ctrl+Shift+A falls through to None, as
    /// do Ctrl+X and Ctrl+V. Only the context menu key works with whatever modifiers are held.
    /// </summary>
    public EditAction Resolve(NativeKeyCode key, NativeModifiers modifiers) => (key, modifiers) switch
    {
        (NativeKeyCode.A, NativeModifiers.Ctrl or NativeModifiers.Cmd) => EditAction.SelectAll,
        (NativeKeyCode.C, NativeModifiers.Ctrl or NativeModifiers.Cmd) => EditAction.Copy,
        (NativeKeyCode.ContextMenu, _) => EditAction.OpenContextMenu,
        _ => EditAction.None,
    };
}

public readonly record struct ClipboardSpan(int Offset, int Length, BaseModifier Modifier, ParseRule Rule, string? Parameter, bool IsAtomic, string? SourceToken);

/// <summary>
/// Records compare member by member, but an array by reference: two contexts with equal spans in
/// separate arrays are not equal.
/// </summary>
public sealed record ClipboardCopyContext(
    GlyphoraBase? TextComponent, GlyphoraEditable? Editable, string? SelectedSource, string? SelectedPlainText, string? VisibleText, ClipboardSpan[]? Spans,
    int SelectionStart, int SelectionLength);

[Unfinished("writes no styles")]
static class ClipboardAdapterDefaults
{
    /// <summary>
    /// Offsets 3 and 7 give -4, so the span at 3 comes first. Offsets are taken to be zero or more,
    /// which keeps the difference from overflowing. Equal offsets give 0, and List.Sort does not
    /// keep the order of such spans.
    /// </summary>
    public static Comparison<ClipboardSpan> SpanOrder { get; } = (a, b) => a.Offset - b.Offset;

    public static bool Write(ClipboardCopyContext context) => false;
}

[Unfinished("edits nothing")]
public class GlyphoraEditable : Component
{
    /// <summary>
    /// The empty accessors of this and the following events store no handler: subscribing is
    /// allowed, keeps no subscriber alive, and leads to no call.
    /// </summary>
    public static event Action? ActiveEditorChanged { add { } remove { } }
    internal static event Action<GlyphoraEditable, bool>? EditingSessionRequested { add { } remove { } }
    public event Action? TextChanged { add { } remove { } }
    public event Action<CaretContext>? CaretContextChanged { add { } remove { } }
    internal event Action<float>? FrameTicked { add { } remove { } }
    internal event Action<bool>? CompositionStateTransitioning { add { } remove { } }
    internal event Action? InputSessionConfigurationChanged { add { } remove { } }
    internal event Action? InputGeometryChanged { add { } remove { } }

    public static GlyphoraEditable? ActiveEditor => null;
    /// <summary>
    /// These three are properties and not events, so code outside the class can invoke them, and a
    /// plain assignment replaces the handler that was there. They are null until set, so a caller
    /// has to check.
    /// </summary>
    internal static Action<GlyphoraEditable, Action>? EditingSessionReleaseRequested { get; set; }
    internal static Action<GlyphoraEditable>? EditingSessionAbortRequested { get; set; }
    internal static Action<GlyphoraEditable, Action>? CompositionCommitRequested { get; set; }

    /// <summary>
    /// Looks the component up on each access, so keep the result where it is needed often. The
    /// null-forgiving mark checks nothing at run time: the rule is that a text component is there.
    /// </summary>
    public GlyphoraBase TextComponent => GetComponent<GlyphoraBase>()!;
    public bool IsActive => false;
    public bool IsComposing => false;
    public bool ReadOnly => true;
    public bool SecureInput => false;
    public bool AcceptsNewlines => false;
    public bool CanUndo => false;
    public bool CanRedo => false;
    public int Version => 0;
    public int CharCount => 0;
    /// <summary>
    /// The stamp is (null, 0) each time, so comparing an earlier one with the current one shows no
    /// change.
    /// </summary>
    internal (object?, int) TextStorageStamp => default;

    /// <summary>
    /// Copying is allowed although ReadOnly is true: the two are asked separately.
    /// </summary>
    public bool IsCopyAllowed() => true;
    public void Deactivate() { }
    public void Defocus() { }
    public void Cut() { }
    public void Paste() { }
    public void Undo() { }
    public void Redo() { }
    public void ClearFormatting() { }
    public void Select(int start, int end) { }
    /// <summary>
    /// The list is left as it was passed, not cleared, so a caller that reuses one must empty it
    /// first.
    /// </summary>
    public void GetBehaviors<T>(List<T> results) { }
    internal bool ClipboardOffersFormatting() => false;
    internal void DispatchPaste(bool plain) { }
    internal void DeleteSelection(string reason) { }
    internal void PasteFromItems(IReadOnlyList<ClipboardItem> items) { }
    /// <summary>
    /// The request comes by reference so that its config can be replaced; here it keeps what the
    /// caller put in.
    /// </summary>
    internal void ResolveKeyboardRequest(ref KeyboardRequest request) { }
    /// <summary>
    /// The task is already complete, so awaiting it goes on at once without a switch of context.
    /// </summary>
    internal Task HandleKeyDown(NativeKeyCode key, NativeModifiers modifiers) => Task.CompletedTask;
    internal Task ExecuteWithCompletion(EditAction action) => Task.CompletedTask;
    internal bool HandleTextInput(string text) => false;
    internal bool HandleTextInput(string text, int charStart, int charLength) => false;
    internal void HandleCompositionChanged(CompositionData data) { }
    internal void HandleCompositionEnded() { }
    internal void HandleDeleteBack() { }
    internal void HandleSelectionInput(int start, int end) { }
    internal void SelectCharRange(int start, int length) { }
    /// <summary>
    /// Both get 0, which is an empty selection at the start of the text.
    /// </summary>
    internal void GetCharSelection(out int start, out int length) => start = length = 0;
    internal int CopyCharRangeTo(int start, int length, Span<char> destination) => 0;
    internal int ClosestCharIndexAtScreenPoint(Vector2 point) => -1;
    internal int TokenizerQuery(int index, int granularity, int direction, int action) => -1;
    internal int WritingDirectionAtCharIndex(int index) => 0;
    internal Rect GetFieldScreenRect() => default;
    internal void GetInputCaretScreenGeometry(out Vector2 position, out float lineHeight) => (position, lineHeight) = (default, 0);
    /// <summary>
    /// The assignment inside the comparison sets the out parameter; default is then compared with
    /// default, so the result is false.
    /// </summary>
    internal bool TryGetFirstScreenRectForCharRange(int start, int length, out Rect rect) => (rect = default) != default;
}
