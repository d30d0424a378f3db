/*
 * Shows a row of AllStarsCount stars and lights the first ActiveStarsCount of them. Star nodes are
 * kept from one show to the next: missing ones are created, and surplus ones are only deactivated.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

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
            // Stars can be lit only from "off", and this also kills a delayed lighting left from
            // an earlier show.
            star.HideForce();
            if (i >= Data.ActiveStarsCount) continue;
            // With the default delays the stars light up after 0.5, 0.7 and 0.9 seconds.
            if (Data.IsAnimate) star.Show(m_animationStarsDelay + m_animationStarDelay * i);
            else star.ShowForce();
        }
    }
}
