/*
 * Invites the player to a constellation event by adding its picture to the usual campaign
 * invitation. The picture is the first one in the reward that belongs to the event's stored data.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Stars;

/// <summary>Shows the points of the constellation that is to be drawn.</summary>
public sealed class StarsInvitationPanel : CampaignInvitationPanel
{
    [Wired] internal Node m_pictureParent = null!;

    [Inject] EventPictureWidgetFactory PictureFactory { get; set; } = null!;
    [Inject] RewardEventController Rewards { get; set; } = null!;

    protected override void ShowEvent(EventStorageData data, bool isNew)
    {
        base.ShowEvent(data, isNew);
        // Progress 0 leaves every number visible and the line undrawn. Without a reward, or with
        // an empty list of ids, the pattern fails and the invitation appears without a picture.
        if (Rewards.GetReward(data.EventName, data.RewardConfigId)?.GetPictureIds() is [var id, ..]) PictureFactory.CreatePicture(id, m_pictureParent).Initialize(0);
    }
}

sealed class StarsInvitationPanelTemplate : Template<StarsInvitationPanel>
{
    protected override Node Build(StarsInvitationPanel panel) => panel.Build(panel.m_pictureParent = new("Picture", rect: UiRect.Box(100, EventPictureTemplate.Size)));
}

sealed class StarsEnterButtonTemplate() : CurrencyEnterButtonTemplate("star");
