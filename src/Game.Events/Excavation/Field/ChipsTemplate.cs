/*
 * Builds the burst of particles for a hit block: an effect component with one particle system
 * under it, which throws as many chips as the constructor was given.
 */
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui.Effects;

namespace Zarnock.Game.Events.Excavation;

/// <summary>What flies off a block that is hit.</summary>
sealed class ChipsTemplate(int count) : Template<EffectComponent>
{
    protected override Node Build(EffectComponent effect)
    {
        // The colour is the edge of clay, for hard blocks too. The size curve falls from 1 to 0,
        // so chips shrink away instead of vanishing at full size.
        var chips = new ParticleSystem(new ParticleSettings
        {
            Sprite = Resources.Load<Sprite>("dot"), Duration = 0.1f, Bursts = [new(0, count)], Area = new(90, 90), Life = (0.3f, 0.55f), Speed = (350, 800), Drag = 0.98f,
            Size = (18, 44), StartColor = WordsExcavationFieldCellView.ChipColor, SizeOverLife = AnimationCurve.Straight(0, 1, 1, 0),
        }, playsByItself: false);
        effect.m_effects = [chips];
        return new("Chips") { effect, new Node("Particles") { chips } };
    }
}
