using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Events.Fireworks;

public sealed class FireworksExpiredPanel : BaseEventFinishPanel
{
    [Wired] internal FireworksBoxWidget m_fireworksBox = null!;

    [Inject] FireworksDataModel Model { get; set; } = null!;
    [Inject] FireworksProvider Provider { get; set; } = null!;

    protected override void InitializePanel()
    {
        m_fireworksBox.ShowInstant(Model.Data.CurrentProgress, Provider.GetLevelsToActivateBooster());
        base.InitializePanel();
    }
}

sealed class FireworksExpiredPanelTemplate : Template<FireworksExpiredPanel>
{
    protected override Node Build(FireworksExpiredPanel panel) => EventKit.TimeIsUp(panel, FireworksKit.Box(out panel.m_fireworksBox));
}
