/*
 * Registers itself as an observer of the popup stack after loading, and at each UpdatePopupStack
 * adds its popup if the conditions hold at that moment. Subclasses supply the condition and the
 * popup's data.
 */
using Zarnock.Game.App;
using Zarnock.Game.Ui.Conditions;

namespace Zarnock.Game.Ui.Popups;

/// <summary>Adds one popup to the stack of the menu whenever a condition holds.</summary>
public abstract class BasePopupAutoPresenter(IPopupStackObservable stackObservable, PopupStackManager popupStackManager) : IAppPostLoadInit, IPopupStackObserver
{
    readonly CompositeCondition m_conditions = new();

    public virtual int Order => 0;
    public virtual int StackPriority => 0;

    /// <summary>
    /// An override has to call this one, or the presenter is neither registered nor given its
    /// condition.
    /// </summary>
    public virtual void PostLoadInit()
    {
        stackObservable.AddObserver(this);
        CreateCondition()?.AddTo(m_conditions);
    }

    public virtual Task UpdatePopupStack()
    {
        // The data is created only once the conditions hold, so CreatePopupStackData can build on
        // them.
        if (m_conditions.IsAvailable) popupStackManager.AddPopupToStack(CreatePopupStackData());
        return Task.CompletedTask;
    }

    /// <summary>Null for always.</summary>
    protected abstract BaseCondition? CreateCondition();

    protected abstract PopupStackData CreatePopupStackData();
}
