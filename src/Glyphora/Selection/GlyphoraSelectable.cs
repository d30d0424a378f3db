using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>
/// Lets the text beside it be selected and copied, by mouse and fingers, and by the keys for all of it, for copying and for the menu: arrows move a selection only
/// in an editor, which may be <see cref="GlyphoraEditable.ReadOnly"/>. An editor on the same node builds on it: that brings the document
/// and the caret, while the selection, its highlight, the handles and the menu stay here.
/// <para>
/// When the text changes, the selection goes with its words. A <see cref="Rope"/> tells where it was edited; of a text that is set anew, what is the same is looked for.
/// </para>
/// <para>
/// A selection counts the code points of the document. Hit tests and layout count those that are rendered, which lack the markup and may be
/// only a part of the document.
/// </para>
/// </summary>
public sealed partial class GlyphoraSelectable : Component
{
    [StateProperty(nameof(ApplySelectionHandlesChange), Owned = true)] ITouchHandles? selectionHandles = new TemplateSelectionHandles();
    [StateProperty(nameof(ApplyEntityChange), Owned = true)] IMagnifier? magnifier = new NativeMagnifier();

    // An editor sets these four while it is enabled.
    internal ITextEditingLayer? editingLayer;
    internal ITextDocument? document;
    internal Func<int, MarkupViewStick, int>? visibleToSource;
    internal Action? copyOverride;

    OrderedValueEvent<SelectionChangingArgs>? selectionChanging;

    /// <summary>The text that is listened to.</summary>
    GlyphoraBase? subscribed;
    bool entitiesAttached;
    readonly TouchSession touch;

    public GlyphoraSelectable()
    {
        menu = new(this);
        touch = new(this);
        StateOwnership.Initialize(this);
    }

    public event Action<SelectionChangedArgs>? SelectionChanged;

    /// <summary>This, or an editor on its node, was enabled or disabled.</summary>
    internal event Action? AvailabilityChanged;

    /// <summary>Listeners may refuse a change or alter it. What an editor does itself, and a text that shrinks, don't ask.</summary>
    public OrderedValueEvent<SelectionChangingArgs> SelectionChanging => selectionChanging ??= new();

    public TextSelection Selection { get; private set; }

    public GlyphoraBase? TextComponent => Exists(field) ? field : field = IsAttached ? GetComponent<GlyphoraBase>() : null;

    public int CodepointCount => document?.CodepointCount ?? TextComponent?.Document?.CodepointCount ?? RenderedCodepoints.Length;

    public bool HasEditingLayer => editingLayer is not null;
    public bool HasCaret => HasEditingLayer;

    internal ReadOnlySpan<int> RenderedCodepoints => TextComponent?.Buffers is { } buffers ? buffers.codepoints.Span : default;

    // These tell whether the selection has changed. Indices outside the text are taken for its ends.

    public bool SetCaret(int index, CaretAffinity affinity = CaretAffinity.Downstream, string? userEvent = null) =>
        SetSelection(index, index, affinity, userEvent);

    public bool SetSelection(int anchor, int focus, CaretAffinity affinity = CaretAffinity.Downstream, string? userEvent = null) =>
        ApplySelection(new(Clamp(anchor), Clamp(focus), affinity), userEvent);

    public bool ExtendSelection(int focus, CaretAffinity affinity = CaretAffinity.Downstream, string? userEvent = null) =>
        ApplySelection(new(Selection.Anchor, Clamp(focus), affinity), userEvent);

    /// <summary>Leaves a caret where the focus was.</summary>
    public bool ClearSelection(string? userEvent = null) => ApplySelection(Selection with { Anchor = Selection.Focus }, userEvent);

    public bool SelectAll() => SetSelection(0, int.MaxValue, userEvent: SelectionEvents.All);

    public bool SelectWord(int index) => SelectVisibleRange(
        SelectionWordBreak.GetWordRange(ReadText(), ToVisiblePos(index)), SelectionEvents.Word, index,
        static (codepoint, neighbour) => SelectionWordBreak.Classify(codepoint) == SelectionWordBreak.Classify(neighbour));

    /// <summary>A line as it is laid out: of a long text, only where it is in view.</summary>
    public bool SelectLine(int index) => SelectVisibleRange(SelectionWordBreak.GetLineRange(ReadText(), ToVisiblePos(index)), SelectionEvents.Line);

    public bool SelectParagraph(int index) =>
        SelectVisibleRange(SelectionWordBreak.GetParagraphRange(ReadText(), ToVisiblePos(index)), SelectionEvents.Paragraph, index,
            static (codepoint, _) => !UnicodeData.IsMandatoryBreakChar(codepoint));

