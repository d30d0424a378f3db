using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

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
