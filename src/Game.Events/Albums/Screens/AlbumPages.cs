using System.Numerics;
using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Albums;

/// <summary>One of the two sides of the album. It has pages, and shows one at a time.</summary>
public abstract class AlbumEvenPanelPageController<TItem> : UiComponent where TItem : AlbumPageItem
{
    /// <summary>What lies on a page comes one after another, and all of it within half a second.</summary>
    const float ItemInterval = 0.025f;

    const float LeaveTime = 0.12f;

    [Wired] internal PagesFlipperWidget m_pagesFlipperWidget = null!;
    [Wired] internal AlbumProgressBarWidget m_progressBarWidget = null!;
    [Wired] internal Glyphora m_titleText = null!;
    [Wired] internal CanvasGroup m_groupAlpha = null!;
    [Wired] internal Node m_itemsRoot = null!;

    readonly List<TItem> m_items = [];
    AlbumAtlas? m_atlas;

    public IReadOnlyList<TItem> SpawnedItems => m_items;

    /// <summary>Not only on its way out.</summary>
    public bool IsOpen { get; private set; }

    protected AlbumSettings Album { get; private set; } = new();

    [Inject] protected AlbumDataModel DataModel { get; private set; } = null!;
    [Inject] protected AlbumRemoteDataProvider Remote { get; private set; } = null!;
    [Inject] protected UIManager UIManager { get; private set; } = null!;
    [Inject] IAddressablesLoadingService Content { get; set; } = null!;

    protected abstract string SpriteAtlasId { get; }

    public virtual void Initialize(AlbumSettings album)
    {
        Album = album;
        m_atlas = new(Content, SpriteAtlasId);
        m_pagesFlipperWidget.InitializePagesCount(GetPagesCount());
        m_pagesFlipperWidget.EventActivePageChanged.Subscribe(InitializePage);
    }

    /// <param name="pageIndex">Null for the one that it was left at.</param>
    public Tween Show(int? pageIndex = null)
    {
        Tweens.Kill(this, complete: true);
        (Node.ActiveSelf, IsOpen, m_groupAlpha.Alpha, m_groupAlpha.BlocksRaycasts) = (true, true, 0, true);
        if (GetPagesCount() > 1) m_pagesFlipperWidget.SelectPage(pageIndex ?? m_pagesFlipperWidget.CurrentPageIndex);
        else if (GetPagesCount() == 1) InitializePage(0);

        var showing = new Sequence(this).Append(m_groupAlpha.FadeTo(1, Kit.ArriveTime));
        foreach (var (index, item) in m_items.Index()) showing.Insert(index * ItemInterval, item.PlayShowAnimation());
        return showing;
    }

    /// <summary>Its buttons are off at once.</summary>
    public void Hide()
    {
        Tweens.Kill(this, complete: true);
        Node.ActiveSelf = IsOpen;
        IsOpen = m_groupAlpha.BlocksRaycasts = false;
        m_groupAlpha.FadeTo(0, LeaveTime).SetId(this).OnComplete(() => Node.ActiveSelf = false);
    }

    protected abstract int GetPagesCount();

    /// <summary>Lays the items of a page on it, and has all else tell of that page.</summary>
    protected abstract IEnumerable<TItem> CreateItems(int pageIndex);

    /// <summary>In rows from the top, which stand in the middle.</summary>
    protected void Place(Node item, int index, int columns, Vector2 step, float top = 0)
    {
        var (row, column) = Math.DivRem(index, Math.Max(columns, 1));
        item.Rect!.AnchoredPosition = new(step.X * (column - (columns - 1) / 2f), -top - step.Y * (row + 0.5f));
        m_itemsRoot.Add(item);
    }

    protected override void OnDestroyed()
    {
        Tweens.Kill(this);
        m_atlas?.Dispose();
    }

