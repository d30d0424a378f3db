using System.Numerics;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.UI;

namespace Halvane;

// Mouse and pen. A press selects at once: one places the caret, two take a word, three a paragraph.
partial class GlyphoraSelectable : IPointerMoveHandler, IPointerExitHandler, IScrollHandler
{
    /// <summary>How far a notch of the wheel scrolls: as far as in a <see cref="ScrollRect"/>.</summary>
    const float WheelStep = 120;

    TapChain clickChain;

    public static float MultiClickMaxInterval { get => GlyphoraSettings.MultiClickInterval; set => GlyphoraSettings.MultiClickInterval = value; }
    public static float MultiClickMaxDistance { get => GlyphoraSettings.MultiClickSlopDp; set => GlyphoraSettings.MultiClickSlopDp = value; }

    internal static double Now => GameHost.Current.Time.UnscaledNow;

    // For those who bring gestures of their own.

    public void HandlePrimaryClick(in TextHitResult hit, Vector2 screenPoint, PointerModifiers modifiers)
    {
        if (!hit.hit) return;
        var index = ToSourcePos(hit.cluster, MarkupViewStick.Before);
        HandlePressGesture((index, CaretAffinity.Downstream), index, screenPoint, modifiers);
    }

    public void DispatchTap(int index) => PlaceCaret((index, CaretAffinity.Downstream));

    public void DispatchDoubleTap(int index)
    {
        // On an empty line. Nobody would see its end selected, and the next letter would join two lines.
        if (IsLineEnd(ToVisiblePos(index))) PlaceCaret((index, CaretAffinity.Downstream));
        else SelectWord(index);
        ArmWordDrag();
    }

    public void DispatchTripleTap(int index)
    {
        SelectParagraph(index);
        draggedWord = null;
    }

    /// <summary>Scrolls the text as far as it goes that way, and then what it lies in.</summary>
    public void HandleScroll(PointerEventData data)
    {
        if (TextComponent is not { } text) return;
        var (x, y) = (-WheelStep * data.ScrollDelta.X, -WheelStep * data.ScrollDelta.Y);
        var scrollsItself = !text.HasExternalScroll && text.Viewport.GoesOn(x, y);
        // A view on the same node gets the wheel, too.
        if (GetComponent<GlyphoraDocumentView>() is not { IsActiveAndEnabled: true })
        {
            if (!scrollsItself && EventSystem.FindHandler(Node.Parent, EventKind.Scroll) is { } outer) PointerForward.To(outer, data, EventKind.Scroll);
            else text.ScrollDocumentBy(x, y);
        }
        touch.IsMenuWanted = false;
        touch.Reconcile();
    }

    /// <summary>Forgets every gesture that is under way.</summary>
    public void ResetGestureState()
    {
        touch.End();
        EndDrag();
        ReleaseFrameTick();
        // The parent gets the rest of its drag directly, as a list does whose cell has left the view. One that went too has passed it on already.
        if (dragRoute is DragRoute.Parent && forwardedDrag?.DragNode == Node) forwardedDrag.DragNode = parentDragReceiver;
        (clickChain, dragRoute, parentDragReceiver) = (default, DragRoute.None, null);
    }

    void IScrollHandler.OnScroll(PointerEventData data) => HandleScroll(data);

    void IPointerMoveHandler.OnPointerMove(PointerEventData data)
    {
        if (editingLayer is not null || TextComponent is not { } text) return;
        var isOverText = data.CurrentRaycast.Node == Node && text.IsOverText(data.Position, text.EventCameraOf(data));
        Cursors.Set(this, isOverText ? CursorType.Text : CursorType.Default);
    }

    void IPointerExitHandler.OnPointerExit(PointerEventData data) => Cursors.Clear(this);

    /// <summary>A plain text lets pointers through to what lies beneath it; one that can be selected doesn't.</summary>
    void OnPointerRouting(TextPointerRoutingQuery query)
    {
        if (!subscribed!.PointerRoutingProfile.IsAssigned) query.Profile = default;
    }

