/*
 * Tells the result of the ended week in texts, sound and a move between two league icons.
 * ShowPanel prefers the result stored in the model to the panel's own data, fills the view, starts
 * the animation and records the league as reached. The stored result stays until the close button
 * is clicked, which then leads to the tournament if one is active.
 */
using System.Globalization;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Leagues;

/// <summary>Tells how the week has ended, and leads to the new one.</summary>
public sealed class WeeklyTournamentChangeLeaguePanel : StackablePanelWithData<WeeklyTournamentChangeLeaguePanelData>
{
    [Wired] internal UIButtonWidget m_closeButton = null!;
    [Wired] internal WeeklyTournamentThemeApplier m_themeApplier = null!;
    [Wired] internal Glyphora m_greetingText = null!, m_leagueText = null!, m_titleText = null!;
    [Wired] internal Image m_previousLeagueImage = null!, m_currentLeagueImage = null!;
    [Wired] internal ParticleSystem m_sparks = null!;

    [Inject] WeeklyTournamentModel Model { get; set; } = null!;
    [Inject] WeeklyTournamentProvider Provider { get; set; } = null!;
    [Inject] WeeklyTournamentAnalytics Analytics { get; set; } = null!;
    [Inject] IAudioManager Audio { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        // The panel may have waited since the player spoke another language.
        var result = Model.Data.UntoldResult is { } untold ? Provider.Describe(untold) : Data ?? new();
        // Already the league after the change; the previous one is found by subtraction below, so
        // 3 after a rise of 1 gives 2.
        var league = Model.Data.CurrentLeagueIndex;
        if (result.LeagueIncreaseValue > 0) Audio.PlaySound("won").Forget();
        m_themeApplier.Apply();
        m_greetingText.SetText(Terms.Translate(result.WasAway ? "weekly.welcome_back" : "weekly.week_is_over"));
        m_leagueText.SetText(Provider.GetLeagueTitle());
        m_titleText.SetText(string.Format(CultureInfo.InvariantCulture, result.TitleFormat, Keyword(result.UserPlace), Keyword(result.LeagueName),
            Keyword(result.EarnedLeagueName)));
        m_previousLeagueImage.Sprite = Provider.GetLeagueIcon(league - result.LeagueIncreaseValue);
        // Sign cuts a change of several leagues down to one move. The test for a new league stands
        // before ReachLeague, which might otherwise have made it a known one.
        PlayChange(Math.Sign(result.LeagueIncreaseValue), isNewLeague: !Model.Data.ReachedLeaguesIndexes.Contains(league));

        Model.ReachLeague(league);
        Model.Save();
        Analytics.SendTournamentEvent(TournamentReports.PopupShow);
        Subscribe(m_closeButton.EventButtonClick, _ =>
        {
            // Cleared and saved only on the click, so a result that was shown but not closed is
            // kept.
            Model.Data.UntoldResult = null;
            Model.Save();
            if (Provider.IsTournamentActive) UIManager.ShowPanel<WeeklyTournamentPanel>();
            // The close action follows the same test as the line above: Play when the tournament's
            // panel has just been opened, Close when nothing follows.
            OnClosePanel(Provider.IsTournamentActive ? EStackablePanelCloseAction.Play : EStackablePanelCloseAction.Close);
        });
    }

    /// <summary>
    /// Ends the sequence of PlayChange, which is bound to this panel.
    /// </summary>
    protected override void OnDestroyed() => Tweens.Kill(this);

    string Keyword(object value)
    {
        var color = (Color32)(Data?.LeagueIncreaseValue switch
        {
            > 0 => Kit.Teal,
            < 0 => Kit.CoralInk,
            _ => Provider.GetGraphicsConfig(WeeklyTournamentResourcesConfig.Accent)?.SourceColor ?? Kit.Ink,
        });
        // Two hex digits for each channel, without alpha: 255, 128, 0 gives #FF8000.
        return $"<color=#{color.R:X2}{color.G:X2}{color.B:X2}><b>{value}</b></color>";
    }

    /// <summary>Better leagues lie to the right. One that is new to the player comes as a shadow, and then lights up.</summary>
    void PlayChange(int direction, bool isNewLeague)
    {
        const float Way = 240, Time = 0.5f;
        var (previous, current) = (m_previousLeagueImage, m_currentLeagueImage);
        // The starting positions below are set at once, outside the sequence, so this pause lets
        // the player see the old league first.
        var sequence = new Sequence(this).AppendPause(0.6f);
        // Without a change both icons would be the same league, so one is hidden.
        previous.Node.ActiveSelf = direction != 0;
        // On a rise the new icon comes from +240 to the middle while the old one leaves for −240;
        // on a fall the signs turn round.
        if (direction != 0)
        {
            (current.Rect.AnchoredPosition, current.Node.LocalScale) = (new(Way * direction, 0), new(0.45f));
            // The last step of the sequence turns it white; for a league already reached it is
            // white from the start.
            current.Color = isNewLeague ? Kit.Ink.WithAlpha(0.4f) : Color.White;
            sequence.Append(current.Rect.MoveXTo(0, Time)).Join(current.Node.ScaleTo(1, Time))
                .Join(previous.Rect.MoveXTo(-Way * direction, Time)).Join(previous.Node.ScaleTo(0.45f, Time)).Join(previous.FadeTo(0.4f, Time))
                .Append(current.ColorTo(Color.White, 0.2f));
        }
        // Appended after the moves, so the sparks wait until the new icon has arrived.
        if (direction > 0) sequence.Append(() => m_sparks.Play());
        // A rise and an unchanged league get the punch; a fall ends quietly.
        if (direction >= 0) sequence.Append(current.Node.PunchScale(new(0.1f), 0.4f, vibrato: 4));
    }
}
