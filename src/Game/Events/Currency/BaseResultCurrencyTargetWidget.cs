using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Events;

/// <summary>Where the tokens of a won level fly to. It waits above the screen.</summary>
public abstract class BaseResultCurrencyTargetWidget : UiComponent
{
    [Wired] internal Image m_iconImage = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    internal TweenAnchorMoveParameters m_showItemParameters = new TweenAnchorMoveParameters { TargetPosition = new(0, -20) }.Lasting(Kit.ArriveTime, TweenEase.OutCubic);
    internal TweenAnchorMoveParameters m_hideItemParameters = new TweenAnchorMoveParameters { TargetPosition = new(0, 150) }.Lasting(0.2f, TweenEase.InQuad, delay: 0.3f);

    [Inject] EventVisualController VisualController { get; set; } = null!;

    public int CurrentCount { get; private set; }
    public Vector3 Position => m_iconImage.Node.Position;
    public Sprite? Icon => m_iconImage.Sprite;

    protected int MaxCount { get; private set; }

    public void Init(EventStorageData data)
    {
        (MaxCount, Rect.AnchoredPosition, m_canvasGroup.Alpha) = (data.MaxCurrency, m_hideItemParameters.TargetPosition, 0);
        if (VisualController.GetVisualConfig(data.EventName) is { } visual) InitVisual(visual);
        SetCurrencyCount(data.GetCurrentCurrencyCount());
    }

    public Tween ShowAnimation()
    {
        m_canvasGroup.Alpha = 1;
        return Rect.DOAnchorPos(m_showItemParameters);
    }

    public Tween HideAnimation() => Rect.DOAnchorPos(m_hideItemParameters);

    public void AddCurrencyCount(int count)
    {
        SetCurrencyCount(CurrentCount + count);
        Tweens.Kill(m_iconImage.Node);
        m_iconImage.Node.LocalScale = new(1.2f);
        m_iconImage.Node.ScaleTo(1, 0.15f);
    }

    public void SetCurrencyCount(int count)
    {
        CurrentCount = count;
        UpdateView();
    }

    protected virtual void InitVisual(EventVisualConfigItem visual) => m_iconImage.Sprite = visual.CurrencyIcon;
    protected abstract void UpdateView();
}

/// <summary>Also shows how far it is to the goal.</summary>
public class ResultProgressCurrencyTargetWidget : BaseResultCurrencyTargetWidget
{
    [Wired] internal DefaultEventProgressBarWidget m_bar = null!;

    protected override void InitVisual(EventVisualConfigItem visual) => m_bar.Initialize(visual);
    protected override void UpdateView() => m_bar.InitProgress(CurrentCount, MaxCount);
}

sealed class ResultProgressCurrencyTargetTemplate : Template<ResultProgressCurrencyTargetWidget>
{
    protected override Node Build(ResultProgressCurrencyTargetWidget widget) => Of(widget, right: 56);

    /// <param name="right">What the bar keeps free there.</param>
    /// <param name="more">Stands in that place.</param>
    public static Node Of(ResultProgressCurrencyTargetWidget widget, float right, params IEnumerable<Node> more)
    {
        var bar = EventKit.Bar(UiRect.Fill(30, 12, right, 10), out widget.m_bar);
        widget.m_iconImage = widget.m_bar.m_sliderHandleImage;
        return new("Progress", rect: UiRect.Box(620, 132, anchor: Anchor.Top)) { widget, (widget.m_canvasGroup = new CanvasGroup()), Kit.Pill(UiRect.Fill(), [bar, .. more]) };
    }
}
