/*
 * Builds the popup common to the picture panels: title, picture, rule and one button. A derived
 * template supplies only the title key. Build also hands the panel its close button and the shape
 * that ShowPanel fills.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.PictureClues;

abstract class PictureCluesPopupTemplate<T>(string title) : Template<T> where T : PictureCluesPopupPanel, new()
{
    protected override Node Build(T panel)
    {
        var close = Kit.MainButton("pictures.got_it", out var button).With(out panel.m_closeButtonWidget);
        close.Add(new BackKey(button));
        return Kit.Popup(panel,
            Kit.Title(title),
            new Node("Place", rect: UiRect.Box(100, 560)) { new Node("Picture", rect: UiRect.Box(560, 560)) { (panel.m_pictureImage = new Shape { Corners = Kit.CardCorner }) } },
            Kit.Note("pictures.rule", lines: 3),
            close);
    }
}
