/*
 * Follows pooled particle effects from being shown, through their end, to being used again.
 * EffectsModule builds them from templates by name, one that ends by itself and one that loops
 * until it is told to complete. Particles are emitted for 0.2 s and live for 0.2 s, so the short
 * effect is over after about 24 steps of the host.
 */
using System.Numerics;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Effects;

namespace Zarnock.Game.Tests.Ui;

public sealed class EffectTests : IDisposable
{
    sealed class SparksTemplate : Template<EffectComponent>
    {
        protected override Node Build(EffectComponent effect)
        {
            // The particles don't start by themselves, so that an effect taken from the pool can
            // start them anew.
            var sparks = new ParticleSystem(new() { Rate = 30, Duration = 0.2f, Life = (0.2f, 0.2f), IsLooping = IsLooping }, playsByItself: false);
            effect.m_effects = [sparks];
            return new Node("Sparks") { effect, sparks };
        }

        public bool IsLooping { get; init; }
    }

    readonly UiHost m_host = new();
    readonly EffectsModule m_effects;

    public EffectTests() => m_effects = new EffectsModule(new PoolManager(m_host.Container), m_host.Ui,
        [new("sparks", new SparksTemplate()), new("fountain", new SparksTemplate { IsLooping = true })]);

    public void Dispose() => m_host.Dispose();

    [Fact]
    public void An_effect_goes_back_by_itself_and_is_used_again()
    {
        var first = m_effects.ShowEffect("sparks", new Vector3(3, 4, 0), inUI: false)!;
        var ended = 0;
        first.Despawned += _ => ended++;
        Assert.Equal(new Vector3(3, 4, 0), first.Node.Position);
        m_host.Step(10);
        // After 10 steps the first effect is still playing, so a second request must get another
        // one.
        Assert.NotSame(first, m_effects.ShowEffect("sparks", m_effects.EffectsRoot));
        m_host.Step(40);
        Assert.Equal((1, false), (ended, first.Node.ActiveSelf));
        // Both are back by now. Two are taken because the order in which the pool hands them out
        // is left open.
        Assert.Contains(first, new[] { m_effects.ShowEffect("sparks", m_effects.EffectsRoot), m_effects.ShowEffect("sparks", m_effects.EffectsRoot) });
        Assert.Null(m_effects.ShowEffect("smoke", m_effects.EffectsRoot));
    }

    [Fact]
    public void An_endless_effect_ends_when_it_is_told_to()
    {
        var fountain = m_effects.ShowEffect("fountain", m_effects.EffectsRoot)!;
        m_host.Step(120);
        Assert.True(fountain.IsActive);
        // No new particles come, but the living ones may finish, which takes at most 12 of the 40
        // steps.
        fountain.CompleteEmission();
        m_host.Step(40);
        Assert.False(fountain.Node.ActiveSelf);
        // Disposing an effect that has already gone back must leave it fit for use, and its next
        // show must loop again.
        fountain.Dispose();
        Assert.Same(fountain, m_effects.ShowEffect("fountain", m_effects.EffectsRoot));
        m_host.Step(60);
        Assert.True(fountain.IsActive);
    }
}
