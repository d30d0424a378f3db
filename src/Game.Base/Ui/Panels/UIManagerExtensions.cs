using Zarnock.Engine.Tasks;

namespace Zarnock.Game.Ui.Panels;

public static class UIManagerExtensions
{
    /// <summary>Ends when the panel has gone again, however soon that is, or could not be shown.</summary>
    public static async Task ShowUntilGone<T>(this UIManager uiManager, UIPanelData data) where T : AbstractUiPanel
    {
        var answered = new TaskCompletionSource();
        uiManager.ShowPanel<T>(data).Completed += (_, _) => answered.TrySetResult();
        await answered.Task;
        await Wait.Until(() => uiManager.TryGetPanel<T>() is null);
    }
}
