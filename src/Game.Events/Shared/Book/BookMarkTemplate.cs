using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Shared;

sealed class BookMarkTemplate : Template<FlipBookMark>
{
    protected override Node Build(FlipBookMark mark)
    {
        var check = Kit.Icon("check", UiRect.Box(48, 48, 0, -18, Anchor.Top));
        mark.m_checkImage = check.GetComponent<Graphic>()!;
        return new("Mark", rect: UiRect.Box(128, 110))
        {
            mark,
            new TouchArea(),
            (mark.m_button = new Button { Transition = ControlTransition.None, Navigation = new(NavigationMode.None) }),
            new ButtonClickSound(),
            new Node("Tab", rect: UiRect.Box(128, 120, anchor: Anchor.Top))
            {
                (mark.m_backImage = new Shape { Corners = new(28, 28, 0, 0), RaycastTarget = false }),
                Kit.Text("", 42, out mark.m_numberText, FontWeight.Bold, rect: UiRect.Row(84)),
                check,
            },
        };
    }
}
