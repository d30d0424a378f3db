/*
 * Builds the popup that explains the card game: a title, a moving picture, three rules and a
 * button that closes it. Build hands the panel its close button, its animator and the length of
 * the clip, so the panel type T has to bring the fields of DailyTournamentInfoPanel. The endless
 * panel keeps no record of having been shown: it answers false when asked and stores nothing when
 * told.
 */
using System.Numerics;
using Halvane;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>The same in the campaign, where it comes only when it is asked for, and always moves.</summary>
public sealed class SolitaireEndlessInfoPanel : DailyTournamentInfoPanel, IGameplayPauseElement
{
    protected override bool IsPanelShown() => false;

    protected override void MarkPanelAsShowed()
    {
    }
}

sealed class SolitaireEndlessInfoPanelTemplate : SolitaireInfoTemplate<SolitaireEndlessInfoPanel>;

/// <summary>A card goes up into its cell, and below that the rules stand in three lines.</summary>
abstract class SolitaireInfoTemplate<T> : Template<T> where T : DailyTournamentInfoPanel, new()
{
    const float Pause = 0.3f, FlightTime = 0.5f;

    protected override Node Build(T panel)
    {
        var ok = Kit.MainButton("event.got_it", out var button).With(out panel.m_closeButton);
        ok.Add(new BackKey(button));
        // The length of the "lay" clip, 0.3 + 0.5 = 0.8, so a step added in Picture must be
        // counted here too.
        panel.m_animationDuration = Pause + FlightTime;
        return Kit.Popup(panel, Kit.Title("event.how"), Picture(out panel.m_animator),
            EventKit.Rule("cards", "solitaire.rule_lay"), EventKit.Rule("restart", "solitaire.rule_draw"), EventKit.Rule("key", "solitaire.rule_keys"), ok).AboveEventPanels(panel);
    }

    static Node Picture(out Animator animator)
    {
        var word = EventKit.Word("H ND");
        word.Rect!.AnchoredPosition = new(0, 120);
        var card = SolitaireCardTemplate.Front("A", -190, -140);
        var flight = new Clip("lay", (_, sequence) => sequence.AppendPause(Pause)
            .Append(card.Rect!.MoveTo(new Vector2(-68, 148), FlightTime).SetEase(TweenEase.InOutCubic))
            .Join(card.ScaleTo(0.72f, FlightTime)));
        // The box has the size and place of the first card and stays behind as an empty slot when
        // that card flies to the gap in the word.
        var stage = EventKit.Stage(UiRect.Box(100, 540), word, Kit.Box(UiRect.Box(168, 216, -190, -140), Kit.Sky, SolitaireCardTemplate.Corner),
            SolitaireCardTemplate.Front("E", 0, -140), SolitaireCardTemplate.Front("S", 190, -140), card);
        stage.Add(animator = new Animator(new StateGraph().Add("lay", flight)));
        return stage;
    }
}
