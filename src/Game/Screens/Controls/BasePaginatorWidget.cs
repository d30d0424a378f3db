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

public abstract class BasePageItemWidget : UiComponent
{
    [Wired] internal Button m_button = null!;

    public event Action<BasePageItemWidget>? OnPageClicked;

    public virtual void Select() { }

    public virtual void UnSelect() { }

    protected override void OnAwake() => m_button.Clicked += OnButtonClicked;

    protected override void OnDestroyed() => m_button.Clicked -= OnButtonClicked;

    protected virtual void OnButtonClicked() => OnPageClicked?.Invoke(this);
}

/// <summary>A page's mark that shows by its colour whether its page is open.</summary>
public sealed class PageItemWidget : BasePageItemWidget
{
    internal Graphic? m_targetBackground;
    internal Color m_selectBackColor = Ui.Kit.Teal, m_unSelectBackColor = Ui.Kit.PaperEdge;

    public override void Select() => m_targetBackground?.Color = m_selectBackColor;

    public override void UnSelect() => m_targetBackground?.Color = m_unSelectBackColor;
}