    /// <summary>Moves one end. Dropped on the other one, it stops a character short of it.</summary>
    public bool DragSelectionHandle(bool draggingAnchor, int index, CaretAffinity affinity = CaretAffinity.Downstream)
    {
        var (moved, other) = draggingAnchor ? (Selection.Anchor, Selection.Focus) : (Selection.Focus, Selection.Anchor);
        var place = Clamp(index);
        if (place == other) place = StepClusterAside(place, keepBefore: moved < place);
        return place != other && ApplySelection(draggingAnchor ? new(place, other, affinity) : new(other, place, affinity), SelectionEvents.Extend);
    }

    /// <summary>Nobody is asked, and nothing is clamped.</summary>
    internal void SetSelectionInternal(TextSelection selection, string? userEvent) => Store(selection, userEvent);

    internal void ClampToBuffer(int codepointCount) => Store(Selection.Clamp(codepointCount), SelectionEvents.Clamp);

    internal int ToVisiblePos(int index) => TextComponent is { } text ? text.DocumentToRendered?.Invoke(index) ?? text.DocumentToRenderedCodepoint(index) : index;

    /// <param name="rendered">A place of the rendered text.</param>
    /// <param name="stick">The side to take where markup is hidden at that place.</param>
    internal int ToSourcePos(int rendered, MarkupViewStick stick) =>
        visibleToSource?.Invoke(rendered, stick) ?? TextComponent?.RenderedToDocumentCodepoint(rendered) ?? rendered;

    internal void NotifyAvailabilityChanged()
    {
        // While there is an editor, the keys are for that. One that is disabled leaves them, with the focus, to the text.
        if (editingLayer is not null) EndFocusSession();
        else if (IsActiveAndEnabled && EventSystem.Current?.SelectedNode == Node) BeginFocusSession();
        AvailabilityChanged?.Invoke();
    }

    internal void NotifyTextEdited()
    {
        if (touch.IsHandleDragged) return;
        touch.IsCaretHandleWanted = false;
        DismissContextMenu();
    }

    protected override void OnEnabled()
    {
        AttachEntities();
        Subscribe();
        GlyphoraFocusable.Sync(Node);
        RenderSelection();
    }

    protected override void OnDisabled()
    {
        Cursors.Clear(this);
        EndFocusSession();
        ResetGestureState();
        Unsubscribe();
        ClearHighlight();
        DetachEntities();
        GlyphoraFocusable.Sync(Node);
    }

    protected override void OnDestroyed()
    {
        boundsScratch.Return();
        base.OnDestroyed();
    }

    /// <summary>What is selected before there is a text, or before that is shown, is clamped then.</summary>
    int Clamp(int index)
    {
        var isShown = document is not null || ReadText() is { IsRunning: true };
        return Math.Clamp(index, 0, isShown ? CodepointCount : int.MaxValue);
    }

    /// <summary>The text component, which then knows what was just set.</summary>
    GlyphoraBase? ReadText()
    {
        TextComponent?.ReadNow(withLines: true);
        if (document is null) FollowText();
        return TextComponent;
    }

    /// <summary>Turns a range of the drawn text into one of the document, without hidden markup at its ends: it is the text that was meant.</summary>
    (int Start, int End) ToSourceRange((int Start, int End) rendered) =>
        (ToSourcePos(rendered.Start, MarkupViewStick.After), ToSourcePos(rendered.End, rendered.Start < rendered.End ? MarkupViewStick.Before : MarkupViewStick.After));

    /// <param name="rendered">The range as far as the text is laid out.</param>
    /// <param name="userEvent">Why.</param>
    /// <param name="index">What was asked about.</param>
    /// <param name="goesOn">Whether a code point belongs to the range too, if its neighbour does: where only a part of the text is laid out.</param>
    bool SelectVisibleRange((int Start, int End) rendered, string userEvent, int index = 0, Func<int, int, bool>? goesOn = null)
    {
        // Before the text is shown, nobody knows its words and lines.
        if (TextComponent is not { IsRunning: true }) return false;
        var (start, end) = ToSourceRange(rendered);
        if (goesOn is not null && TextComponent is { IsWindowed: true } text && (document ?? text.Document) is { } all)
        {
            var (from, to) = ToSourceRange((0, RenderedCodepoints.Length));
            if (index < from || index >= to) start = end = Math.Clamp(index, 0, Math.Max(0, all.CodepointCount - 1));
            if (start <= from || start == end)
                while (start > 0 && goesOn(all.GetCodepointAt(start - 1), all.GetCodepointAt(start))) start--;
            if (end >= to || end <= index)
                while (end < all.CodepointCount && goesOn(all.GetCodepointAt(end), all.GetCodepointAt(Math.Max(start, end - 1)))) end++;
        }
        return SetSelection(start, end, userEvent: userEvent);
    }

