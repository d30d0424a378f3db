using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Screens;

public abstract class BasePageItemWidget : UiComponent
{
    [Wired] internal Button m_button = null!;

    public event Action<BasePageItemWidget>? OnPageClicked;

    public virtual void Select() { }

    public virtual void UnSelect() { }

    public virtual void SetCompleted(bool isCompleted) { }

    protected override void OnAwake() => m_button.Clicked += OnButtonClicked;

    protected override void OnDestroyed() => m_button.Clicked -= OnButtonClicked;

    protected virtual void OnButtonClicked() => OnPageClicked?.Invoke(this);
}

/// <summary>A page's mark that shows by its colour whether its page is open. That of a completed page is a tick.</summary>
public sealed class PageItemWidget : BasePageItemWidget
{
    internal Graphic? m_targetBackground, m_completedIcon;
    internal Color m_selectBackColor = Ui.Kit.Teal, m_unSelectBackColor = Ui.Kit.PaperEdge;

    public override void Select() => SetColor(m_selectBackColor);

    public override void UnSelect() => SetColor(m_unSelectBackColor);

    public override void SetCompleted(bool isCompleted)
    {
        m_targetBackground?.Enabled = !isCompleted;
        m_completedIcon?.Enabled = isCompleted;
    }

    void SetColor(Color color)
    {
        m_targetBackground?.Color = color;
        m_completedIcon?.Color = color;
    }
}
