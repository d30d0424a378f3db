using System.Globalization;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Play;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Board;

/// <summary>What stands for a letter below its cell: a number or, in some months, a picture.</summary>
public sealed class CipherController : UiComponent
{
    const int UsualLength = 2;

    [Wired] internal Glyphora m_indexText = null!;
    [Wired] internal Image m_cipherImage = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    internal TweenFadeParameters m_showAnimation = new TweenFadeParameters { Alpha = 1 }.Lasting(0.3f, TweenEase.OutQuad);

    [Inject] readonly CipherConfig m_cipherConfig = null!;
    [Inject] readonly CipherDataProvider m_cipherDataProvider = null!;

    Color? m_inGameColor;
    float m_alpha = 1;
    int m_indexValue;
    bool m_useZeros;

    public UiRect Transform => Rect;
    public CanvasGroup CanvasGroup => m_canvasGroup;

    /// <summary>The number or the picture, whichever is shown.</summary>
    public Graphic Source => m_cipherImage.Enabled ? m_cipherImage : m_indexText;

    /// <param name="index">The letter's number; −1 for a character without one.</param>
    /// <param name="inGame">On the board, and not in a list of months.</param>
    public void Init(int index, bool inGame)
    {
        m_indexValue = index;
        if (index < 0)
        {
            SetColorAlpha(0);
            return;
        }
        var data = m_cipherConfig.GetData(m_cipherDataProvider.GetCipherId());
        // A set that lacks the picture shows the number: the player can still tell the letters apart.
        var icon = data.CipherIcons.ElementAtOrDefault(index - 1);
        m_indexText.Enabled = icon is null;
        m_cipherImage.Enabled = icon is not null;
        m_indexText.SetText(Number(index));
        if (icon is null) return;
        m_cipherImage.Sprite = icon;
        m_cipherImage.Color = m_inGameColor ?? (inGame ? data.InGameColor : data.ShopColor);
    }

    public void SetSymbol(int symbol)
    {
        m_indexValue = symbol;
        ShowNumber();
    }

    /// <summary>Fills short numbers up with zeros, so that all have the same length.</summary>
    public void SetZerosDisplay(bool useZeros)
    {
        m_useZeros = useZeros;
        if (useZeros) ShowNumber();
    }

    public void SetSizeData(SymbolsConfig sizeConfig)
    {
        var size = sizeConfig.DefaultCipherSize;
        if (LevelDataProvider.CurrentData is { } level && level.UseMultibitCiphers())
            size = sizeConfig.MultibitCiphers.Find(data => data.Length == level.MaxCipherLength) ?? size;
        m_indexText.FontSize = size.FontSize;
        m_indexText.Font = size.GlyphoraFontAsset ?? (size.Length > UsualLength ? Kit.NarrowFont : Kit.Font(FontWeight.SemiBold));
        m_alpha = size.Alpha;
        m_indexText.Color = m_indexText.Color.WithAlpha(size.Alpha);
        m_cipherImage.Rect.SizeDelta = size.Size;
        Rect.AnchoredPosition = size.Position;
    }

    public void OverrideInGameColor(Color color)
    {
        m_inGameColor = color;
        m_indexText.Color = color;
        m_cipherImage.Color = color;
    }

    /// <summary>An animation may have left the number in another colour, or none.</summary>
    public void ResetColor()
    {
        if (m_inGameColor is not { } color) return;
        OverrideInGameColor(color);
        m_indexText.Color = color.WithAlpha(m_alpha);
    }

    /// <summary>The last fade holds, also over one that has not begun yet.</summary>
    public void SetColorAlpha(float alpha)
    {
        Tweens.Kill(this);
        m_canvasGroup.Alpha = alpha;
    }

    /// <summary>Null when there is nothing to wait for.</summary>
    public Tween? FadeAnimation(float alpha, float duration, TweenEase ease)
    {
        if (duration <= 0)
        {
            SetColorAlpha(alpha);
            return null;
        }
        Tweens.Kill(this);
        return m_canvasGroup.FadeTo(alpha, duration).SetEase(ease).SetId(this);
    }

    public Tween FadeAnimation(TweenFadeParameters fadeParameters)
    {
        Tweens.Kill(this);
        return m_canvasGroup.DOFade(fadeParameters).SetId(this);
    }

    public void Fade(float targetAlpha, float duration, float delay) =>
        FadeAnimation(new TweenFadeParameters { Alpha = targetAlpha }.Lasting(duration, TweenEase.OutQuad, delay));

    public void PlayShowAnimation() => FadeAnimation(m_showAnimation);

    public void SetActive(bool status) => Node.ActiveSelf = status;

    public void DeInit()
    {
        Tweens.Kill(this);
        m_useZeros = false;
    }

    protected override void OnDestroyed() => Tweens.Kill(this);

    void ShowNumber() => m_indexText.SetText(m_useZeros ? Number(m_indexValue).PadLeft(Math.Max(LevelDataProvider.MaxCipherLength, 0), '0') : Number(m_indexValue));

    static string Number(int value) => value.ToString(CultureInfo.InvariantCulture);
}
