using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Gallery;

sealed class PopupPage : UiComponent;

/// <summary>How popups are made of the kit: a card over a darkened screen, its lines below each other.</summary>
sealed class PopupTemplate : Template<PopupPage>
{
    protected override Node Build(PopupPage page) => new("Popup", rect: UiRect.Fill())
    {
        page,
        Kit.Dim(out _),
        new Node("Place", rect: UiRect.Box(0, 0, 0, 47))
        {
            Kit.Card(920, 958, [
                new Node("Space", rect: UiRect.Box(0, 50)),
                Kit.Title("Out of mistakes"),
                Kit.Note("Go on with one more try, or start this\nquote again.", lines: 2),
                Kit.SecondButton("One more try", out _),
                Kit.PlainButton("Start again", out _),
                Kit.TextButton("Leave to menu", out _),
            ]),
            new Node("Badge", rect: UiRect.Box(240, 240, 0, 469))
            {
                new Shape { Color = Kit.Coral, Corners = Corners.Round, BorderWidth = 18, BorderColor = Kit.CardColor },
                Kit.Icon("cross", UiRect.Box(150, 150), Color.White),
            },
        },
    };
}
