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
        foreach (var handler in boundHandlers.ToArray()) handler.Attach(Editable);
    }

    protected override void OnDisable()
    {
        Editable.CaretContextChanged -= OnCaretContextChanged;
        foreach (var handler in boundHandlers.ToArray()) handler.Detach();
    }

    void BindHandlers() => boundHandlers.Reconcile(HasChangeSink ? handlers : null);

    void DisconnectHandler(CaretContextHandler handler)
    {
        if (handler.Owner == this) handler.SetOwner(null);
    }

    void ApplyHandlersChange()
    {
        BindHandlers();
        OnHandlerStructureChanged();
    }

    void OnCaretContextChanged(CaretContext context)
    {
        foreach (var handler in boundHandlers.ToArray()) handler.OnContextChanged(context);
        ContextChanged?.Invoke(context);
    }
}
