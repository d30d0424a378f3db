using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;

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
        RewardTemplates.Sparks(out firework.m_burst, reach: 0.55f),
    };
}
