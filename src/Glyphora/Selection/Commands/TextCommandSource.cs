namespace Halvane;

/// <summary>Gives the menu of a selection one entry or several.</summary>
[StateHierarchy, StateSource, TypeMenuSuffix("TextCommand", "Command")]
public abstract partial class TextCommandSource
{
    [NonSerialized] Action? nestedChanged;

    /// <summary>Something that the entries depend on has changed, as a title. It is watched only while somebody listens.</summary>
    public event Action NestedChanged
    {
        add
        {
            if (nestedChanged is null) ObserveNested(true);
            nestedChanged += value;
        }
        remove
        {
            if (nestedChanged is not null && (nestedChanged -= value) is null) ObserveNested(false);
        }
    }

    /// <summary>Running an entry gives the selection to somebody else: a menu must not collapse it afterwards.</summary>
    public virtual bool HandsOffSelection => false;

    protected bool IsNestedObserved => nestedChanged is not null;

    public abstract void AddEntries(in TextCommandContext context, TextMenuEntries entries);

    /// <param name="context">What it acts on.</param>
    /// <param name="variant">The entry's <see cref="TextMenuEntry.Variant"/>.</param>
    public abstract void RunEntry(in TextCommandContext context, int variant);

    protected virtual void ObserveNested(bool observe) { }

    protected void RaiseNestedChanged() => nestedChanged?.Invoke();
}
