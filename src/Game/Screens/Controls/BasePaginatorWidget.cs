using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Screens;

/// <summary>A row of marks, one for each page; pressing one asks for its page.</summary>
public class BasePaginatorWidget : UiComponent
{
    [Wired] internal ITemplate<BasePageItemWidget> m_pageItemWidgetTemplate = null!;
    [Wired] internal UiRect m_pagesContainer = null!;

    readonly List<BasePageItemWidget> m_spawnedItems = [];

    public event Action<int>? OnPageClickedEvent;

    public virtual void AddPages(int count)
    {
        for (var i = 0; i < count; i++) SpawnPageItem();
    }

    /// <summary>A page that doesn't exist changes nothing.</summary>
    public void SelectPage(int index)
    {
        if (index >= 0 && index < m_spawnedItems.Count) SetPageSelected(index);
    }

    public void SetPageCompleted(int index, bool isCompleted) => m_spawnedItems[index].SetCompleted(isCompleted);

    public virtual void ShowWidget()
    {
        HideWidget();
        foreach (var item in m_spawnedItems) item.OnPageClicked += OnPageClicked;
    }

    public virtual void HideWidget()
    {
        foreach (var item in m_spawnedItems) item.OnPageClicked -= OnPageClicked;
    }

    protected virtual void SetPageSelected(int index)
    {
        foreach (var item in m_spawnedItems) item.UnSelect();
        m_spawnedItems[index].Select();
    }

    protected BasePageItemWidget SpawnPageItem()
    {
        var item = m_pageItemWidgetTemplate.Create();
        m_pagesContainer.Node.Add(item.Node);
        item.OnPageClicked += OnPageClicked;
        m_spawnedItems.Add(item);
        return item;
    }

    protected override void OnDestroyed() => HideWidget();

    void OnPageClicked(BasePageItemWidget item)
    {
        var index = m_spawnedItems.IndexOf(item);
        SelectPage(index);
        OnPageClickedEvent?.Invoke(index);
    }
}
