using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Events.Fireworks;

sealed class FireworkTemplate : Template<FireworkBoosterComponent>
{
    protected override Node Build(FireworkBoosterComponent firework) => new("Firework", rect: UiRect.Box(0, 0))
    {
        firework,
        new Node("Trail")
        {
            (firework.m_trail = new(new ParticleSettings
            {
                Sprite = Resources.Load<Sprite>("spark"), IsLooping = true, Rate = 60, StaysInWorld = true, Life = (0.2f, 0.35f), Speed = (20, 90),
                Size = (16, 34), StartColor = Kit.Gold, SizeOverLife = AnimationCurve.Straight(0, 1, 1, 0),
            }, playsByItself: false)),
        },
        (firework.m_rocket = FireworksKit.Rocket(UiRect.Box(60, 150))),
        (firework.m_launch = new()
        {
            m_scaleRoot = firework.m_rocket,
            m_bounceInParameters = new TweenScaleParameters { DefaultScale = new(0.4f), Scale = new(1.25f) }.Lasting(0.14f, TweenEase.OutQuad),
            m_bounceOutParameters = new TweenScaleParameters { Scale = Vector3.One }.Lasting(0.16f, TweenEase.InOutSine),
        }),
        RewardTemplates.Sparks(out firework.m_burst, reach: 0.55f),
    };
}
