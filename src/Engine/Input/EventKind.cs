/*
 * Ties each input event to the handler interface that receives it, so that EventSystem can deliver
 * them all through one path. Execute and FindHandler ask IsHandledBy about a node's components,
 * and Execute then calls Invoke on those that agree. The data travels as plain EventData and is
 * cast back to the type the handler expects, so sender and kind must match.
 */
using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Input;

/// <summary>A kind of event together with the interface that handles it.</summary>
public abstract class EventKind
{
    public static readonly EventKind PointerEnter = Of<IPointerEnterHandler, PointerEventData>((h, d) => h.OnPointerEnter(d));
    public static readonly EventKind PointerExit = Of<IPointerExitHandler, PointerEventData>((h, d) => h.OnPointerExit(d));
    public static readonly EventKind PointerMove = Of<IPointerMoveHandler, PointerEventData>((h, d) => h.OnPointerMove(d));
    public static readonly EventKind PointerDown = Of<IPointerDownHandler, PointerEventData>((h, d) => h.OnPointerDown(d));
    public static readonly EventKind PointerUp = Of<IPointerUpHandler, PointerEventData>((h, d) => h.OnPointerUp(d));
    public static readonly EventKind PointerClick = Of<IPointerClickHandler, PointerEventData>((h, d) => h.OnPointerClick(d));
    public static readonly EventKind Scroll = Of<IScrollHandler, PointerEventData>((h, d) => h.OnScroll(d));
    public static readonly EventKind PotentialDrag = Of<IPotentialDragHandler, PointerEventData>((h, d) => h.OnPotentialDrag(d));
    public static readonly EventKind BeginDrag = Of<IBeginDragHandler, PointerEventData>((h, d) => h.OnBeginDrag(d));
    public static readonly EventKind Drag = Of<IDragHandler, PointerEventData>((h, d) => h.OnDrag(d));
    public static readonly EventKind EndDrag = Of<IEndDragHandler, PointerEventData>((h, d) => h.OnEndDrag(d));
    public static readonly EventKind Drop = Of<IDropHandler, PointerEventData>((h, d) => h.OnDrop(d));
    /// <summary>
    /// Selection kinds ask only for the base EventData, so EventSystem.Select can pass on whatever
    /// data its caller gave.
    /// </summary>
    public static readonly EventKind Select = Of<ISelectHandler, EventData>((h, d) => h.OnSelect(d));
    public static readonly EventKind Deselect = Of<IDeselectHandler, EventData>((h, d) => h.OnDeselect(d));
    public static readonly EventKind UpdateSelected = Of<IUpdateSelectedHandler, EventData>((h, d) => h.OnUpdateSelected(d));
    /// <summary>
    /// Needs AxisEventData; a plain EventData compiles but fails in the cast when a handler is
    /// invoked.
    /// </summary>
    public static readonly EventKind Move = Of<IMoveHandler, AxisEventData>((h, d) => h.OnMove(d));
    public static readonly EventKind Submit = Of<ISubmitHandler, EventData>((h, d) => h.OnSubmit(d));
    public static readonly EventKind Cancel = Of<ICancelHandler, EventData>((h, d) => h.OnCancel(d));

    /// <summary>
    /// Keeps subclasses within this assembly.
    /// </summary>
    private protected EventKind() { }

    internal abstract bool IsHandledBy(Component component);

    internal abstract void Invoke(Component component, EventData data);

    /// <summary>
    /// The type arguments are checked against the lambda here, the last place where handler and
    /// data types are known at compile time.
    /// </summary>
    static EventKind Of<THandler, TData>(Action<THandler, TData> call) where THandler : class where TData : EventData =>
        new Typed<THandler, TData>(call);

    sealed class Typed<THandler, TData>(Action<THandler, TData> call) : EventKind where THandler : class where TData : EventData
    {
        /// <summary>
        /// A disabled handler counts as absent, so FindHandler goes on to the parent node.
        /// </summary>
        internal override bool IsHandledBy(Component component) => component is THandler && component.IsActiveAndEnabled;

        /// <summary>
        /// Call it only after IsHandledBy returned true, or the cast throws. It goes through object
        /// because C# allows no direct cast from Component to an unrelated type parameter.
        /// </summary>
        internal override void Invoke(Component component, EventData data) => call((THandler)(object)component, (TData)data);
    }
}
