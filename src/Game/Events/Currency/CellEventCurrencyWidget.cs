using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Board;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Events;

/// <summary>What an event gives to who solves a cell, on that cell.</summary>
public class CellEventCurrencyWidget : PoolableItem
{
    const float RevealScale = 1.5f;

    [Wired] internal UiRect m_iconTransform = null!;
    [Wired] internal Image m_currencyIconImage = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    [Wired] internal Glyphora m_currencyCountText = null!;
    [Wired] internal Graphic m_backgroundImage = null!;
    [Wired] internal TweenBounceComponent m_bounceComponent = null!;
    internal Color m_backColor = Color.Hex("FAEBC8");
    internal EventsPaletteBindersContainer? m_bindersContainer;
    internal float m_claimAnimationDelay = 0, m_claimAnimationFadeInDuration = 0.25f;
    internal float m_claimAnimationShowDelay = 0.25f, m_claimAnimationFadeOutDuration = 0.25f;

    [Inject] EventVisualController VisualController { get; set; } = null!;

    public EventCurrencyData Data { get; private set; } = new();
    public string EventName => Data.EventName;
    public int CurrencyCount => Data.Count;
    public UiRect IconTransform => m_iconTransform;

    public void Init(EventCurrencyData data)
    {
        Data = data;
        m_canvasGroup.Alpha = 1;
        InitVisual();
        m_currencyCountText.SetText($"+{data.Count}");
        m_currencyCountText.Color = m_currencyCountText.Color.WithAlpha(0);
        m_backgroundImage.Color = m_backgroundImage.Color.WithAlpha(1);
        Node.LocalScale = m_backgroundImage.Node.LocalScale = m_bounceComponent.ScaleRoot.LocalScale = Vector3.One;
        SetBackActive(true);
    }

    public void UpdateSize(SymbolsConfig symbolsConfig)
    {
        m_iconTransform.Node.LocalScale = new Vector3(symbolsConfig.EventCurrencyScale);
        m_iconTransform.AnchoredPosition = symbolsConfig.SymbolPosition;
        m_currencyCountText.FontSize = symbolsConfig.EventCounterHeight;
    }

    public void SetBackActive(bool isActive) => m_backgroundImage.Enabled = isActive;
    public void SetDeselectState() => SetBackActive(true);

    public void PlaySelectAnimation()
    {
        SetBackActive(false);
        Tweens.Kill(m_bounceComponent);
        m_bounceComponent.PlayIn();
    }

    /// <summary>It makes way for the letter, and tells what it was worth.</summary>
    public void PlayCorrectAnimation(Action endCallback)
    {
        Tweens.Kill(this);
        new Sequence(this).AppendPause(m_claimAnimationDelay)
            .Append(m_canvasGroup.FadeTo(0, m_claimAnimationFadeInDuration))
            .Join(m_backgroundImage.FadeTo(0, m_claimAnimationFadeInDuration))
            .Join(m_currencyCountText.FadeTo(1, m_claimAnimationFadeInDuration))
            .AppendPause(m_claimAnimationShowDelay)
            .Append(m_currencyCountText.FadeTo(0, m_claimAnimationFadeOutDuration))
            .Append(endCallback);
    }

    /// <summary>For one that is laid while the player watches.</summary>
    public void PlayRevealAnimation()
    {
        Node.ActiveSelf = true;
        var (icon, back) = (m_iconTransform.Node, m_backgroundImage.Node);
        back.LocalScale = Vector3.Zero;
        new Sequence(this)
            .Append(icon.ScaleTo(icon.LocalScale * RevealScale, 0.15f))
            .Join(back.ScaleTo(1.1f, 0.15f))
            .Append(icon.ScaleTo(icon.LocalScale, 0.2f))
            .Join(back.ScaleTo(1, 0.2f));
    }

    protected virtual void InitVisual()
    {
        if (VisualController.GetVisualConfig(EventName) is { } visual)
        {
            (m_currencyIconImage.Sprite, m_currencyCountText.Color) = (visual.CurrencyInGameIcon, visual.InGameTextColor);
            (m_currencyIconImage.Rect.SizeDelta, m_currencyIconImage.Rect.AnchoredPosition) = (visual.CurrencyInGameSize, visual.CurrencyInGamePosition);
        }
        TryInitPalette();
    }

    protected virtual void TryInitPalette()
    {
        // Its last event may have had a style, where this one has none.
        m_backgroundImage.Color = m_backColor;
        m_bindersContainer?.InitializeFor(EventName);
    }

    protected override void OnHide()
    {
        Tweens.Kill(this);
        Tweens.Kill(m_bounceComponent);
        base.OnHide();
    }

    protected override void OnDestroyed() => Tweens.Kill(this);
}