    void OnPointerPressed(TextPointerEvent press)
    {
        if (press.Consumed)
        {
            draggedWord = null;
            return;
        }
        var (point, modifiers) = (press.ScreenPosition, press.Modifiers);
        pointerCamera = press.EventCamera;
        if (press.Kind is PointerKind.Touch)
        {
            touch.Press(point, !press.KeepsLongPress);
            return;
        }
        touch.End();
        DismissContextMenu();
        GlyphoraFocusable.SelectPressed(Node);
        editingLayer?.BeginPointerGesture();
        HandlePressGesture(CaretAt(point), WordAt(point), point, modifiers);
        editingLayer?.Activate(true);
    }

    void HandlePressGesture((int Index, CaretAffinity Affinity) caret, int word, Vector2 point, PointerModifiers modifiers)
    {
        if ((modifiers & PointerModifiers.Shift) != 0)
        {
            // The word of an earlier double click has no say in this drag, unless it is still what is selected.
            if (draggedWord != (Selection.Start, Selection.End)) draggedWord = null;
            ExtendSelection(caret.Index, caret.Affinity, SelectionEvents.Extend);
            clickChain.Reset();
            return;
        }
        switch (clickChain.Advance(point, Now, MultiClickMaxInterval, GestureMetrics.SlopPx(MultiClickMaxDistance, TextComponent?.Canvas)))
        {
            case 1:
                draggedWord = null;
                PlaceCaret(caret);
                break;
            case 2:
                DispatchDoubleTap(word);
                break;
            default:
                SelectParagraph(caret.Index);
                // Kept as a word is: a hand that moves in the third click would be left with less.
                ArmWordDrag();
                clickChain.Reset();
                break;
        }
    }

    internal void PlaceCaret((int Index, CaretAffinity Affinity) caret) => SetCaret(caret.Index, caret.Affinity, SelectionEvents.Pointer);

    internal void PlaceCaretAt(Vector2 screenPoint) => PlaceCaret(CaretAt(screenPoint));

    int HitToCaret(int rendered) => editingLayer?.RenderedToCaret(rendered) ?? ToSourcePos(rendered, MarkupViewStick.Before);

    /// <summary>
    /// The character that a point lies on, for whoever wants its word: the caret would stand behind the last letter, where the next word begins. Beside the
    /// text it's the place of the caret all the same.
    /// </summary>
    internal int CharacterAt(Vector2 screenPoint) => HitToCaret(RenderedCharacterAt(screenPoint));

    /// <summary>A character of the word that a point means: behind a line, its last one.</summary>
    internal int WordAt(Vector2 screenPoint)
    {
        var text = TextComponent!;
        if (text.HitTestRange(screenPoint, TextCamera, maxDistance: 0) is { hit: true, cluster: var cluster }) return HitToCaret(cluster);
        var place = text.HitTestCaret(screenPoint, TextCamera, out var isUpstream);
        if (isUpstream || IsSpace(place))
            while (place > 0 && !IsLineEnd(place - 1) && IsSpace(--place)) { }
        return HitToCaret(place);

        bool IsSpace(int rendered) => rendered < RenderedCodepoints.Length && SelectionWordBreak.Classify(RenderedCodepoints[rendered]) is WordCharClass.Whitespace;
    }

    bool IsLineEnd(int rendered) => (uint)rendered < (uint)RenderedCodepoints.Length && UnicodeData.IsMandatoryBreakChar(RenderedCodepoints[rendered]);

    internal int RenderedCharacterAt(Vector2 screenPoint) =>
        TextComponent!.HitTestRange(screenPoint, TextCamera, maxDistance: 0) is { hit: true, cluster: var cluster } ? cluster : TextComponent.HitTestCaret(screenPoint, TextCamera);

    internal (int Index, CaretAffinity Affinity) CaretAt(Vector2 screenPoint)
    {
        var rendered = TextComponent!.HitTestCaret(screenPoint, TextCamera, out var isUpstream);
        return (HitToCaret(rendered), isUpstream ? CaretAffinity.Upstream : CaretAffinity.Downstream);
    }
}