    void InitializePage(int pageIndex)
    {
        Tweens.Kill(this, complete: true);
        foreach (var item in m_items) item.Node.Destroy();
        m_items.Clear();
        m_items.AddRange(CreateItems(pageIndex));
        m_atlas!.Bind(m_items).Forget();
    }
}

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

/// <summary>The cards, a category on each page.</summary>
public sealed class AlbumEventPanelCardsController : AlbumEvenPanelPageController<AlbumCardWidget>
{
    const int Columns = 3;

    [Wired] internal UIButtonWidget m_backButtonWidget = null!;

    AlbumCategorySettings m_category = new();

    /// <summary>A card is being chosen for a wild card.</summary>
    bool m_isChoosing;

    [Inject] AlbumEventRewardUxFlowController RewardFlow { get; set; } = null!;
    [Inject] AlbumAnalytics Analytics { get; set; } = null!;
    [Inject] IRaycastBlockerService Blocker { get; set; } = null!;
    [Inject] IAudioManager Audio { get; set; } = null!;

    protected override string SpriteAtlasId => Album.CardsAtlasId;

    public void ShowWithWildCardSelection(int pageIndex)
    {
        Show(pageIndex).Complete();
        var missing = SpawnedItems.Where(card => !card.IsCollected).ToList();
        SetChoosing(true);
        UIManager.ShowPanel<AlbumSpecialLayerPanel>(new AlbumSpecialLayerPanelData(missing, "album.choose_card", HideWildCardPanel));
    }

    protected override int GetPagesCount() => Album.CategoriesSettings.Count;

    protected override IEnumerable<AlbumCardWidget> CreateItems(int pageIndex)
    {
        m_category = Album.CategoriesSettings[pageIndex];
        m_titleText.SetText(Remote.GetLocalizedCategoryName(m_category));
        m_progressBarWidget.SetProgress(DataModel.GetCollectedCardsCount(m_category.Id), m_category.Cards.Count);

        // There is room for three rows. More cards are smaller, and more in a row.
        var columns = Math.Max((int)MathF.Ceiling(MathF.Sqrt(m_category.Cards.Count)), Columns);
        m_itemsRoot.LocalScale = new((float)Columns / columns);
        foreach (var (index, info) in m_category.Cards.Index())
        {
            var card = new AlbumCardWidget();
            Place(card.Build(info, DataModel.IsCardCollected(m_category.Id, info.Id)), index, columns, AlbumCardWidget.Size + new Vector2(40, 36));
            card.m_button.Clicked += () => UseWildCardAsync(card).Forget();
            yield return card;
        }
    }

    /// <summary>The card and its price are saved together, before anything moves.</summary>
    async Task UseWildCardAsync(AlbumCardWidget card)
    {
        if (!m_isChoosing || DataModel.WildCardScore < Album.WildCardStarsCost) return;
        SetChoosing(false);
        DataModel.AddCardToAlbumStorage(m_category.Id, card.ItemId);
        DataModel.IncreaseWildCardScore(-Album.WildCardStarsCost);
        DataModel.Save();
        Analytics.SendCollectionEvent(m_category.Id, isDuplicate: false);
        Analytics.SendGetCardEvent(card.ItemId, isWildCard: true);

        m_progressBarWidget.SetProgress(DataModel.GetCollectedCardsCount(m_category.Id), m_category.Cards.Count);
        Audio.PlaySound("word").Forget();
        await Blocker.BlockDuring(card.PlaySelectWildCardActiveAnimation().WaitAsync(DestroyToken));
        HideWildCardPanel();
        await RewardFlow.CollectRewardsAsync();
    }

    void SetChoosing(bool isChoosing)
    {
        m_isChoosing = isChoosing;
        foreach (var card in SpawnedItems) card.SetSelectable(isChoosing && !card.IsCollected);
    }

    void HideWildCardPanel()
    {
        SetChoosing(false);
        UIManager.HidePanel<AlbumSpecialLayerPanel>();
    }
}
