using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Albums;

/// <summary>What the screens of the album have in common.</summary>
static class AlbumKit
{
    /// <summary>How full the album is, and how near the next wild card.</summary>
    public static Node Bars(UiRect rect, out AlbumProgressBarWidget cards, out AlbumWildCardProgressWidget wildCard) => Kit.Card(rect,
        (cards = new()).Build(UiRect.Row(110, -26, left: 44, right: 50)),
        (wildCard = new()).BuildWithButton(UiRect.Row(110, 26, 0, left: 44, right: 50)));

    /// <summary>Three of the envelopes that cards come in.</summary>
    public static Node Envelopes() => EventKit.Stage(UiRect.Box(100, 380),
        Envelope(2, -210, -20, 12), Envelope(3, 210, -20, -12), Envelope(5, 0, 10, 0));

    static Node Envelope(int rarity, float x, float y, float angle)
    {
        var envelope = Kit.Icon($"album-pack-{rarity}", UiRect.Box(320, 240, x, y), Color.White);
        envelope.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(angle));
        return envelope;
    }
}
