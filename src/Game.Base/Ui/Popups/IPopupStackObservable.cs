namespace Zarnock.Game.Ui.Popups;

/// <summary>A feature that has popups for the menu. It is asked when the menu is shown.</summary>
public interface IPopupStackObserver
{
    /// <summary>The higher, the earlier it is asked.</summary>
    int StackPriority { get; }

    /// <summary>Adds its popups to the stack.</summary>
    Task UpdatePopupStack();
}

public interface IPopupStackObservable
{
    void AddObserver(IPopupStackObserver observer);
    void RemoveObserver(IPopupStackObserver observer);
    Task NotifyObservers();
}
