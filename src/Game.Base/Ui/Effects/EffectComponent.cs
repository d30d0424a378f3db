using Zarnock.Engine.Motion;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Ui.Effects;

/// <summary>Particles that play together and go back to their pool when the last of them has died.</summary>
public class EffectComponent : PoolableItem
{
    internal ParticleSystem[] m_effects = [];
    internal bool m_playOnShow = true;

    bool[]? m_defaultLoops;
    bool m_isPlaying;

    /// <summary>The effect went back. Each listener hears it once.</summary>
    public event Action<EffectComponent>? Despawned;

    /// <summary>Something of it can still be seen, or will be.</summary>
    public bool IsActive => Array.Exists(m_effects, effect => effect.IsAlive());

    public void Play()
    {
        m_isPlaying = true;
        RestoreDefaultLoops();
        foreach (var effect in m_effects)
        {
            effect.EmissionEnabled = true;
            effect.Play();
        }
    }

    /// <summary>Ends at once.</summary>
    public void Stop()
    {
        foreach (var effect in m_effects)
        {
            effect.Stop();
            effect.Clear();
        }
        Dispose();
    }

    /// <summary>Makes no new particles. The effect goes back once the others have died.</summary>
    public void CompleteEmission()
    {
        DisableLoops();
        foreach (var effect in m_effects) effect.EmissionEnabled = false;
    }

    public void SetColor(ParticleColor color)
    {
        foreach (var effect in m_effects) effect.StartColor = color;
    }

    public void DisableLoops()
    {
        m_defaultLoops ??= Array.ConvertAll(m_effects, effect => effect.IsLooping);
        foreach (var effect in m_effects) effect.IsLooping = false;
    }

    public void RestoreDefaultLoops()
    {
        for (var i = 0; i < m_defaultLoops?.Length; i++) m_effects[i].IsLooping = m_defaultLoops[i];
    }

    protected override void OnShow()
    {
        base.OnShow();
        if (m_playOnShow) Play();
    }

    protected override void OnHide()
    {
        m_isPlaying = false;
        base.OnHide();
        var despawned = Despawned;
        Despawned = null;
        despawned?.Invoke(this);
    }

    protected override void OnLateUpdate()
    {
        if (m_isPlaying && !IsActive) Dispose();
    }
}
