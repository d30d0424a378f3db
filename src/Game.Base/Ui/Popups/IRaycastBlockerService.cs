namespace Zarnock.Game.Ui.Popups;

/// <summary>Keeps the player from touching anything while something must not be disturbed.</summary>
public interface IRaycastBlockerService
{
    bool IsBlocking { get; }

    void ShowRaycastBlocker();

    /// <summary>Lets touches through again, however often they were blocked.</summary>
    void HideRaycastBlocker();

    /// <summary>Blocks touches until <see cref="HideByCounter"/> was called as often as this.</summary>
    void ShowByCounter();
    void HideByCounter();

    /// <summary>Blocks touches until something has ended, whatever others block or let through meanwhile.</summary>
    Task BlockDuring(Task work);
}
