/*
 * Builds the looping sparks that follow a flying card. They stay where they were born while the
 * emitter moves on, and shrink to nothing over their life.
 */
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Effects;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>The sparks behind a card that a hint sends to its cell.</summary>
sealed class SolitaireCardTrailTemplate : Template<EffectComponent>
{
    protected override Node Build(EffectComponent effect)
    {
        var sparks = new ParticleSettings
        {
            Sprite = Resources.Load<Sprite>("spark"), IsLooping = true, StaysInWorld = true, Rate = 50, Area = new(90, 90), Life = (0.25f, 0.5f),
            Speed = (20, 80), Size = (20, 40), StartColor = Kit.Gold, SizeOverLife = AnimationCurve.Straight(0, 1, 1, 0),
        };
        // It does not start by itself, and as it loops it runs until something ends it, as
        // SolitaireCardView does with CompleteEmission.
        effect.m_effects = [new(sparks, playsByItself: false)];
        return new("Trail") { effect, new Node("Particles") { effect.m_effects[0] } };
    }
}
