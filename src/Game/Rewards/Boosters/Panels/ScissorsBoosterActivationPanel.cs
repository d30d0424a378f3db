/*
 * Sends the scissors across the keyboard while the unused keys play their animation and a trail of
 * particles goes along. The picture first moves to one side of the keys, is turned, and then
 * crosses to the other; the trail makes the same crossing in the lines container. At the end the
 * trail is stopped and the card hidden.
 */
using System.Numerics;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Flow.Palettes;
using Zarnock.Game.Play.Keyboard;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Rewards;

/// <summary>Scissors sweep over the keyboard, and leave the keys that the level needs.</summary>
public sealed class ScissorsBoosterActivationPanel : BaseGameBoosterActivationPanel
{
    const float Overrun = 202, SweepTime = 0.8f;

    [Inject] IPellorPaletteModule PaletteModule { get; set; } = null!;

    protected override async Task<bool> PlayActivateBoosterAnimation()
    {
        if (Scene.FindFirst<BaseKeyboardController>() is not { } keyboard) return false;
        await Reveal();
        var keys = keyboard.TargetTransform;
        // Keys 1000 wide give a reach of 500 + 202 = 702, so the sweep covers 1404 in 0.8 seconds.
        var (middle, reach) = (keys.Node.Middle(), new Vector3(keys.Width / 2 + Overrun, 0, 0));
        await Play(new Sequence().Append(m_item.Node.MoveTo(middle - reach, 0.3f).SetEase(TweenEase.InQuad)).Join(m_titleGroup.FadeTo(0, 0.2f)));
        m_item.SetBackgroundActive(false);
        m_item.Node.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -MathF.PI / 2);
        var trail = Trail(keys.Height);
        m_linesContainer.Add(trail.Node);
        trail.Node.Position = middle - reach;
        // Scissors and trail share their ends, time and linear ease, which keeps them together; a
        // change to one must be made to both.
        var sweep = new Sequence().Append(m_item.Node.MoveTo(middle + reach, SweepTime).SetEase(TweenEase.Linear))
            .Join(trail.Node.MoveTo(middle + reach, SweepTime).SetEase(TweenEase.Linear));
        foreach (var key in keyboard.GetUnusedButtons()) _ = sweep.Join(key.PlayPreBoosterAnimation());
        await Play(sweep);
        // The trail loops and does not lie in the card, so hiding the card would not end it.
        trail.Stop();
        m_card.ActiveSelf = false;
        return true;
    }

    /// <summary>Snippets in the colour of the letters.</summary>
    ParticleSystem Trail(float height)
    {
        var trail = new ParticleSystem(new ParticleSettings
        {
            Sprite = Resources.Load<Sprite>("spark"), IsLooping = true, Rate = 160, StaysInWorld = true, Area = new(20, height), Life = (0.15f, 0.35f), Speed = (20, 90),
            Size = (16, 34), SizeOverLife = AnimationCurve.Straight(0, 1, 1, 0),
            StartColor = PaletteModule.GetCurrentVisualConfig()?.KeyboardData.GetKeyVisualData(EKeyStatus.Default)?.TextColor ?? Kit.Ink,
        });
        // The node needs no variable, as the caller reaches it through trail.Node.
        _ = new Node("Trail") { trail };
        return trail;
    }
}
