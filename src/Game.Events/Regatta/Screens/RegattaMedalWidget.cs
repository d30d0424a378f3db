using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Regatta;

/// <summary>A place as a number on a disc of gold, silver, bronze or paper.</summary>
public sealed class RegattaMedalWidget : UiComponent
{
    static readonly Color[] s_metals = [Color.Hex("F0C25E"), Color.Hex("C9D3DE"), Color.Hex("E0A878")];

    [Wired] internal Shape m_disc = null!;
    [Wired] internal Glyphora m_numberText = null!;

    /// <summary>From 1.</summary>
    public int Place { get; private set; }

    public void SetPlace(int place)
    {
        Place = Math.Max(place, 1);
        m_disc.Color = Place <= s_metals.Length ? s_metals[Place - 1] : Kit.Track;
        m_numberText.SetText($"{Place}");
    }

    public Tween Pulse() => Node.PunchScale(new(0.3f), 0.35f, vibrato: 1);
}
