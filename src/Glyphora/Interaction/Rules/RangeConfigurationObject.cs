namespace Halvane;

/// <summary>
/// A part of what tells ranges how to behave. Parts form a tree: a change anywhere reaches those who listen at the top. Nobody listens inside a
/// tree without listeners.
/// </summary>
[StateHierarchy]
public abstract partial class RangeConfigurationObject
{
    Action? configurationChanged;
    ReferenceBinding<RangeConfigurationObject>? boundChildren;
    int updateDepth;
    bool updatePending;

    public bool HasConfigurationListeners => configurationChanged is not null;

    public void AddConfigurationListener(Action listener)
    {
        ArgumentNullException.ThrowIfNull(listener);
        var isFirst = !HasConfigurationListeners;
        configurationChanged += listener;
        if (isFirst) OnConfigurationBound();
    }

    public void RemoveConfigurationListener(Action listener)
    {
        if (!HasConfigurationListeners) return;
        configurationChanged -= listener;
        if (!HasConfigurationListeners) OnConfigurationUnbound();
    }

    /// <summary>Until the matching end, changes are only noted, and announced once then.</summary>
    public void BeginConfigurationUpdate() => updateDepth++;

    public void EndConfigurationUpdate()
    {
        if (updateDepth == 0) throw new InvalidOperationException("A range configuration update ended without a matching begin.");
        if (--updateDepth > 0 || !updatePending) return;
        updatePending = false;
        configurationChanged?.Invoke();
    }

    protected void NotifyConfigurationChanged()
    {
        if (updateDepth > 0) updatePending = true;
        else configurationChanged?.Invoke();
    }

    /// <summary>The parts that are kept in a list, which may change.</summary>
    private protected virtual IReadOnlyList<RangeConfigurationObject?>? ListedChildren => null;

    protected virtual void OnConfigurationBound() => BindListedChildren();
    protected virtual void OnConfigurationUnbound() => boundChildren?.Clear();

    /// <summary>What follows a change of <see cref="ListedChildren"/>.</summary>
    private protected void ApplyBoundChildrenChange()
    {
        if (HasConfigurationListeners) BindListedChildren();
        NotifyConfigurationChanged();
    }

    void BindListedChildren()
    {
        if (ListedChildren is { } children) (boundChildren ??= new(BindConfigurationChild, UnbindConfigurationChild)).Reconcile(children);
    }

    /// <summary>Listens to a part; anything else than a part is let be.</summary>
    protected void BindConfigurationChild(object? child) => (child as RangeConfigurationObject)?.AddConfigurationListener(NotifyConfigurationChanged);

    protected void UnbindConfigurationChild(object? child) => (child as RangeConfigurationObject)?.RemoveConfigurationListener(NotifyConfigurationChanged);

    protected void BindConfigurationChildren<T>(IReadOnlyList<T>? children)
    {
        for (var i = 0; i < children?.Count; i++) BindConfigurationChild(children[i]);
    }

    protected void UnbindConfigurationChildren<T>(IReadOnlyList<T>? children)
    {
        for (var i = 0; i < children?.Count; i++) UnbindConfigurationChild(children[i]);
    }

    /// <summary>What follows the change of a member that holds a part.</summary>
    protected void ApplyConfigurationChildChange(object? previous, object? current)
    {
        if (HasConfigurationListeners)
        {
            UnbindConfigurationChild(previous);
            BindConfigurationChild(current);
        }
        NotifyConfigurationChanged();
    }
}
