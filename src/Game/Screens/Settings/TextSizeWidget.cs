using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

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

/// <summary>One of the sizes.</summary>
public sealed class SizeTextItem : UiComponent
{
    [Wired] internal UIButtonWidget m_sizeButton = null!;
    [Wired] internal Glyphora m_multiplayerText = null!;
    internal string m_sizeId = "", m_name = "";
    internal float m_changeColorDuration = 0.2f;
    internal Color m_multiplayerOrdinarColor = Kit.SoftInk, m_multiplayerActiveColor = Color.White;

    public event Action<SizeTextItem>? OnSizeClick;

    public string SizeId => m_sizeId;
    /// <summary>As the analytics know it.</summary>
    public string SizeName => m_name;
    public Vector2 AnchoredPosition => Rect.AnchoredPosition;

    public void Init()
    {
        Deactivate(immediately: true);
        m_sizeButton.RemoveListener(OnClick);
        m_sizeButton.AddListener(OnClick);
    }

    public void Activate(bool immediately) => Show(m_multiplayerActiveColor, immediately);

    public void Deactivate(bool immediately) => Show(m_multiplayerOrdinarColor, immediately);

    protected override void OnDestroyed()
    {
        m_sizeButton.RemoveListener(OnClick);
        Tweens.Kill(this);
    }

    void OnClick() => OnSizeClick?.Invoke(this);

    void Show(Color color, bool immediately)
    {
        Tweens.Kill(this);
        if (immediately) m_multiplayerText.Color = color;
        else m_multiplayerText.ColorTo(color, m_changeColorDuration).SetId(this);
    }
}
