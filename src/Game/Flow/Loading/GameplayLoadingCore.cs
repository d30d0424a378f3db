using Zarnock.Engine.Loop;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Flow;

/// <summary>Covers the screen while a level is being built.</summary>
public interface IGameplayLoadingCore
{
    /// <summary>Ends when nothing can be seen any more of what was there.</summary>
    Task ShowLoading();

    /// <summary>Begins to uncover the screen. Nobody has to wait for that.</summary>
    Task HideLoading();
}

public sealed class GameplayLoadingCore(UIManager uiManager, IRaycastBlockerService raycastBlockerService) : IGameplayLoadingCore
{
    public Task ShowLoading()
    {
        // They stand above the menu, and would be seen through the cover while the menu itself fades.
        uiManager.HidePanel<MenuCountersPanel>();
        var shown = new TaskCompletionSource();
        var command = uiManager.ShowPanel<GameplayLoadingPanel>(new GameplayLoadingPanelData(() => shown.TrySetResult()));
        // A cover that can't be shown must not keep the player from his level.
        return raycastBlockerService.BlockDuring(Task.WhenAny(shown.Task, command.Ended));
    }

    public Task HideLoading()
    {
        GameHost.Current.Platform.Tidy();
        uiManager.HidePanel<GameplayLoadingPanel>();
        return Task.CompletedTask;
    }
}
