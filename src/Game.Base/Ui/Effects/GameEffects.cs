using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Ui.Effects;

/// <summary>Small answers to what happens on the board: never more than a breath long, and the better the moment, the more of it.</summary>
public static class GameEffects
{
    static readonly AnimationCurve s_comeAndGo = new(new CurveKey(0, 0.4f), new CurveKey(0.25f, 1), new CurveKey(1, 0));

    /// <summary>By the ids under which cells ask for them.</summary>
    public static IReadOnlyList<(string Id, ParticleSettings[] Particles)> All =>
    [
        ("right_letter", [Burst(8, 620, 18, Kit.Teal)]),
        ("decrypt_letter", [Burst(5, 460, 16, Kit.Blue)]),
        ("hint_letter", [Burst(10, 700, 22, Kit.Gold), Rising(4, Kit.Gold)]),
        ("super_hint_letter", [Burst(14, 900, 24, Kit.Plum), Burst(8, 560, 18, Kit.Gold), Rising(6, Kit.Plum)]),
    ];

    /// <summary>Sparks that fly apart and slow down.</summary>
    static ParticleSettings Burst(int count, float speed, float size, Color color) => new()
    {
        Sprite = Resources.Load<Sprite>("spark"), Duration = 0.1f, Bursts = [new(0, count)], Area = new(70, 110), IsRound = true, Life = (0.35f, 0.6f),
        Speed = (speed * 0.6f, speed), Drag = 0.98f, Size = (size, size * 1.7f), Angle = (0, 90), Spin = (-120, 120), StartColor = color, SizeOverLife = s_comeAndGo,
    };

    /// <summary>A few that float up from the letter.</summary>
    static ParticleSettings Rising(int count, Color color) => new()
    {
        Sprite = Resources.Load<Sprite>("spark"), Duration = 0.3f, Rate = count / 0.3f, Area = new(70, 60), Life = (0.5f, 0.9f), Direction = (80, 100),
        Speed = (80, 170), Size = (16, 26), StartColor = color, SizeOverLife = s_comeAndGo,
    };

    internal sealed class EffectTemplate(string name, ParticleSettings[] particles) : Template<EffectComponent>
    {
        protected override Node Build(EffectComponent effect)
        {
            effect.m_effects = Array.ConvertAll(particles, settings => new ParticleSystem(settings, playsByItself: false));
            return new Node(name) { effect, effect.m_effects.Select(system => new Node("Particles") { system }) };
        }
    }
}
