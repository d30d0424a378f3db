using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Duels;

/// <param name="onResultAction">Told whether the player gives up.</param>
public sealed class DuelTowersLevelExitPopupPanelData(Action<bool> onResultAction) : UIPanelData
{
    Action<bool>? m_onResultAction = onResultAction;

    /// <summary>The first answer counts.</summary>
    public void FireResultAction(bool result)
    {
        var answer = m_onResultAction;
        m_onResultAction = null;
        answer?.Invoke(result);
    }
}
