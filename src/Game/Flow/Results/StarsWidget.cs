using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

/// <summary>Shows one of two groups of nodes.</summary>
public class ViewElement : Component
{
    internal Node[] m_activeGroup = [], m_inactiveGroup = [];

    public bool IsActive
    {
        get => m_activeGroup is [{ ActiveSelf: true }, ..];
        set
        {
            foreach (var node in m_activeGroup) node.ActiveSelf = value;
            foreach (var node in m_inactiveGroup) node.ActiveSelf = !value;
        }
    }
}

/// <summary>A star that is lit, after a while if need be.</summary>
public sealed class UIStarElement : ViewElement
{
    [Wired] internal Animator m_starAnimator = null!;

    Tween? m_delayedShow;

    public void Show(float delay)
    {
        m_delayedShow?.Kill();
        if (delay > 0) m_delayedShow = new Sequence().AppendPause(delay).Append(() => Play("show")).SetTarget(Node);
        else Play("show");
    }

    public void ShowForce() => Play("showForce");

    public void HideForce()
    {
        m_delayedShow?.Kill();
        Play("hideForce");
    }

    /// <summary>Only the last wish counts: one that changed nothing must not come true later.</summary>
    void Play(string trigger)
    {
        foreach (var other in (string[])["show", "showForce", "hideForce"]) m_starAnimator.ResetTrigger(other);
        m_starAnimator.SetTrigger(trigger);
    }
}

/// <summary>Lights the stars that the player has earned, one after another.</summary>
public sealed class StarsWidget : UiAnimatedWidget<StarsWidgetData>
{
    internal float m_animationStarsDelay = 0.5f, m_animationStarDelay = 0.2f;
    [Wired] internal UICurveLayoutGroup m_layout = null!;
    [Wired] internal ITemplate<UIStarElement> m_starTemplate = null!;

    public override void ShowWidget(UIPanelData? widgetData = null, bool immediate = false)
    {
        base.ShowWidget(widgetData, immediate);
        var root = m_layout.Node;
        while (root.Children.Count < Data!.AllStarsCount) root.Add(m_starTemplate.Create().Node);
        for (var i = 0; i < root.Children.Count; i++) root.Children[i].ActiveSelf = i < Data.AllStarsCount;
        m_layout.UpdateLayout();

        for (var i = 0; i < Data.AllStarsCount; i++)
        {
            var star = root.Children[i].GetComponent<UIStarElement>()!;
            star.HideForce();
            if (i >= Data.ActiveStarsCount) continue;
            if (Data.IsAnimate) star.Show(m_animationStarsDelay + m_animationStarDelay * i);
            else star.ShowForce();
        }
    }
}
