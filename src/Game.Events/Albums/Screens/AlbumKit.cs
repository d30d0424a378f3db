using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Albums;

/// <summary>What the screens of the album have in common.</summary>
static class AlbumKit
{
    /// <summary>How full the album is, and how near the next wild card.</summary>
    public static Node Bars(UiRect rect, out AlbumProgressBarWidget cards, out AlbumWildCardProgressWidget wildCard) => Kit.Card(rect,
        (cards = new()).Build(UiRect.Row(110, -26, left: 44, right: 50)),
        (wildCard = new()).BuildWithButton(UiRect.Row(110, 26, 0, left: 44, right: 50)));

    /// <summary>Three of the envelopes that cards come in.</summary>
    static Node Envelopes() => EventKit.Stage(UiRect.Box(100, 380),
        Envelope(2, -205, -20, 12), Envelope(3, 205, -20, -12), Envelope(5, 0, 10, 0));

    /// <summary>A popup that tells something about the album, and how full it is.</summary>
    /// <param name="more">Stands below the title.</param>
    public static Node Popup(AbstractUiPanel panel, out Glyphora title, out AlbumProgressBarWidget cards, out Glyphora message,
        string button, out UIButtonWidget main, out UIButtonWidget close, params IEnumerable<Node> more) => Kit.Popup(panel,
    [
        BesideCross(Kit.Text("", 60, out title, FontWeight.ExtraBold, rect: UiRect.Box(100, 84)).OneLine()),
        .. more,
        Envelopes(),
        (cards = new()).Build(UiRect.Box(100, 110)),
        Kit.Message(out message, size: 40),
        Kit.MainButton(button, out _).With(out main),
        EventKit.CloseCross(out close),
    ]);

    static Node BesideCross(Node title)
    {
        title.GetComponent<Glyphora>()!.Padding = new(70, 0, 70, 0);
        return title;
    }

    static Node Envelope(int rarity, float x, float y, float angle)
    {
        var envelope = Kit.Icon($"album-pack-{rarity}", UiRect.Box(300, 225, x, y), Color.White);
        envelope.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(angle));
        return envelope;
    }
}
