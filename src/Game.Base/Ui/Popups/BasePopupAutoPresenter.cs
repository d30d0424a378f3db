using Zarnock.Game.App;
using Zarnock.Game.Ui.Conditions;

namespace Zarnock.Game.Ui.Popups;

/// <summary>Adds one popup to the stack of the menu whenever a condition holds.</summary>
public abstract class BasePopupAutoPresenter(IPopupStackObservable stackObservable, PopupStackManager popupStackManager) : IAppPostLoadInit, IPopupStackObserver
{
    BaseCondition? m_condition;

    public virtual int Order => 0;
    public virtual int StackPriority => 0;

    public virtual void PostLoadInit()
    {
        stackObservable.AddObserver(this);
        m_condition = CreateCondition();
    }

    public virtual Task UpdatePopupStack()
    {
        if (m_condition is null or { IsAvailable: true }) popupStackManager.AddPopupToStack(CreatePopupStackData());
        return Task.CompletedTask;
    }

    /// <summary>Null for always.</summary>
    protected abstract BaseCondition? CreateCondition();

    protected abstract PopupStackData CreatePopupStackData();
}
