/*
 * Models a field cell that takes hits until it opens: data with a strength, a view with the looks
 * and a controller that ties them together. Initialize shows the look for the present strength at
 * once; HitCellAsync lowers the strength and returns the view's animation. The interactable
 * variants add a button whose clicks come out as an event with the cell's data. A controller must
 * be initialized before it is hit or disposed, as both use the stored view and data.
 */
using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>A cell of a field that is cracked open: so many hits until it shows what is in it.</summary>
public class FieldCellData(int x, int y, string value, int maxStrength, int strength = 0)
{
    public int X => x;
    public int Y => y;
    public string Value => value;
    public int MaxStrength => maxStrength;
    /// <summary>
    /// Never below 0 once SetStrength has run. The constructor's default of 0 makes a cell that
    /// starts open.
    /// </summary>
    public int Strength { get; private set; } = strength;

    public void SetStrength(int value) => Strength = Math.Max(value, 0);
}

/// <summary>How a cell looks: whole, cracked or open.</summary>
public abstract class BaseFieldCellView : PoolableItem
{
    [Wired] internal Glyphora m_valueSource = null!;

    public void SetValue(string value) => m_valueSource.SetText(value);
    public void SetFontSize(float size) => m_valueSource.FontSize = size;

    public abstract void SetOpenedStateInstant();
    public abstract void SetFullStrengthStateInstant();
    public abstract void SetCrackedStateInstant(int strength);
    public abstract Task PlayOpenAnimation(CancellationToken token);
    public abstract Task PlayCrackAnimation(int strength, CancellationToken token);
}

public abstract class BaseInteractableFieldCellView : BaseFieldCellView
{
    [Wired] internal UIButtonWidget m_buttonWidget = null!;

    public UIButtonWidget ButtonWidget => m_buttonWidget;
}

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
        // Zero is tested first, so a cell with a maximum of 0 shows as open. With a maximum of 3,
        // strengths 1 and 2 are cracked, 3 and above whole.
        if (data.Strength == 0) view.SetOpenedStateInstant();
        else if (data.Strength < data.MaxStrength) view.SetCrackedStateInstant(data.Strength);
        else view.SetFullStrengthStateInstant();
    }

    public virtual Task HitCellAsync(int damage, CancellationToken token)
    {
        Data.SetStrength(Data.Strength - damage);
        // The new strength is stored before the animation starts, so the data is already current
        // while it plays. Damage of 2 on a strength of 3 cracks the cell at 1.
        return Data.Strength < 1 ? PlayOpenAnimation(token) : PlayHitAnimation(Data.Strength, token);
    }

    public virtual void Dispose()
    {
        // Clear ends the subscriptions but leaves the collection usable, which Dispose would not.
        LifeTimeDisposables.Clear();
        View.Dispose();
    }

    protected virtual Task PlayOpenAnimation(CancellationToken token) => View.PlayOpenAnimation(token);

    protected virtual Task PlayHitAnimation(int strength, CancellationToken token) => View.PlayCrackAnimation(strength, token);
}

public abstract class BaseFieldInteractableCellController<TView, TData> : BaseFieldCellController<TView, TData>
    where TView : BaseInteractableFieldCellView where TData : FieldCellData
{
    readonly Subject<TData> m_eventButtonClick = new();

    public Observable<TData> EventButtonClick => m_eventButtonClick;

    public override void Initialize(TView view, TData data)
    {
        // The base call sets Data, which a click sends, so it comes before the subscription.
        base.Initialize(view, data);
        LifeTimeDisposables.Add(view.ButtonWidget.EventButtonClick.Subscribe(_ => OnButtonClick()));
    }

    /// <summary>
    /// A click only reports the cell; the strength stays as it is until somebody calls
    /// HitCellAsync.
    /// </summary>
    protected virtual void OnButtonClick() => m_eventButtonClick.OnNext(Data);
}
