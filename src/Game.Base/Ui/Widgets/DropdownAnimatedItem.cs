/*
 * A row of a dropdown that holds one value as its text and tells subscribers when it is clicked.
 * It doesn't mark itself as chosen: the click only passes the item on, and its owner calls
 * SetSelectedState, which tweens text colour, frame opacity and text size together. The tweens
 * carry the item as their id, so a new state or the item's destruction can stop them.
 */
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>One of the values to choose from.</summary>
public sealed class DropdownAnimatedItem : UIButtonWidget
{
    [Wired] internal Graphic m_frameSelectedSource = null!;
    internal TweenColorParameters m_selectTextColorParameters = new TweenColorParameters { Color = Kit.Teal }.Lasting(0.15f);
    internal TweenColorParameters m_unselectTextColorParameters = new TweenColorParameters { Color = Kit.Ink }.Lasting(0.15f);
    internal TweenFadeParameters m_selectFrameFadeParameters = new TweenFadeParameters { Alpha = 1 }.Lasting(0.15f);
    internal TweenFadeParameters m_unselectFrameFadeParameters = new TweenFadeParameters().Lasting(0.15f);

    readonly Subject<DropdownAnimatedItem> m_eventValueSelected = new();

    public string Value { get; private set; } = "";
    public Observable<DropdownAnimatedItem> EventValueSelected => m_eventValueSelected;

    public void SetValue(string value)
    {
        Value = value;
        SetText(value);
    }

    public void SetSelectedState(bool isSelected)
    {
        // A quick change of choice would otherwise leave the tweens of the former state running
        // against the new ones.
        Tweens.Kill(this);
        m_buttonText?.DOColor(isSelected ? m_selectTextColorParameters : m_unselectTextColorParameters).SetId(this);
        m_frameSelectedSource.DOFade(isSelected ? m_selectFrameFadeParameters : m_unselectFrameFadeParameters).SetId(this);
        m_buttonText?.Node.Swell(isSelected ? 1.1f : 1).SetId(this);
    }

    protected override void Button_OnClick()
    {
        if (!Interactable) return;
        base.Button_OnClick();
        m_eventValueSelected.OnNext(this);
    }

    protected override void OnDestroyed()
    {
        Tweens.Kill(this);
        base.OnDestroyed();
    }
}
