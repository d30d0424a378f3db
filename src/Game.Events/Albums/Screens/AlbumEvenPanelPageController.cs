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
