/*
 * Pairs a field cell's data with its view: Initialize stores both and shows the still look that
 * fits the strength, then each hit lowers the strength in the data and plays the animation for
 * what is left. Initialize must run first, since hits and Dispose use the stored view and data.
 */
using R3;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>Keeps a cell's look true to its strength.</summary>
public abstract class BaseFieldCellController<TView, TData> : IDisposable where TView : BaseFieldCellView where TData : FieldCellData
{
    protected TView View { get; private set; } = null!;
    public TData Data { get; private set; } = null!;
    protected CompositeDisposable LifeTimeDisposables { get; } = [];

    public virtual void Initialize(TView view, TData data)
    {
        (View, Data) = (view, data);
        view.SetValue(data.Value);
        if (data.Strength == 0) view.SetOpenedStateInstant();
        else if (data.Strength < data.MaxStrength) view.SetCrackedStateInstant(data.Strength);
        else view.SetFullStrengthStateInstant();
    }

    public virtual Task HitCellAsync(int damage, CancellationToken token)
    {
        // SetStrength stops at 0, so a hit of 5 on a strength of 2 leaves 0 and opens the cell.
        Data.SetStrength(Data.Strength - damage);
        return Data.Strength < 1 ? PlayOpenAnimation(token) : PlayHitAnimation(Data.Strength, token);
    }

    public virtual void Dispose()
    {
        LifeTimeDisposables.Clear();
        View.Dispose();
    }

    protected virtual Task PlayOpenAnimation(CancellationToken token) => View.PlayOpenAnimation(token);

    protected virtual Task PlayHitAnimation(int strength, CancellationToken token) => View.PlayCrackAnimation(strength, token);
}
