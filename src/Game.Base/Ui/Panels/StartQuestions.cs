using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Ui.Panels;

/// <summary>Popups that the start waits for.</summary>
public static class StartQuestions
{
    public static Node OverLoadingScreen(this Node root, AbstractUiPanel panel)
    {
        panel.m_layerOrder = CoreLoaderTemplate.SortingOrder + 1;
        return root;
    }

    /// <summary>Lets the splash play to its end, shows a panel, and ends when that is gone again. The answer is in its data.</summary>
    /// <exception cref="InvalidOperationException">It can't be shown.</exception>
    public static async Task AskAtStart<T>(this UIManager uiManager, UIPanelData data, CancellationToken token) where T : AbstractUiPanel
    {
        await Wait.Until(static () => !CoreLoader.IsSplashShown, token);
        var panel = await uiManager.ShowPanelType<T>(data, token: token) ?? throw new InvalidOperationException($"{typeof(T).Name} can't be shown.");
        // Who has hurried the splash on has not read it yet.
        ArrivalGuard.PutOver(panel.Node);
        await Wait.Until(() => panel.IsDestroyed, token);
    }
}
