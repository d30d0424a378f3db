namespace Zarnock.Game.Screens;

/// <summary>A short presentation over the board, such as that of a new kind of lock.</summary>
public interface IGamePanelActivationElement
{
    bool CanShow(GamePanelActivationData data);

    /// <summary>Ends when the next one may come.</summary>
    Task ShowElement(GamePanelActivationData data);

    /// <summary>The lower the sooner.</summary>
    int ActivationOrder { get; }
}
