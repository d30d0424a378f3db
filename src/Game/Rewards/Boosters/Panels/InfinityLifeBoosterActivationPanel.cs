/*
 * Flies the booster to the counter of lives, or to a pill of its own when no counter is active.
 * ShowPanel decides whether the pill is seen, and the animation later picks its target and plays
 * the effect there.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Flow;

namespace Zarnock.Game.Rewards;

/// <summary>Flies to the player's lives; where the screen does not show them, the panel does.</summary>
public sealed class InfinityLifeBoosterActivationPanel : BaseGameBoosterActivationPanel
{
    [Wired] internal Node m_counterRoot = null!;
    [Wired] internal Glyphora m_energyText = null!;

    [Inject] EnergyController EnergyController { get; set; } = null!;
    [Inject] EnergyCounterWidgetController Counters { get; set; } = null!;

    /// <summary>
    /// Looked up afresh at each read, so a counter that comes or goes between showing and flying is
    /// noticed.
    /// </summary>
    EnergyCounterWidget? Counter => Counters.GetCounterWidget() is { IsActiveAndEnabled: true } counter ? counter : null;

    public override void ShowPanel(bool showInstant)
    {
        m_counterRoot.ActiveSelf = Counter is null;
        m_energyText.SetText($"{EnergyController.CurrentEnergyCount}");
        base.ShowPanel(showInstant);
    }

    protected override async Task<bool> PlayActivateBoosterAnimation()
    {
        await Reveal();
        await FlyTo((Counter?.FlyTarget ?? m_counterRoot).Middle());
        Counter?.SetInfinityBoosterActive();
        m_energyText.SetText("∞");
        // Asks the pill itself, not Counter, so a hidden pill costs no time.
        if (m_counterRoot.ActiveSelf) await Play(m_counterRoot.PunchScale(new(0.15f), 0.5f, vibrato: 2));
        return true;
    }
}
