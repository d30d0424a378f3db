/*
 * Builds the node tree of one offer's button: icon, title, time bar and a notice sign at the
 * corner. Build fills the widget's wired fields while it makes the parts, so the widget can be
 * used once the tree stands.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Features.Offers;

sealed class ImpulsiveRewardedBonusTemplate : Template<ImpulsiveRewardedBonusWidget>
{
    protected override Node Build(ImpulsiveRewardedBonusWidget widget)
    {
        var button = Kit.RaisedButton(UiRect.Box(340, 116), Kit.CardColor, Kit.Gold, out widget.m_targetButton,
            new Node("Icon", rect: UiRect.Box(80, 80, 22, anchor: Anchor.Left)) { (widget.m_icon = new Image { PreservesAspect = true, RaycastTarget = false }) },
            Kit.Text("", 36, out var title, FontWeight.Bold, rect: UiRect.Fill(left: 108, bottom: 36, right: 20, top: 4)).OneLine(),
            Kit.Progress(UiRect.Row(10, 16, 0, left: 118, right: 44), out widget.m_timeBar),
            Kit.Box(UiRect.Box(50, 50, 14, -8, Anchor.TopLeft, Anchor.Center), Kit.Gold, Corners.Round, NoticeSign.Create(UiRect.Box(26, 26, 2))));
        // Some languages need a second line.
        title.WordWrap = true;
        (widget.m_buttonText, widget.m_targetButton.Navigation) = (title, default);
        // The widget sits on the button's own node, so scaling or destroying its Node takes the
        // whole button along.
        button.Add(widget);
        return button;
    }
}
