using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Flow;

/// <summary>Lets only players with a life into a level. Those without are offered some first.</summary>
public sealed class EnergyStartProcessor(EnergyController energyController, UIManager uiManager) : ILevelStartProcessor
{
    public int Order => 0;

    public bool CanStartLevel => energyController.CurrentEnergyCount >= 1 || energyController.IsInfinityLife;

    public Task<bool> TryStartLevel(BaseLevelData levelData, ELevelMode levelMode, CancellationToken token) => TryGetLife(token);

    /// <summary>True once the player has one.</summary>
    public async Task<bool> TryGetLife(CancellationToken token = default)
    {
        if (CanStartLevel) return true;
        var answer = new TaskCompletionSource<bool>();
        var data = new EnergyBuyPanelData { OnPanelHideEvent = isReceived => answer.TrySetResult(isReceived) };
        uiManager.ShowPanel<EnergyBuyPanel>(data).Completed += (command, isShown) =>
        {
            // A popup that was on its way already answers to somebody else.
            if (!isShown || (command as PanelCommand)?.Panel is not EnergyBuyPanel panel || !panel.IsFor(data)) data.Report(false);
        };
        await using (token.UnsafeRegister(static (source, token) => ((TaskCompletionSource<bool>)source!).TrySetCanceled(token), answer)) return await answer.Task;
    }
}
