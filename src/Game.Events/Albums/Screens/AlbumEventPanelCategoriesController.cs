using System.Numerics;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Albums;

/// <summary>The covers of the categories.</summary>
public sealed class AlbumEventPanelCategoriesController : AlbumEvenPanelPageController<AlbumEventCategoryWidget>
{
    [Wired] internal AlbumWildCardProgressWidget m_wildCardProgressWidget = null!;
    [Wired] internal EventTimerWidget m_eventTimerWidget = null!;
    [Wired] internal UIButtonWidget m_playButtonWidget = null!;

    AlbumCategoriesLayoutSettings? m_layout;
    bool m_isWildCardButtonActive;

    /// <summary>Told the index of the category, and whether a wild card is to be spent in it.</summary>
    public event Action<int, bool>? CategoryClicked;

    [Inject] AlbumLocalDataProvider Local { get; set; } = null!;

    protected override string SpriteAtlasId => Album.CategoriesAtlasId;

    public override void Initialize(AlbumSettings album)
    {
        m_layout = Local.GetCategoryWidgetSettings(album);
        base.Initialize(album);
        m_titleText.SetText(Remote.GetCurrentAlbumLocalizedName());
        m_wildCardProgressWidget.m_collectButtonWidget.AddListener(OnWildCardButtonClicked);
    }

    protected override int GetPagesCount() =>
        m_layout is { MaxWidgetsCount: > 0 and var perPage } ? (Album.CategoriesSettings.Count + perPage - 1) / perPage : 0;

    protected override IEnumerable<AlbumEventCategoryWidget> CreateItems(int pageIndex)
    {
        var layout = m_layout!;
        var step = AlbumEventCategoryWidget.Size * layout.WidgetScale + new Vector2(layout.HorizontalSpacing, layout.VerticalSpacing);
        m_progressBarWidget.SetProgress(DataModel.GetCollectedCardsCount(), Album.GetAllCardsCount());
        m_wildCardProgressWidget.SetProgress(DataModel.WildCardScore, Album.WildCardStarsCost);
        foreach (var (index, category) in Album.CategoriesSettings.Index().Skip(pageIndex * layout.MaxWidgetsCount).Take(layout.MaxWidgetsCount))
        {
            var cover = new AlbumEventCategoryWidget();
            Place(cover.Build(category.Id, Remote.GetLocalizedCategoryName(category)), index % layout.MaxWidgetsCount, layout.ColumnsCount, step, layout.TopPadding);
            cover.Node.LocalScale = new(layout.WidgetScale);
            cover.SetCategoryProgress(DataModel.GetCollectedCardsCount(category.Id), category.Cards.Count);
            cover.m_button.Clicked += () => OnCategoryButtonClicked(index);
            yield return cover;
        }
    }

    void OnWildCardButtonClicked()
    {
        var open = SpawnedItems.Where(cover => !DataModel.IsCategoryCollected(Album.CategoriesSettings.Find(category => category.Id == cover.ItemId)!));
        m_isWildCardButtonActive = true;
        UIManager.ShowPanel<AlbumSpecialLayerPanel>(new AlbumSpecialLayerPanelData([.. open], "album.choose_page", HideWildCardPanel));
    }

    void HideWildCardPanel()
    {
        m_isWildCardButtonActive = false;
        UIManager.HidePanel<AlbumSpecialLayerPanel>();
    }

    void OnCategoryButtonClicked(int index)
    {
        var isForWildCard = m_isWildCardButtonActive;
        HideWildCardPanel();
        CategoryClicked?.Invoke(index, isForWildCard);
    }
}
