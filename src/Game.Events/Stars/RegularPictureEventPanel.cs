/*
 * Runs the event panel around a line picture: it creates the picture of the first picture id in
 * the reward, shows the recorded progress, and supplies the animations that the base class asks
 * for. When the reward is applied, the picture goes into the player's collection and the event is
 * finished.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;

namespace Zarnock.Game.Events.Stars;

/// <summary>The event in which tokens draw a picture, which is then the player's.</summary>
public sealed class RegularPictureEventPanel : BaseCurrencyEventPanel
{
    [Wired] internal Node m_pictureParent = null!;
    /// <summary>
    /// Stays null when the reward names no picture; the panel then works without one.
    /// </summary>
    EventPictureWidget? m_picture;

    [Inject] EventPictureWidgetFactory PictureFactory { get; set; } = null!;
    [Inject] CollectionController Collection { get; set; } = null!;
    [Inject] GameTime Time { get; set; } = null!;

    protected override void InitializePanelElements()
    {
        if (GetRewardConfig()?.GetPictureIds() is [var id, ..]) m_picture = PictureFactory.CreatePicture(id, m_pictureParent);
        m_picture?.Initialize(Record.CurrentProgress);
        base.InitializePanelElements();
    }

    /// <summary>
    /// Progress may exceed the goal, but the line ends at 1, so 1.2 is drawn as 1. An empty
    /// sequence stands in for a missing picture, so that the caller still gets a tween.
    /// </summary>
    protected override Tween PlayPictureAnimation() => m_picture?.GetTweenPictureAnimation(Math.Min(Record.CurrentProgress, 1)) ?? new Sequence();
    protected override Tween PlayCompletedAnimation() => m_picture?.PlayCompletedPictureAnimation() ?? new Sequence();

    protected override void SetCompletedState()
    {
        m_picture?.SetCompletedState();
        base.SetCompletedState();
    }

    protected override void ApplyReward()
    {
        base.ApplyReward();
        if (GetRewardConfig() is { } reward)
        {
            if (reward.GetPictureIds() is [var id, ..]) Collection.SaveCollectionPicture(new() { PictureId = id, ReceiveDate = Time.UtcNow });
            ItemAnalytics.SendGetItemAnalyticsEvent(reward.Rewards, "free", GetAnalyticsPlacement(), "");
        }
        // Outside the test, so an event without a reward config is finished, too.
        FinishEvent(sendCompletedEvent: true);
    }
}

sealed class RegularPictureEventPanelTemplate : CurrencyEventPanelTemplate<RegularPictureEventPanel>
{
    protected override Node Prize(RegularPictureEventPanel panel) => panel.m_pictureParent = new("Picture", rect: UiRect.Box(100, EventPictureTemplate.Size));
}
