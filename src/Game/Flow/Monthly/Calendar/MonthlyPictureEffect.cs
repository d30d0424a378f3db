/*
 * Builds the data of one particle effect, a single burst of gold sparks, under an id that other
 * code can use to ask for it.
 */
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Effects;

namespace Zarnock.Game.Flow;

/// <summary>Golden sparks that fly from the picture of a month when it is whole.</summary>
static class MonthlyPictureEffect
{
    public const string Id = "monthly_event_open_picture";

    /// <summary>
    /// Each read builds new data and asks for the sprite again, so keep the result where it is
    /// needed often.
    /// </summary>
    public static EffectData Data => new(Id, new GameEffects.EffectTemplate(Id,
    [
        new()
        {
            // A spark starts at 0.4 of its size, is full at a quarter of its life and shrinks to
            // nothing by the end.
            Sprite = Resources.Load<Sprite>("spark"), Duration = 0.1f, Bursts = [new(0, 60)], Area = new(860, 740), IsRound = true, Life = (0.7f, 1.4f),
            Speed = (300, 800), Drag = 0.92f, Size = (28, 64), Angle = (0, 90), Spin = (-120, 120), StartColor = Kit.Gold,
            SizeOverLife = new(new CurveKey(0, 0.4f), new CurveKey(0.25f, 1), new CurveKey(1, 0)),
        },
    ]));
}
