using Zarnock.Engine.Motion;

namespace Zarnock.Game.Screens;

/// <summary>Particles that go back to their pool after a set time.</summary>
public sealed class EffectPoolableItem : PoolableItem
{
    internal bool m_autoDeactivate;
    internal float m_deactivateDelay;
    internal ParticleSystem[] m_particleSystems = [];

    public void PlayEffect()
    {
        Tweens.Kill(this);
        foreach (var particles in m_particleSystems)
        {
            particles.Clear();
            particles.Play();
        }
        if (m_autoDeactivate) Tween.After(m_deactivateDelay, Dispose).SetId(this);
    }

    public override void Dispose()
    {
        Tweens.Kill(this);
        base.Dispose();
    }

    protected override void OnDestroyed() => Tweens.Kill(this);
}
