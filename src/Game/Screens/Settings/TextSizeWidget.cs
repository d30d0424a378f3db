using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Analytics;
using Zarnock.Game.Board;

namespace Zarnock.Game.Screens;

/// <summary>Lets the player choose how large the letters on the board are.</summary>
public sealed class TextSizeWidget : UiComponent
{
    internal SizeTextItem[] m_sizeButtons = [];
    [Wired] internal UiRect m_borderTransform = null!;
    internal float m_borderMoveDuration = 0.2f;

    SizeTextItem? m_currentSizeItem;

    [Inject] FieldSizeController FieldSizeController { get; set; } = null!;
    [Inject] IAnalytics Analytics { get; set; } = null!;

    public void Init()
    {
        DeInit();
        var current = FieldSizeController.GetCurrentSizeId();
        foreach (var item in m_sizeButtons)
        {
            item.OnSizeClick += OnSizeClick;
            item.Init();
            item.Node.ActiveSelf = FieldSizeController.IsAvailableSize(item.SizeId);
            if (item.SizeId == current) m_currentSizeItem = item;
        }
        if (m_currentSizeItem is null) return;
        m_currentSizeItem.Activate(immediately: true);
        m_borderTransform.AnchoredPosition = m_currentSizeItem.AnchoredPosition;
    }

    public void DeInit()
    {
        foreach (var item in m_sizeButtons) item.OnSizeClick -= OnSizeClick;
    }

    protected override void OnDestroyed() => Tweens.Kill(this);

    void OnSizeClick(SizeTextItem item)
    {
        if (item == m_currentSizeItem) return;
        m_currentSizeItem?.Deactivate(immediately: false);
        Tweens.Kill(this);
        m_borderTransform.MoveTo(item.AnchoredPosition, m_borderMoveDuration).SetEase(TweenEase.OutCubic).SetId(this);
        m_currentSizeItem = item;
        item.Activate(immediately: false);
        FieldSizeController.SelectFieldSize(item.SizeId);
        Analytics.CustomEvent("settings_change_font_size", new() { ["font_size"] = item.SizeName });
    }
}
