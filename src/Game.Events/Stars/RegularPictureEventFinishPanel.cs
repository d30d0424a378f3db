using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Events.Stars;

/// <summary>Shows how far the picture had come when the time was up.</summary>
public sealed class RegularPictureEventFinishPanel : BaseEventFinishPanel
{
    [Wired] internal Node m_pictureParent = null!;

    [Inject] EventPictureWidgetFactory PictureFactory { get; set; } = null!;

    protected override void InitializePanel()
    {
        var (data, reward) = (GetEventData(), GetRewardConfig());
        base.InitializePanel();
        if (data is null || reward?.GetPictureIds() is not [var id, ..]) return;
        // Also with what was gathered since the player looked last: the words below count it, too.
        data.CountCurrency();
        PictureFactory.CreatePicture(id, m_pictureParent).Initialize(data.CurrentProgress);
    }
}

sealed class RegularPictureEventFinishPanelTemplate : Template<RegularPictureEventFinishPanel>
{
    protected override Node Build(RegularPictureEventFinishPanel panel) =>
        EventKit.TimeIsUp(panel, panel.m_pictureParent = new("Picture", rect: UiRect.Box(100, EventPictureTemplate.Size)), reached: "event.gathered");
}
