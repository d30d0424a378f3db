using Zarnock.Engine.Composition;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Screens;

/// <summary>A presentation that takes part from its first moment to its last.</summary>
public abstract class GamePanelActivationElement(IGamePanelActivationElementsContainer container) : IGamePanelActivationElement, IInitializable, ILateDisposable
{
    public abstract int ActivationOrder { get; }
    public abstract bool CanShow(GamePanelActivationData data);
    public abstract Task ShowElement(GamePanelActivationData data);

    public virtual void Initialize() => container.RegisterElement(this);
    public virtual void LateDispose() => container.UnRegisterElement(this);

    /// <summary>Ends when the panel says so, or can't be shown.</summary>
    protected static Task ShowPreviewPanel<T>(UIManager uiManager, GamePanelActivationData data) where T : BaseLevelPreviewPanel =>
        ShowPanel<T>(uiManager, end => new BaseLevelPreviewPanelData(data.ShowTrigger, data.LevelData, end));

    /// <param name="describe">Makes the panel's data, from what the panel is to call at its end.</param>
    protected static Task ShowPanel<T>(UIManager uiManager, Func<Action, UIPanelData> describe) where T : AbstractUiPanel
    {
        var ended = new TaskCompletionSource();
        uiManager.ShowPanel<T>(describe(End)).Completed += (_, isShown) =>
        {
            if (!isShown) End();
        };
        return ended.Task;

        void End() => ended.TrySetResult();
    }
}
