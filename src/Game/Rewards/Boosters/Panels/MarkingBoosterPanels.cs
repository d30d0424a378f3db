/*
 * Plays three boosters that work on the keyboard, the field and the counter of lives. Each reveals
 * the panel and then animates: scissors cross the keys while the unused ones play their animation,
 * a highlight runs over the field, and the last flies to the counter. The first two give false
 * when their target is not in the scene; the last falls back on a pill of its own.
 */
using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Flow;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Keyboard;

namespace Zarnock.Game.Rewards;

/// <summary>Scissors sweep over the keyboard, and leave the keys that the level needs.</summary>
public sealed class ScissorsBoosterActivationPanel : BaseGameBoosterActivationPanel
{
    /// <summary>
    /// How far past each edge of the keys the sweep starts and ends: keys 1000 wide give a reach of
    /// 500 + 202 = 702 on either side of the middle.
    /// </summary>
    const float Overrun = 202;

    protected override async Task<bool> PlayActivateBoosterAnimation()
    {
        if (Scene.FindFirst<BaseKeyboardController>() is not { } keyboard) return false;
        await Reveal();
        var keys = keyboard.TargetTransform;
        var (middle, reach) = (keys.Node.Middle(), new Vector3(keys.Width / 2 + Overrun, 0, 0));
        // The picture moves without its title, so the title fades out meanwhile.
        await Play(new Sequence().Append(m_item.Node.MoveTo(middle - reach, 0.3f).SetEase(TweenEase.InQuad)).Join(m_titleGroup.FadeTo(0, 0.2f)));
        m_item.SetBackgroundActive(false);
        m_item.Node.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -MathF.PI / 2);
        var sweep = new Sequence().Append(m_item.Node.MoveTo(middle + reach, 0.8f).SetEase(TweenEase.Linear));
        // Joined to the sweep, the keys' animations start along with it, and Play waits for them
        // as well.
        foreach (var key in keyboard.GetUnusedButtons()) _ = sweep.Join(key.PlayPreBoosterAnimation());
        await Play(sweep);
        m_card.ActiveSelf = false;
        return true;
    }
}

/// <summary>Cells of the selected number light up from now on.</summary>
public sealed class HighlightBoosterActivationPanel : BaseGameBoosterActivationPanel
{
    protected override async Task<bool> PlayActivateBoosterAnimation()
    {
        if (Scene.FindFirst<BaseFieldController>() is not { } field) return false;
        await Reveal();
        await Play(BoosterFlights.Highlight(m_linesContainer, Origin, field));
        return true;
    }
}

/// <summary>Flies to the player's lives; where the screen does not show them, the panel does.</summary>
public sealed class InfinityLifeBoosterActivationPanel : BaseGameBoosterActivationPanel
{
    [Wired] internal Node m_counterRoot = null!;
    [Wired] internal Glyphora m_energyText = null!;

    [Inject] EnergyController EnergyController { get; set; } = null!;
    [Inject] EnergyCounterWidgetController Counters { get; set; } = null!;

    EnergyCounterWidget? Counter => Counters.GetCounterWidget() is { IsActiveAndEnabled: true } counter ? counter : null;

    public override void ShowPanel(bool showInstant)
    {
        // Set before the base shows the panel, so the pill does not flash up beside a real
        // counter.
        m_counterRoot.ActiveSelf = Counter is null;
        m_energyText.SetText($"{EnergyController.CurrentEnergyCount}");
        base.ShowPanel(showInstant);
    }

    protected override async Task<bool> PlayActivateBoosterAnimation()
    {
        await Reveal();
        // Counter is looked up again here, so one that has come since ShowPanel becomes the
        // target.
        await FlyTo((Counter?.FlyTarget ?? m_counterRoot).Middle());
        Counter?.SetInfinityBoosterActive();
        m_energyText.SetText("∞");
        if (m_counterRoot.ActiveSelf) await Play(m_counterRoot.PunchScale(new(0.15f), 0.5f, vibrato: 2));
        return true;
    }
}
