/*
 * Passes each change of the caret's context on to a list of handlers, then to the subscribers of
 * its own event. Binding makes the behavior the owner of a handler; enabling it attaches the
 * handlers to the editable, and disabling it detaches them. A change to the list binds anew before
 * it is reported.
 */
namespace Halvane;

[TypeGroup("Field", 4), TypeDescription("Caret context: composable handlers reacting to the styles at the caret (toolbar state)")]
public sealed partial class CaretContextBehavior : InputBehavior
{
    [StateList(nameof(ApplyHandlersChange), Owned = true, AllowNullItems = false, AllowDuplicateReferences = false)]
    TypedList<CaretContextHandler> handlers = [];

    readonly ReferenceBinding<CaretContextHandler> boundHandlers;

    public CaretContextBehavior() => boundHandlers = new(handler => handler.SetOwner(this), DisconnectHandler);

    /// <summary>Raised when all handlers have seen it.</summary>
    public event Action<CaretContext>? ContextChanged;

    internal void OnHandlerStructureChanged() => NotifyStructureChanged(Members.Handlers);

    protected override void OnChangeSinkChanged(IInputBehaviorChangeSink? previous, IInputBehaviorChangeSink? current) => BindHandlers();

    protected override void OnEnable()
    {
        Editable.CaretContextChanged += OnCaretContextChanged;
        Tell(handler => handler.Attach(Editable));
    }

    protected override void OnDisable()
    {
        Editable.CaretContextChanged -= OnCaretContextChanged;
        foreach (var handler in boundHandlers.ToArray()) handler.Detach();
    }

    /// <summary>Each may have those behind it removed, and the behavior too.</summary>
    void Tell(Action<CaretContextHandler> tell)
    {
        foreach (var handler in boundHandlers.ToArray())
            if (handler.Owner == this) tell(handler);
    }

    /// <summary>
    /// Handlers have an owner only while the behavior itself has a change sink; without one, null
    /// is passed in place of the list.
    /// </summary>
    void BindHandlers() => boundHandlers.Reconcile(HasChangeSink ? handlers : null);

    void DisconnectHandler(CaretContextHandler handler)
    {
        // A handler that has gone to another behavior by now keeps its new owner.
        if (handler.Owner == this) handler.SetOwner(null);
    }

    void ApplyHandlersChange()
    {
        // Binding comes first, so that whoever hears of the change finds the owners up to date.
        BindHandlers();
        OnHandlerStructureChanged();
    }

    void OnCaretContextChanged(CaretContext context)
    {
        Tell(handler => handler.OnContextChanged(context));
        ContextChanged?.Invoke(context);
    }
}
