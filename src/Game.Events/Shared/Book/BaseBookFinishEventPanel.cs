using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Events.Shared;

/// <summary>The end of a picture book: the pictures that the player keeps, or else how far the first one had come.</summary>
public abstract class BaseBookFinishEventPanel : BaseEventFinishPanel
{
    [Wired] internal PellorPaletteBindersContainer m_paletteBindersContainer = null!;
    [Wired] internal EventPagesWidget m_eventPagesWidget = null!;
    [Wired] internal Glyphora m_completedText = null!;
    internal string m_completedTextKey = "book.kept", m_expiredTextKey = "book.none_kept";

    [Inject] Container Container { get; set; } = null!;

    protected abstract BaseBookCloser Closer { get; }

    /// <summary>The remote settings take the book away, and its pictures with it.</summary>
    protected virtual bool TakesPictures => false;

    protected abstract ThematicsEventLevelInfoData? GetBookEventData();

    /// <summary>Finishes the event, and clears away what it brought.</summary>
    protected abstract void CloseEvent(EventStorageData data);

    protected override void InitializePanel()
    {
        if (GetEventData() is not { } data)
        {
            OnCloseClick();
            return;
        }
        var (book, levels) = (GetBookEventData() ?? new(), data.GetCurrentCurrencyCount());
        var (pictureIds, kept) = (Closer.GetPictureIds(data), Closer.GiveOutstanding(data, book));
        if (TakesPictures) kept = [];

        var pictures = (kept.Count > 0 ? kept : pictureIds.Take(1)).Select(AddPicture).ToList();
        m_paletteBindersContainer.Initialize(EventName);
        if (kept.Count == 0 && pictures is [var first] && book.ChapterList is [var chapter, ..])
        {
            first.Pieces.Init(chapter.Marks);
            first.Pieces.SetProgress(levels);
        }
        m_completedText.SetText(kept.Count > 0 ? Terms.Translate(m_completedTextKey, kept.Count, pictureIds.Count) : Terms.Translate(m_expiredTextKey));
        CloseEvent(data);
    }

    ThematicsEventPictureWidget AddPicture(string pictureId)
    {
        var picture = Container.Instantiate(Template.Of<KeptPictureTemplate>());
        m_eventPagesWidget.AddPage(picture.Node);
        picture.InitPicture(EventName, pictureId);
        return picture;
    }
}

sealed class KeptPictureTemplate : Template<ThematicsEventPictureWidget>
{
    protected override Node Build(ThematicsEventPictureWidget widget) => widget.Build(UiRect.Box(660, 660));
}
