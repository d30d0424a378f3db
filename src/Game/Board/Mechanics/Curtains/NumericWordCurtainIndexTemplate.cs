/*
 * Builds a numbered disc with a trail and a burst of sparks, used both for the numbers on a
 * curtain and for the copies that fly there. Disc and effects are siblings, so the disc can vanish
 * at the landing while its trail is still dying away.
 */
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Board;

sealed class NumericWordCurtainIndexTemplate : Template<NumericWordCurtainIndexWidget>
{
    protected override Node Build(NumericWordCurtainIndexWidget index)
    {
        var sparks = new ParticleSettings
        {
            Sprite = Resources.Load<Sprite>("spark"), StartColor = Kit.Gold, Life = (0.3f, 0.5f), Size = (14, 26), Angle = (0, 90),
            SizeOverLife = new(new CurveKey(0, 1), new CurveKey(1, 0)),
        };
        // StaysInWorld leaves the particles where they came out while the number flies on.
        index.m_trailEffect = new(sparks with { IsLooping = true, Rate = 50, Speed = (10, 50), StaysInWorld = true }, playsByItself: false);
        // One burst of 8 at the start, with no steady rate set.
        index.m_explodeEffect = new(sparks with { Duration = 0.1f, Bursts = [new(0, 8)], Speed = (260, 420), Drag = 0.98f }, playsByItself: false);
        var disc = new Node("Disc", rect: index.m_scaleTransform = UiRect.Fill())
        {
            (index.m_canvasGroup = new CanvasGroup()),
            Kit.Box(UiRect.Fill(), Kit.CardColor, Corners.Round),
            (index.m_unlockedRoot = Kit.Box(UiRect.Fill(), Kit.Gold, Corners.Round)),
            Kit.Text("", 48, out index.m_indexText, FontWeight.Bold),
        };
        // A number with several digits stays on one line.
        index.m_indexText.WordWrap = false;
        return new("Number", rect: UiRect.Box(72, 72)) { index, new Node("Trail") { index.m_trailEffect }, disc, new Node("Sparks") { index.m_explodeEffect } };
    }
}
