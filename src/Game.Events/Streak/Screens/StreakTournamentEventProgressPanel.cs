/*
 * Plays the step after a won level. ShowPanel first puts up the numbers from before the win, then
 * runs one sequence that starts the arena's hop and changes each counter on the way. If the
 * tournament is won, the end of the sequence opens the win panel, and this one closes after it;
 * otherwise the continue button closes it. The sequence is tied to the panel, so Tweens.Kill can
 * finish it early or stop it.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Streak;

/// <summary>After a won level: the player hops a stone further, and some rivals drop out. The last stone leads to the prize. The first key is enough to go on.</summary>
public sealed class StreakTournamentEventProgressPanel : UIPanelAnimated
{
    [Wired] internal StreakTournamentArena m_arena = null!;
    [Wired] internal StreakTournamentStatsWidget m_stats = null!;
    [Wired] internal TimeLeftWidget m_timer = null!;
    [Wired] internal UIButtonWidget m_continueButtonWidget = null!;
    /// <summary>
    /// Both counter delays are counted from the end of the first one.
    /// </summary>
    internal float m_showAnimationDelay = 0.5f, m_levelsCounterAnimationDelay = 0.516f, m_playersCounterAnimationDelay = 1.533f;

    [Inject] StreakTournamentDataModel Model { get; set; } = null!;
    [Inject] StreakTournamentProvider Provider { get; set; } = null!;
    [Inject] StreakTournamentAnalytics Analytics { get; set; } = null!;
    [Inject] IAdsModule Ads { get; set; } = null!;

    public bool IsClosed { get; private set; }

    /// <summary>The player has watched a video for more of the prize.</summary>
    public bool IsExtraRewardUsed { get; private set; }

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        Analytics.SendTournamentEvent(Provider.Running, StreakTournamentAnalytics.OpenProgressPanelAction);
        Ads.BannerAdsModule.HideBanner();

        var (wins, players) = (Model.Data.WinStreakCount, Provider.GetAliveParticipantsCount());
        m_stats.Show();
        // Show has just written the current numbers, so the earlier ones must go over them
        // afterwards.
        m_stats.ShowWins(wins - 1);
        m_stats.ShowPlayers(Provider.GetPreviousAliveParticipantsCount());
        m_arena.Show(Model.Data, isBefore: true);
        m_timer.Follow(Provider.GetDurationToEnd);

        // After the last win the panel goes on to the prize by itself, so it needs no button.
        m_continueButtonWidget.Node.ActiveSelf = !Provider.IsPlayerWins;
        Subscribe(m_continueButtonWidget.EventButtonClick, _ => EmulateClick());

        // The hop starts at 0.5 s, the wins swell at 1.016 s and the players at 2.033 s, shortly
        // before the hop ends at 2.2 s.
        new Sequence(this).AppendPause(m_showAnimationDelay).Append(m_arena.Play).AppendPause(StreakTournamentArena.HopTime)
            .Insert(m_showAnimationDelay + m_levelsCounterAnimationDelay, Swell(m_stats.m_levelsCounterText.Node, () => m_stats.ShowWins(wins)))
            .Insert(m_showAnimationDelay + m_playersCounterAnimationDelay, Swell(m_stats.m_playersCounterText.Node, () => m_stats.ShowPlayers(players)))
            .OnComplete(() => { if (Provider.IsPlayerWins) ShowWinPanel().Forget(); });
    }

    public override void Tick()
    {
        // Completing, not just killing, runs OnComplete, and that opens the win panel.
        if (State == PanelState.Show && Provider.IsPlayerWins && InputState.Current.WentDownAnywhere) Tweens.Kill(this, complete: true);
    }

    public override void HidePanel(bool hideInstant)
    {
        IsClosed = true;
        // Killed without completing, so that closing does not open the win panel.
        Tweens.Kill(this);
        m_timer.Stop();
        Ads.BannerAdsModule.DisplayBanner("Banner_main_menu");
        base.HidePanel(hideInstant);
    }

    /// <summary>Closes it, as its button does.</summary>
    public void EmulateClick() => InvokeHidePanel();

    protected override void OnDestroyed() => Tweens.Kill(this);

    /// <summary>
    /// The text changes while the counter is at its largest.
    /// </summary>
    static Sequence Swell(Node counter, Action change) => new Sequence().Append(counter.ScaleTo(1.25f, 0.12f)).Append(change).Append(counter.ScaleTo(1, 0.2f));

    async Task ShowWinPanel()
    {
        m_timer.Stop();
        var panel = await UIManager.ShowPanelType<StreakTournamentWinPanel>(new BaseFinishEventPanelData(Model.Data.TournamentName, Model.Data.TournamentId));
        await Wait.Until(() => !Exists(panel), DestroyToken);
        // Set before the panel hides, so it is ready by the time IsClosed turns true.
        IsExtraRewardUsed = panel?.IsExtraRewardUsed == true;
        InvokeHidePanel();
    }
}
