/*
 * Builds a star out of two icons: a dull one that stays, and a gold one above it whose node the
 * animator scales between nothing and full size. UIStarElement sets the triggers.
 */
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Flow;

sealed class StarTemplate : Template<UIStarElement>
{
    /// <summary>
    /// "lit" grows in 0.3 seconds and "on" is there at once. Both lead only back to "off", so a
    /// star must be forced off before it can be lit again.
    /// </summary>
    static readonly StateGraph s_graph = new StateGraph()
        .Add("off", new Clip("off", static (node, clip) => clip.Append(node.ScaleTo(0, 0))))
        .Add("lit", new Clip("lit", static (node, clip) => clip.Append(node.ScaleTo(0, 0)).Append(node.ScaleTo(1, 0.3f).SetEase(TweenEase.OutBack))))
        .Add("on", new Clip("on", static (node, clip) => clip.Append(node.ScaleTo(1, 0))))
        .Connect("off", "lit", When.Trigger("show"))
        .Connect("off", "on", When.Trigger("showForce"))
        .Connect("lit", "off", When.Trigger("hideForce"))
        .Connect("on", "off", When.Trigger("hideForce"));

    protected override Node Build(UIStarElement star) => new("Star", rect: UiRect.Box(120, 120))
    {
        star,
        Kit.Icon("star-full", UiRect.Fill(), Kit.Track),
        new Node("Lit", rect: UiRect.Fill()) { (star.m_starAnimator = new Animator(s_graph) { KeepsState = true }), Kit.Icon("star-full", UiRect.Fill(), Kit.Gold) },
    };
}
