using System.Numerics;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Engine.Motion;

/// <summary>
/// An effect of many small pictures. On a canvas it is drawn in its node's place. Most calls can be meant for the
/// effects of the nodes below as well.
/// </summary>
/// <param name="playsByItself">Starts whenever its node becomes active.</param>
public sealed class ParticleSystem(ParticleSettings settings, bool playsByItself = true) : Component
{
    Particle[] m_particles = [];
    float m_time, m_due;
    uint m_emitted;

    public ParticleSettings Settings { get; } = settings;

    public ParticleColor StartColor { get; set; } = settings.StartColor;
    public Gradient? ColorOverLife { get; set; } = settings.ColorOverLife;
    public bool IsLooping { get; set; } = settings.IsLooping;

    /// <summary>Switched off, the effect goes on without new particles.</summary>
    public bool EmissionEnabled { get; set; } = true;

    public int Count { get; private set; }

    /// <summary>Its time runs, whether or not it emits.</summary>
    public bool IsPlaying { get; private set; }

    internal ReadOnlySpan<Particle> Particles => m_particles.AsSpan(0, Count);

    /// <summary>True while it may still emit or particles are in sight.</summary>
    public bool IsAlive(bool withChildren = true) => Any(withChildren, static effect => effect.IsPlaying || effect.Count > 0);

    /// <summary>Starts anew; particles in flight go on.</summary>
    public void Play(bool withChildren = true) => ForEach(withChildren, static effect =>
    {
        effect.IsPlaying = true;
        effect.m_time = -effect.Settings.Delay;
        effect.m_due = 0;
    });

    /// <summary>Emits no more; particles in flight go on.</summary>
    public void Stop(bool withChildren = true) => ForEach(withChildren, static effect => effect.IsPlaying = false);

    public void Clear(bool withChildren = true) => ForEach(withChildren, static effect =>
    {
        effect.Count = 0;
        effect.Changed?.Invoke();
    });

    /// <summary>Particles moved, came or went.</summary>
    internal event Action? Changed;

    /// <summary>Adds particles at once, playing or not.</summary>
    public void Emit(int count)
    {
        for (var i = 0; i < count && Count < Settings.MaxCount; i++) Emit();
    }

    protected override void OnAwake()
    {
        // In the world, an effect brings the canvas that cameras see it on.
        if (Canvas.Above(Node) is null) Node.Add(new Canvas { Mode = CanvasMode.World });
        Node.Add(new ParticleGraphic(this));
    }

    protected override void OnEnabled()
    {
        if (playsByItself) Play(withChildren: false);
    }

    /// <summary>What was in flight is gone when the node comes back.</summary>
    protected override void OnDisabled()
    {
        Stop(withChildren: false);
        Clear(withChildren: false);
    }

    protected override void OnUpdate()
    {
        var time = GameHost.Current.Time;
        Advance(Settings.IgnoresTimeScale ? time.UnscaledDelta : time.Delta);
    }

    /// <summary>Lets the effect go on by some seconds.</summary>
    public void Advance(float seconds)
    {
        if (!IsPlaying && Count == 0) return;
        Move(seconds);
        if (IsPlaying) PlayOn(seconds);
        Changed?.Invoke();
    }

    void Move(float seconds)
    {
        var slowing = MathF.Pow(1 - Settings.Drag, seconds);
        for (var i = 0; i < Count; i++)
        {
            ref var particle = ref m_particles[i];
            particle.Age += seconds;
            if (particle.Age >= particle.Life)
            {
                // The order of particles is not seen.
                particle = m_particles[--Count];
                i--;
                continue;
            }
            particle.Velocity = (particle.Velocity + Settings.Gravity * seconds) * slowing;
            particle.Position += particle.Velocity * seconds;
            particle.Angle += particle.Spin * seconds;
        }
    }

    void PlayOn(float seconds)
    {
        var before = m_time;
        m_time += seconds;
        if (m_time < 0) return;
        while (true)
        {
            var end = Math.Min(m_time, Settings.Duration);
            if (EmissionEnabled)
            {
                m_due += Math.Max(end - Math.Max(before, 0), 0) * Settings.Rate;
                Emit((int)m_due);
                foreach (var burst in Settings.Bursts)
                    if (burst.Time >= before && burst.Time < end) Emit(burst.Count);
            }
            m_due -= (int)m_due;
            if (m_time < Settings.Duration) return;
            if (!IsLooping || Settings.Duration <= 0)
            {
                IsPlaying = false;
                return;
            }
            m_time -= Settings.Duration;
            before = 0;
        }
    }

    void Emit()
    {
        if (Count == m_particles.Length) Array.Resize(ref m_particles, Math.Clamp(Count * 2, 16, Math.Max(Settings.MaxCount, 16)));
        var seed = (uint)InstanceId * 7919 + m_emitted++ * 16;
        float Random(uint number) => Scatter.Value(seed, number);

        var place = new Vector2(Random(0) - 0.5f, Random(1) - 0.5f) * Settings.Area;
        if (Settings.IsRound)
        {
            var (sin, cos) = MathF.SinCos(Random(0) * MathF.Tau);
            place = new Vector2(cos, sin) * MathF.Sqrt(Random(1)) * Settings.Area / 2;
        }
        var (y, x) = MathF.SinCos(Settings.Direction.At(Random(2)) * MathF.PI / 180);
        var velocity = new Vector2(x, y) * Settings.Speed.At(Random(3));
        if (Settings.StaysInWorld)
        {
            var toWorld = Node.LocalToWorld;
            place = Vector2.Transform(place, toWorld);
            velocity = Vector2.TransformNormal(velocity, toWorld);
        }
        m_particles[Count++] = new Particle
        {
            Position = place,
            Velocity = velocity,
            Life = Settings.Life.At(Random(4)),
            Size = Settings.Size.At(Random(5)),
            Angle = Settings.Angle.At(Random(6)),
            Spin = Settings.Spin.At(Random(7)),
            Color = StartColor.Evaluate(Settings.Duration > 0 ? Math.Clamp(m_time / Settings.Duration, 0, 1) : 0, Random(8)),
        };
    }

    void ForEach(bool withChildren, Action<ParticleSystem> action) => Any(withChildren, effect =>
    {
        action(effect);
        return false;
    });

    bool Any(bool withChildren, Func<ParticleSystem, bool> test)
    {
        return withChildren ? Below(Node) : test(this);

        bool Below(Node node)
        {
            foreach (var component in node.Components)
                if (component is ParticleSystem effect && test(effect)) return true;
            foreach (var child in node.Children)
                if (Below(child)) return true;
            return false;
        }
    }
}
