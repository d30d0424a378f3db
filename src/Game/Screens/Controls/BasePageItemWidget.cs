using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Screens;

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