    /// <summary>One character to the side, or to the other where the text ends.</summary>
    int StepClusterAside(int index, bool keepBefore)
    {
        var count = RenderedCodepoints.Length;
        if (count == 0) return index;
        var breaks = TextComponent!.Buffers!.graphemeBreaks.Span;
        var place = Math.Clamp(ToVisiblePos(index), 0, count);
        return (keepBefore ? place > 0 : place == count)
            ? ToSourcePos(breaks.IsEmpty ? place - 1 : SelectionWordBreak.PreviousBoundary(breaks, place), MarkupViewStick.Before)
            : ToSourcePos(breaks.IsEmpty ? place + 1 : SelectionWordBreak.NextBoundary(breaks, place), MarkupViewStick.After);
    }

    bool ApplySelection(TextSelection proposed, string? userEvent)
    {
        if (proposed == Selection || selectionChanging is not { HasSubscribers: true }) return Store(proposed, userEvent);
        var change = new SelectionChangingArgs(Selection, proposed, userEvent);
        selectionChanging.Invoke(change);
        return !change.Cancel && Store(change.Proposed, userEvent);
    }

    bool Store(TextSelection selection, string? userEvent)
    {
        var previous = Selection;
        if (selection == previous) return false;
        Selection = selection;
        NoteText();
        RenderSelection();
        if (selection.IsCollapsed && !previous.IsCollapsed) touch.IsMenuWanted = false;
        touch.Reconcile();
        if (!touch.IsActive) RefreshVisibleContextMenu();
        SelectionChanged?.Invoke(new(previous, Selection, userEvent));
        return true;
    }

    void OnCommitted(GlyphoraCommitChanges changes)
    {
        if ((changes & GlyphoraCommitChanges.GlyphGeometry) == 0) return;
        if (editingLayer is null)
        {
            FollowText();
            ClampToBuffer(CodepointCount);
            RenderSelection();
        }
        touch.Reconcile();
    }

    /// <summary>An emptied text is shown no more, so no commit tells of it.</summary>
    void OnDeinitializing()
    {
        if (editingLayer is null && subscribed!.SourceLength == 0) ClampToBuffer(0);
    }

    void Subscribe()
    {
        if ((subscribed = TextComponent) is not { } text)
        {
            Log.Warning($"[Glyphora] The GlyphoraSelectable of \"{Name}\" has no text: put a Glyphora or a GlyphoraWorld on the node first.", this);
            return;
        }
        text.Pointers.IsLongPressClaimed = true;
        text.PointerPressed.Subscribe(OnPointerPressed, GlyphoraBase.ComponentDefaultEventOrder);
        text.ContextRequested.Subscribe(OnContextRequested, GlyphoraBase.ComponentDefaultEventOrder);
        text.PointerRoutingRequested.Subscribe(OnPointerRouting, GlyphoraBase.RangeInteractionEventOrder - 1);
        text.PointerReleased += touch.Release;
        text.Committed += OnCommitted;
        text.RopeEdited += OnRopeEdited;
        text.Deinitializing += OnDeinitializing;
    }

    void Unsubscribe()
    {
        if (subscribed is not { } text) return;
        text.Pointers.IsLongPressClaimed = false;
        text.PointerPressed.Unsubscribe(OnPointerPressed);
        text.ContextRequested.Unsubscribe(OnContextRequested);
        text.PointerRoutingRequested.Unsubscribe(OnPointerRouting);
        text.PointerReleased -= touch.Release;
        text.Committed -= OnCommitted;
        text.RopeEdited -= OnRopeEdited;
        text.Deinitializing -= OnDeinitializing;
        subscribed = null;
    }

    void AttachEntities()
    {
        try
        {
            selectionHandles?.Attach(this);
            magnifier?.Attach(this);
            BindCommands();
        }
        catch
        {
            Release(magnifier);
            Release(selectionHandles);
            throw;
        }
        GlyphoraSettings.Changed += OnSettingsChanged;
        entitiesAttached = true;
    }

    void DetachEntities()
    {
        if (!entitiesAttached) return;
        entitiesAttached = false;
        touch.ReleaseHandles();
        GlyphoraSettings.Changed -= OnSettingsChanged;
        DismissContextMenu();
        menu.Release();
        boundCommands?.Clear();
        Release(magnifier);
        Release(selectionHandles);
    }

    void Release(ISelectableEntity? entity)
    {
        if (entity?.Owner == this) entity.Detach();
    }

    void ApplyEntityChange(ISelectableEntity? previous, ISelectableEntity? current)
    {
        if (!entitiesAttached) return;
        Release(previous);
        current?.Attach(this);
    }

    internal void RebindHandles()
    {
        touch.ReleaseHandles();
        touch.BindHandles();
    }

    void ApplySelectionHandlesChange(ITouchHandles? previous, ITouchHandles? current)
    {
        touch.ReleaseHandles();
        ApplyEntityChange(previous, current);
        touch.BindHandles();
    }
}
