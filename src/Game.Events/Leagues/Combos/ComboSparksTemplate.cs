/*
 * Builds the node of a pooled effect: one burst of seven gold sparks that shrink as they fly. The
 * particles wait to be played, and the pooled item gets them together with its rule for
 * deactivation.
 */
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Leagues;

sealed class ComboSparksTemplate : Template<EffectPoolableItem>
{
    protected override Node Build(EffectPoolableItem effect)
    {
        var sparks = new ParticleSystem(new ParticleSettings
        {
            Sprite = Resources.Load<Sprite>("spark"), Bursts = [new(0, 7)], Duration = 0.1f, Life = (0.4f, 0.7f), Speed = (260, 520), Drag = 0.95f, Size = (18, 32),
            Spin = (-120, 120), StartColor = Kit.Gold, SizeOverLife = AnimationCurve.Straight(0, 1, 1, 0),
        }, playsByItself: false);
        (effect.m_particleSystems, effect.m_autoDeactivate, effect.m_deactivateDelay) = ([sparks], true, 1);
        // The longest spark lives 0.7, so the delay of 1 outlasts the burst.
        return new("Sparks") { effect, sparks };
    }
}
