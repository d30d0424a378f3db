using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Events.Fireworks;

public sealed class FireworksInvitationPanel : CampaignInvitationPanel;

sealed class FireworksInvitationPanelTemplate : Template<FireworksInvitationPanel>
{
    protected override Node Build(FireworksInvitationPanel panel)
    {
        var picture = FireworksKit.Box(out var box);
        box.ShowInstant(current: 1, max: 1);
        return panel.Build(picture);
    }
}
