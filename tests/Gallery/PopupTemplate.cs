using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Gallery;

sealed class PopupPage : UIPanelAnimated;

/// <summary>How popups are made of the kit: a card over a darkened screen, its lines below each other.</summary>
sealed class PopupTemplate : Template<PopupPage>
{
    protected override Node Build(PopupPage page) => Kit.BadgePopup(page, Kit.Badge("cross", Kit.Coral),
        Kit.Title("No tries left"),
        Kit.Note("Go on with one more try, or start this\nquote again.", lines: 2),
        Kit.SecondButton("One more try", out _),
        Kit.PlainButton("Start again", out _),
        Kit.TextButton("Back to menu", out _));
}
