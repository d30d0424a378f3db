using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Events.Shared;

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
