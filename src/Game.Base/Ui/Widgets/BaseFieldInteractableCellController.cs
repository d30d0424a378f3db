/*
 * Adds a button to the field cell: the view exposes a wired button, and the controller turns its
 * clicks into events that carry the cell's data.
 */
using R3;
using Zarnock.Engine;

namespace Zarnock.Game.Ui.Widgets;

public abstract class BaseInteractableFieldCellView : BaseFieldCellView
{
    [Wired] internal UIButtonWidget m_buttonWidget = null!;

    public UIButtonWidget ButtonWidget => m_buttonWidget;
}

public abstract class BaseFieldInteractableCellController<TView, TData> : BaseFieldCellController<TView, TData>
    where TView : BaseInteractableFieldCellView where TData : FieldCellData
{
    readonly Subject<TData> m_eventButtonClick = new();

    public Observable<TData> EventButtonClick => m_eventButtonClick;

    public override void Initialize(TView view, TData data)
    {
        base.Initialize(view, data);
        // Held in LifeTimeDisposables, so the base Dispose ends the subscription before it
        // disposes the view.
        LifeTimeDisposables.Add(view.ButtonWidget.EventButtonClick.Subscribe(_ => OnButtonClick()));
    }

    protected virtual void OnButtonClick() => m_eventButtonClick.OnNext(Data);
}
