/*
 * Covers the number of one cell and uncovers it with an animation. Initialize attaches the widget
 * to a cell and hides the number; PlayRevealAnimation lifts the fog and reports the end to its
 * caller, who then calls DeInitialize to detach it. Widgets are pooled, so what an animation
 * changes has to be restored before the next use. The template must have filled the bands and
 * colours beforehand.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Board;

/// <summary>One band of a fog, and the way it drifts off.</summary>
sealed record FogLine(
    Graphic Image, CanvasGroup Group, Color Color, TweenFadeParameters Fade, TweenAnchorMoveXParameters Move, TweenSizeDeltaParameters Size);

/// <summary>Fog where the number of a cell would be.</summary>
public sealed class CellFogWidget : UiComponent
{
    [Wired] internal UiRect m_scaleRoot = null!;
    internal List<FogLine> m_lines = [];
    internal Color m_hintColor, m_selectedColor;
    internal TweenFadeParameters m_revealIndexFadeParameters = new TweenFadeParameters { Alpha = 1 }.Lasting(0.3f, TweenEase.OutQuad);
    internal float m_startAnimationDelay = 0.25f;

    /// <summary>
    /// Set from Initialize to DeInitialize; the cell's FogWidget points back for the same span.
    /// </summary>
    CellController? m_cellController;

    /// <summary>It lifts, or has done so.</summary>
    public bool IsCompleted { get; private set; }

    public void Initialize(CellController cell, SymbolsConfig symbolsConfig)
    {
        m_cellController = cell;
        Node.SetParent(cell.AnimatedRoot.Node, keepWorldPlacement: false);
        Node.LocalScale = Vector3.One;
        Rect.Stretch();
        // An earlier reveal faded the bands out, and the pool hands the same widget out again.
        foreach (var line in m_lines) line.Group.Alpha = 1;
        cell.FogWidget = this;
        cell.CipherController.SetActive(false);
        ResetColors();
        SetToDefault();
        UpdateSize(symbolsConfig);
    }

    public void DeInitialize()
    {
        // Stops a reveal that is still running, so that it does not go on to change a cell the
        // widget has left.
        Tweens.Kill(this);
        m_cellController?.FogWidget = null;
        m_cellController = null;
        // Without this a reused widget would count as lifted already, and the generator would pass
        // it over.
        IsCompleted = false;
    }

    /// <summary>
    /// Undoes the drift and the stretch of a reveal; only X is reset, as the drift leaves Y alone.
    /// </summary>
    public void SetToDefault()
    {
        foreach (var line in m_lines)
        {
            line.Image.Rect.AnchoredPosition = line.Image.Rect.AnchoredPosition with { X = line.Move.DefaultPositionX };
            line.Image.Rect.SizeDelta = line.Size.DefaultSize;
        }
    }

    public void UpdateSize(SymbolsConfig symbolsConfig)
    {
        m_scaleRoot.Node.LocalScale = new Vector3(symbolsConfig.FogIndexScale);
        m_scaleRoot.AnchoredPosition = m_scaleRoot.AnchoredPosition with { Y = symbolsConfig.FogIndexPositionY };
    }

    /// <summary>
    /// Selection and hint share one colour, so the last call wins, and switching either off brings
    /// back the bands' own colours.
    /// </summary>
    public void SetSelectedState(bool isSelected) => SetColor(isSelected ? m_selectedColor : null);

    public void SetActiveHint(bool isActive) => SetColor(isActive ? m_hintColor : null);

    /// <param name="direction">1 to the right, −1 to the left.</param>
    public void PlayRevealAnimation(int direction, Action onEnd)
    {
        // Set before the animation starts, so that another letter found meanwhile does not start a
        // second reveal.
        IsCompleted = true;
        Tweens.Kill(this);
        // The bands are joined to the step that shows the number, so both begin after the delay of
        // 0.25 s.
        var sequence = new Sequence(this).AppendPause(m_startAnimationDelay).Append(ShowNumber);
        foreach (var line in m_lines)
        {
            // The direction turns the drift round: a band at 6 with a drift of 14 ends at 20 for 1
            // and at −8 for −1.
            var rect = line.Image.Rect;
            sequence.Join(rect.MoveXTo(rect.AnchoredPosition.X + line.Move.TargetPositionX * direction, line.Move.Duration).Timed(line.Move))
                .Join(rect.DOSizeDelta(line.Size))
                .Join(line.Group.DOFade(line.Fade));
        }
        sequence.OnComplete(onEnd);
    }

    protected override void OnDestroyed() => Tweens.Kill(this);

    /// <summary>A letter that is found everywhere needs its number no more, some cells never had one, and a blot may have come upon it.</summary>
    void ShowNumber()
    {
        // The pattern also fails on null, so a widget without a cell does nothing.
        if (m_cellController is not { IsHideCellIndex: false } cell) return;
        cell.CipherController.SetActive(true);
        // Made transparent first, so the number fades in without a flash, and stays unseen where
        // the condition below rules the fade out.
        cell.CipherController.SetColorAlpha(0);
        if (cell.HasSecret() && !cell.HasDynamicCipherBlocker) cell.CipherController.FadeAnimation(m_revealIndexFadeParameters);
    }

    void SetColor(Color? color)
    {
        if (color is null) ResetColors();
        else foreach (var line in m_lines) line.Image.Color = color.Value;
    }

    void ResetColors()
    {
        foreach (var line in m_lines) line.Image.Color = line.Color;
    }
}
