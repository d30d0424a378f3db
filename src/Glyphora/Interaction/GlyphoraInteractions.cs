using System.Diagnostics.CodeAnalysis;
using Zarnock.Engine;
using Zarnock.Engine.Input;

namespace Halvane;


public enum RangeGestureCompatibility : byte { None, TextSelection, ParentScroll }

/// <summary>Whether a range has taken a drag, and what may go on beside it.</summary>
public readonly record struct RangeGestureArbitration(bool claimed, RangeGestureCompatibility compatibility);

/// <summary>The interactive ranges of a text.</summary>
[Unfinished("no text has one; must call GlyphoraFocusable.Sync when its targets change")]
public sealed class GlyphoraInteractions
{
    public bool HasTargets => false;

    public static bool TryGet(GlyphoraBase text, [NotNullWhen(true)] out GlyphoraInteractions? interactions) => (interactions = null) is not null;

    public void Blur() { }
    internal void OnHostSelected() { }
    internal void OnHostDeselected() { }
    internal bool OnHostMove(MoveDirection direction) => false;
    internal bool OnHostMove(bool previous) => false;
    internal bool OnHostSubmit() => false;
    internal RangeGestureArbitration OnHostDrag(PointerEventData data) => default;
    internal void OnHostDragEnded(PointerEventData data) { }
}
