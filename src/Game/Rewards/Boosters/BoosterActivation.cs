using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Flow;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Rewards;

/// <summary>Shows boosters arrive, one at a time however many are asked for at once.</summary>
public sealed class BoosterActivation(Container container)
{
    Task m_last = Task.CompletedTask;

    /// <summary>Ends when the booster's panel has gone, or could not be shown.</summary>
    public async Task ActivateBooster(BaseGameBoosterConfig config, Action? onActivated, Action? onUsed)
    {
        var (previous, closed) = (m_last, new TaskCompletionSource());
        m_last = closed.Task;
        try
        {
            await previous;
            if (config.Panel is { } type)
            {
                var show = container.Resolve<UIManager>().ShowPanel(type, new GameBoosterActivationPanelData(config, onActivated, onUsed));
                await Wait.Until(() => show.IsCompleted && !EngineObject.Exists(show.Panel));
                return;
            }
            onActivated?.Invoke();
            onUsed?.Invoke();
        }
        finally
        {
            closed.SetResult();
        }
    }
}

/// <summary>A level's boosters come when it has told what else is special about it.</summary>
public sealed class LevelBoosterActivationElement(IGamePanelActivationElementsContainer container, LevelBoosterCore levelBoosterCore) : GamePanelActivationElement(container)
{
    public override int ActivationOrder => 60;

    public override bool CanShow(GamePanelActivationData data) =>
        data.ShowTrigger != ELevelPreviewTrigger.ChangeFieldSize && levelBoosterCore.GetActivatedLevelBoosters().Count > 0;

    public override Task ShowElement(GamePanelActivationData data) => levelBoosterCore.ActivateLocalBoosters();
}
