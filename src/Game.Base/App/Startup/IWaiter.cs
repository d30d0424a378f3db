namespace Zarnock.Game.App;

/// <summary>A step of the start that must be over before the modules load. They run one after another.</summary>
public interface IWaiter : IOrder
{
    /// <summary>Without this step the game must not be entered. When any other step fails, the start goes on without it.</summary>
    bool IsEssential => false;

    /// <summary>A fresh command each time, or null when there is nothing to do.</summary>
    AbstractCommand? GetWaiter();
}
