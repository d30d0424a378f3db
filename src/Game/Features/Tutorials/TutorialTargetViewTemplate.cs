/*
 * Builds the node tree of the target view and fills the view's fields on the way. The fade is
 * created first because its node becomes a child here; the highlight is the rectangle that the
 * view moves over things of the world.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Features.Tutorials;

sealed class TutorialTargetViewTemplate : Template<TutorialTargetView>
{
    /// <summary>Above all panels.</summary>
    const int SortingOrder = 900;

    protected override Node Build(TutorialTargetView view)
    {
        view.m_fade = Template.Of<TutorialFadeWidgetTemplate>().Create();
        return new("TutorialTargetView")
        {
            view,
            (view.m_canvas = new Canvas { SortingOrder = SortingOrder }),
            new CanvasRaycaster(),
            view.m_fade.Node,
            new Node("Highlight", rect: view.m_highlight = UiRect.Box(320, 320)),
        };
    }
}
