using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events;

/// <summary>Invites to an event with a picture of what there is to see or to win.</summary>
public abstract class PictureInvitationPanel : EventInvitationPanel
{
    protected override int EventPanelPriority => 30;
    protected override bool IsExplainedLater => true;

    protected override void ShowEvent(EventStorageData data, bool isNew) => m_timerWidget.Initialize(data);

    internal Node Build(Node picture) =>
        Build(Kit.Text("", 60, out m_messageText, FontWeight.ExtraBold, rect: UiRect.Box(100, 84)).OneLine(), picture);
}

/// <summary>Shows the picture of the book's first chapter.</summary>
public sealed class BookInvitationPanel : PictureInvitationPanel
{
    [Wired] internal EventIllustrationLoaderWidget m_illustration = null!;

    [Inject] CollectionPictureConfig Pictures { get; set; } = null!;

    protected override void ShowEvent(EventStorageData data, bool isNew)
    {
        base.ShowEvent(data, isNew);
        if (Pictures.GetCollectionPictures().FirstOrDefault(picture => picture.EventName == data.EventName) is { } first)
            m_illustration.LoadIllustration(data.EventName, first.IllustrationEventName);
    }
}

sealed class BookInvitationPanelTemplate : Template<BookInvitationPanel>
{
    protected override Node Build(BookInvitationPanel panel) =>
        panel.Build(EventIllustrationLoaderWidget.Create(UiRect.Box(100, 780), corner: 36, out panel.m_illustration));
}

/// <summary>Shows the points of the constellation that is to be drawn.</summary>
public sealed class StarsInvitationPanel : PictureInvitationPanel
{
    [Wired] internal Node m_pictureParent = null!;

    [Inject] EventPictureWidgetFactory PictureFactory { get; set; } = null!;
    [Inject] RewardEventController Rewards { get; set; } = null!;

    protected override void ShowEvent(EventStorageData data, bool isNew)
    {
        base.ShowEvent(data, isNew);
        if (Rewards.GetReward(data.EventName, data.RewardConfigId)?.GetPictureIds() is [var id, ..]) PictureFactory.CreatePicture(id, m_pictureParent).Initialize(0);
    }
}

sealed class StarsInvitationPanelTemplate : Template<StarsInvitationPanel>
{
    protected override Node Build(StarsInvitationPanel panel) => panel.Build(panel.m_pictureParent = new("Picture", rect: UiRect.Box(100, EventPictureTemplate.Size)));
}

/// <summary>Shows the chest, in the style that this run of it wears.</summary>
public sealed class ChestInvitationPanel : PictureInvitationPanel
{
    [Wired] internal EventsPaletteBindersContainer m_style = null!;

    protected override void ShowEvent(EventStorageData data, bool isNew)
    {
        base.ShowEvent(data, isNew);
        m_style.InitializeFor(data.EventName);
    }
}

sealed class ChestInvitationPanelTemplate : Template<ChestInvitationPanel>
{
    protected override Node Build(ChestInvitationPanel panel)
    {
        var chest = new ChestEventAnimationController().Build();
        chest.Add(panel.m_style = new());
        return panel.Build(chest);
    }
}
