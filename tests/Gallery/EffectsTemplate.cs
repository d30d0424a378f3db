/*
 * Shows the entries of GameEffects.All two to a row, with their particles looping every 0.65
 * seconds beside a letter and the effect's id.
 */
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Effects;

namespace Zarnock.Gallery;

sealed class EffectsPage : UiComponent;

/// <summary>The effects of the board, again and again, each on a letter.</summary>
sealed class EffectsTemplate : Template<EffectsPage>
{
    /// <summary>
    /// Whole-number division picks the row: the fourth effect, i = 3, lands at x = 240, y = 0. The
    /// with expression copies the particle settings, leaving the game's own unlooped.
    /// </summary>
    protected override Node Build(EffectsPage page) => new("Effects", rect: UiRect.Fill())
    {
        page,
        new Shape { Color = Kit.Paper },
        GameEffects.All.Select((effect, i) => new Node(effect.Id, rect: UiRect.Box(400, 400, i % 2 * 480 - 240, 500 - i / 2 * 500))
        {
            Kit.Text("R", 76, FontWeight.Bold),
            Kit.Text(effect.Id, 30, color: Kit.SoftInk, rect: UiRect.Row(40, anchor: 0)),
            effect.Particles.Select(particles => new Node("Particles") { new ParticleSystem(particles with { IsLooping = true, Duration = 0.65f }) }),
        }),
    };
}
