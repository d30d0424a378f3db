using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Events;

sealed class CellEventCurrencyTemplate : Template<CellEventCurrencyWidget>
{
    protected override Node Build(CellEventCurrencyWidget token)
    {
        var icon = new Node("Icon", rect: UiRect.Box(44, 44)) { (token.m_currencyIconImage = new Image { PreservesAspect = true, RaycastTarget = false }) };
        var bounce = new Node("Bounce", rect: UiRect.Fill()) { icon };
        token.m_bounceComponent = new()
        {
            m_scaleRoot = bounce,
            m_bounceInParameters = new TweenScaleParameters { Scale = new(1.2f) }.Lasting(0.1f, TweenEase.OutQuad),
            m_bounceOutParameters = new TweenScaleParameters { Scale = Vector3.One }.Lasting(0.15f, TweenEase.InQuad),
        };
        var back = new Node("Back", rect: UiRect.Box(54, 54))
        {
            (token.m_backgroundImage = new Shape { Color = token.m_backColor, Corners = Corners.Round, RaycastTarget = false }),
        };
        return new("Token", rect: UiRect.Fill())
        {
            token,
            token.m_bounceComponent,
            (token.m_bindersContainer = new()),
            new Node("Place", rect: token.m_iconTransform = UiRect.Box(54, 54))
            {
                (token.m_canvasGroup = new CanvasGroup()),
                back.Colored("token_back_color"),
                bounce,
            },
            Kit.Text("", 40, out token.m_currencyCountText, FontWeight.ExtraBold, Kit.Plum, UiRect.Box(120, 56, 0, 22, Anchor.Top)),
        };
    }
}
