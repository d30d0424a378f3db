/*
 * Lists the standings of the tournament, with place 1 in a container of its own and the others in
 * the list. ShowStandings does the work: it shows the rows, then records the player's place in the
 * storage and the controller. It runs once at the start, from the place stored last, and again
 * behind a short fade whenever a LeaderboardUpdatedSignal arrives.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Tournament;

/// <summary>The places of the tournament. The first has a row of its own above the list.</summary>
public sealed class TournamentLeaderboardWidget : LeaderboardWidget
{
    const float FadeTime = 0.15f, Gap = 28;

    [Wired] internal Node m_firstPlaceContainer = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;

    [Inject] TournamentStorageModel Storage { get; set; } = null!;
    [Inject] TournamentController Controller { get; set; } = null!;
    [Inject] SignalBus Signals { get; set; } = null!;

    protected override ITemplate<LeaderboardItemWidget> ItemTemplate => Template.Of<TournamentLeaderboardItemTemplate>();

    /// <summary>With so many rows in sight below the first place.</summary>
    public static float HeightOf(int rows) => RowHeight + Gap + rows * RowHeight + 2 * Margin;

    public static Node Create(UiRect rect, out TournamentLeaderboardWidget board)
    {
        // The container must exist before Build, which puts it into the card above the list.
        board = new() { m_startAnimationDelay = 0.5f, m_firstPlaceContainer = new("First", rect: UiRect.Row(RowHeight)) };
        var card = board.Build(rect, RowHeight + Gap, Kit.Box(UiRect.Row(4, -RowHeight - Gap / 2 + 2, left: 24, right: 24), Kit.Track, Corners.Round), board.m_firstPlaceContainer);
        card.Add(board.m_canvasGroup = new());
        return card;
    }

    /// <summary>
    /// Counts from the second place: 2 lies at 0, 3 one row lower, 4 two rows. Place 1 gets 0 as
    /// well, within its own container.
    /// </summary>
    protected override float GetOffset(int place) => Math.Max(place - 2, 0) * RowHeight;
    protected override Node GetParent(int place) => place == 1 ? m_firstPlaceContainer : Content.Node;

    protected override void Celebrate(LeaderboardItemWidget row, int from, int to)
    {
        if (to == 1) row.Triumph();
        else row.Bounce(withSparks: false);
    }

    protected override void InternalInitialization()
    {
        // The stored place is the one the player saw last. It is passed on before ShowStandings
        // overwrites it.
        ShowStandings(Storage.Data.PlayerPlace);
        // The rows are changed while the board is invisible, between fading out and in.
        Signals.Listen<LeaderboardUpdatedSignal>(LifeTimeDisposables, _ =>
            new Sequence(m_canvasGroup).Append(m_canvasGroup.FadeTo(0, FadeTime)).Append(() => ShowStandings(shownPlace: 0)).Append(m_canvasGroup.FadeTo(1, FadeTime)));
    }

    protected override void OnDestroyed()
    {
        // A fade that is still running would act on a board that is gone.
        Tweens.Kill(m_canvasGroup);
        base.OnDestroyed();
    }

    void ShowStandings(int shownPlace)
    {
        Show(Controller.GetStandings(), shownPlace, Storage.Data.PlayerPoints);
        // Also marks the place as seen, so FinisherTournamentNewPlaceItemConfig doesn't announce
        // it again.
        Controller.LastPlayerPlace = Storage.Data.PlayerPlace = Controller.GetPlayerPlace();
    }
}

sealed class TournamentLeaderboardItemTemplate : Template<TournamentLeaderboardItemWidget>
{
    /// <summary>
    /// The picture is left empty, as Show sets the sprite once the place is known.
    /// </summary>
    protected override Node Build(TournamentLeaderboardItemWidget row) =>
        row.Build("reward-cup", ContestKit.Picture("", UiRect.Box(88, 88, -234, anchor: Anchor.Right), out row.m_rewardIconImage));
}
