/*
 * Builds the node tree of the panel shown when a bomb has run out of moves, together with the clip
 * that plays on it. Build hands the local function Burst to the panel as m_clip, and the panel
 * calls it when it is initialized. The panel then appends its own callbacks to the sequence it
 * gets back, so Burst has to return a sequence that covers the whole animation.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Board;

sealed class BombsExpiredPanelTemplate : Template<BombsExpiredPanel>
{
    const int Puffs = 9;
    const float SwellTime = 0.55f, PuffTime = 0.55f;

    protected override Node Build(BombsExpiredPanel panel)
    {
        var bomb = new Node("Bomb", rect: UiRect.Box(260, 260))
        {
            Kit.Box(UiRect.Fill(), Kit.CoralInk, Corners.Round),
            Kit.Text("0", 150, FontWeight.ExtraBold, Color.White),
            Kit.Icon("spark", UiRect.Box(110, 110, 120, 120), Kit.Gold),
        };
        // Lasts as long as the swell, so the shaking stops when the bomb starts to collapse.
        var shake = new TweenShakeRotationComponent
        {
            m_shakeRoot = bomb, m_shakeParameters = new TweenRotationShakeParameters { Strength = new(0, 0, 10), FadeOut = false }.Lasting(SwellTime, TweenEase.OutQuad),
        };
        bomb.Add(shake);
        Node[] puffs = [.. Enumerable.Range(0, Puffs).Select(static i => Kit.Box(UiRect.Box(200, 200), i % 3 == 0 ? Kit.Gold : Kit.CardColor, Corners.Round))];
        (panel.m_clip, panel.m_layerOrder, panel.m_panelAnimation) = (Burst, Kit.PopupOrder, new UIAnimationAlpha(Kit.ArriveTime));
        return new("BombsExpiredPanel", rect: UiRect.Fill())
        {
            panel,
            new CanvasGroup(),
            Kit.Dim(out _, 0.7f),
            new Node("Burst", rect: UiRect.Box(0, 0, 0, 200)) { puffs, bomb },
            Kit.Text("Out of moves!", 76, FontWeight.ExtraBold, Color.White, UiRect.Box(960, 110, 0, -220)).OneLine(),
        };

        Sequence Burst()
        {
            // The clip leaves the bomb at scale 0, so each run has to set the starting scale
            // again.
            bomb.LocalScale = new Vector3(0.4f);
            var clip = new Sequence()
                .Append(bomb.ScaleTo(1.15f, SwellTime).SetEase(TweenEase.OutBack))
                .Join(shake.PlayIn())
                .Append(bomb.ScaleTo(0, 0.12f).SetEase(TweenEase.InQuad));
            foreach (var (i, puff) in puffs.Index())
            {
                // Nine puffs stand 40 degrees apart: puff 0 flies 280 to the right, puff 1 flies
                // 200 at 40 degrees, and so on by turns.
                var (sin, cos) = float.SinCos(float.Tau * i / Puffs);
                puff.LocalScale = Vector3.Zero;
                // Insert takes a time from the start of the clip, so all puffs leave at 0.55 s,
                // just as the bomb collapses. Each grows for 0.12 s and shrinks for 0.43 s while
                // it flies, which ends the clip at 1.1 s.
                clip.Insert(SwellTime, puff.Rect!.MoveTo(new Vector2(cos, sin) * (i % 2 == 0 ? 280 : 200), PuffTime).SetEase(TweenEase.OutCubic))
                    .Insert(SwellTime, new Sequence().Append(puff.ScaleTo(1, 0.12f)).Append(puff.ScaleTo(0, PuffTime - 0.12f).SetEase(TweenEase.InQuad)));
            }
            return clip;
        }
    }
}
