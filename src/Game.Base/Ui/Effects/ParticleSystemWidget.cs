/*
 * Passes one command on to a whole group of particle systems and lets their node follow another.
 * The group is whatever m_particleEffects holds: while it is empty, IsPlaying is false and the
 * commands do nothing.
 */
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Ui.Effects;

/// <summary>Particles that play together, and may follow something.</summary>
public sealed class ParticleSystemWidget : Component
{
    internal ParticleSystem[] m_particleEffects = [];

    Node? m_chased;

    public bool IsPlaying => Array.Exists(m_particleEffects, effect => effect.IsPlaying);

    public void Play(bool withChildren = true) => Array.ForEach(m_particleEffects, effect => effect.Play(withChildren));
    public void Stop(bool withChildren = true) => Array.ForEach(m_particleEffects, effect => effect.Stop(withChildren));
    public void Clear(bool withChildren = true) => Array.ForEach(m_particleEffects, effect => effect.Clear(withChildren));
    public void SetColor(ParticleColor color) => Array.ForEach(m_particleEffects, effect => effect.StartColor = color);

    /// <summary>Null to stay where it is.</summary>
    public void SetChaseTransform(Node? target) => m_chased = target;

    protected override void OnUpdate()
    {
        // Only the position is taken over, anew at each update. Without a target the node stays
        // where it last was.
        if (Exists(m_chased)) Node.Position = m_chased.Position;
    }
}
