/*
 * Runs the bombs of a level: it holds them in the order of their turns, counts the active one down
 * and brings the next one forward. AddBomb fills the list, StartMechanic shows it once, and from
 * then on EndMoveProcess is called with the result of each move. A move first defuses, then
 * counts, then either freezes an expired bomb or advances the next. State changes at once while
 * animations and waits follow, so async steps check ActiveBomb again after waiting. Defused bombs
 * stay in a second list until their animation ends. Dispose cancels the waits and returns the
 * views.
 */
using System.Numerics;
using R3;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Play;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Board;

/// <summary>
/// The rules of a level's bombs. One at a time counts moves down until its cell is filled; while it runs low the next one comes forward, a step
/// for each move: hidden, a circle, a bomb without a counter, active.
/// </summary>
public sealed partial class BombsController(
    IGameplayFactory gameplayFactory, BombMarkerPool markerPool, BaseFieldController fieldController, BombsAnalyticsProvider analyticsProvider,
    BombGameplayConfig config, BombsViewConfig viewConfig, BombMechanicDataModel dataModel, ILevelBoosterCore levelBoosterCore) : IDisposable
{
    /// <summary>Those that are not defused, in the order of their turns.</summary>
    readonly List<BombView> m_bombs = [];

    /// <summary>Defused, and still seen.</summary>
    readonly List<BombView> m_leavingBombs = [];
    /// <summary>
    /// The first is emptied whenever the active bomb changes; the second lasts until Dispose.
    /// </summary>
    readonly CompositeDisposable m_activeBombSubscriptions = [], m_lifetimeSubscriptions = [];
    readonly CancellationTokenSource m_cancellation = new();

    /// <summary>
    /// The first bomb in the list that is not active, or null. It is kept in step by hand, so a
    /// change of the active bomb or the list must find it anew.
    /// </summary>
    BombView? m_nextBomb;
    bool m_isStarted;

    public BombView? ActiveBomb { get; private set; }
    public int BombsCount => m_bombs.Count;
    public bool HasLeavingBombs => m_leavingBombs.Count > 0;
    /// <summary>
    /// Only the active bomb can run out: a waiting one with a count of 0 does not end the level.
    /// </summary>
    public bool HasExplodedBomb => m_bombs.Exists(static bomb => bomb.BombData is { BombState: BombState.Active, CurrentMovesCount: < 1 });

    /// <summary>The last bomb is defused and gone.</summary>
    public ReactiveCommand BombResolved { get; } = new();

    BombsMechanicParameters Rules => config.BombsMechanicParameters;

    public void AddBomb(BombView bombView, UiRect root)
    {
        m_bombs.Add(bombView);
        bombView.Node.SetParent(root.Node, keepWorldPlacement: false);
        bombView.Node.LocalScale = Vector3.One;
        bombView.Rect.Stretch();
    }

    /// <summary>Shows the bombs, once. Ends when the active one counts, or the board has gone.</summary>
    public Task StartMechanic()
    {
        if (m_bombs.Count == 0 || m_isStarted) return Task.CompletedTask;
        m_isStarted = true;
        // Comes before the bombs are shown, since an active one writes its count to the marker.
        SpawnMarker();
        m_lifetimeSubscriptions.Add(fieldController.EventCellSelected.Subscribe(OnCellSelected));
        // The event tells only of later selections, so the present one is applied by hand.
        OnCellSelected(fieldController.PrimarySelectedCell);

        Task[] shown = [.. m_bombs.Select(ShowBomb)];
        // Each ShowBomb has already run to its first await, so ActiveBomb is known. This search
        // serves a start without an active bomb.
        m_nextBomb = FindNextBomb();
        return Task.WhenAll(shown);
    }

    public void EndMoveProcess(EndMoveData endMoveData)
    {
        if (endMoveData.IsMistake) return;
        // Remembered before the defusing, to tell below whether this very move removed the active
        // bomb.
        var active = ActiveBomb;
        foreach (var cell in endMoveData.CellsInvolvedInThisMove)
            if (cell.BombView is { } bomb) Defuse(bomb);
        // A hint still defuses, but it costs no move and does not bring the next bomb forward.
        if (endMoveData.IsHintUsed) return;

        if (ActiveBomb is { BombData.CurrentMovesCount: > 0 })
        {
            ActiveBomb.IncreaseTimer(-1);
            m_marker?.SetCounter(ActiveBomb.BombData.CurrentMovesCount);
        }

        // A count of 1 has just become 0 and expires here. A bomb activated in the other branch
        // does not lose a move to the move that activated it.
        if (HasExplodedBomb) FreezeInAlert();
        else AdvanceNextBomb(isAfterResolve: active is not null && ActiveBomb is null);
    }

    /// <summary>The bomb that ended the level gets more moves, and the next one steps back as far as these allow.</summary>
    public void ReviveActiveBomb(int moves)
    {
        if (ActiveBomb is not { BombData: var data } bomb) return;
        // Set before the animations start, as they decide by the new count whether to keep
        // warning.
        bomb.SetCounter(data.CurrentMovesCount + moves);
        bomb.PlayReviveAnimation(() => data.CurrentMovesCount, bomb.RefreshAlertAnimation);
        if (m_marker is { IsShowed: true }) m_marker.PlayReviveAnimation(bomb.IsCriticalMovesCount, () => data.CurrentMovesCount, RefreshMarkerAlert);
        else m_marker?.SetCounter(data.CurrentMovesCount);

        if ((m_nextBomb ??= FindNextBomb()) is not { } next) return;
        // With a limit of 3, a count of 4 or more hides the next bomb, exactly 3 makes it a
        // circle, and less leaves it as it is.
        if (data.CurrentMovesCount > Rules.ShowNextBombCounter && next.BombData.BombState != BombState.Hidden)
        {
            next.SetState(BombState.Hidden);
            next.HideView(instant: true);
        }
        else if (data.CurrentMovesCount == Rules.ShowNextBombCounter && next.BombData.BombState != BombState.Circle)
        {
            next.SetState(BombState.Circle);
            next.PlayDowngradeInactiveStateAnimation();
        }
    }

    public void Dispose()
    {
        // The cancelled token also marks a finished Dispose, so a second call does nothing.
        if (m_cancellation.IsCancellationRequested) return;
        m_cancellation.Cancel();
        m_lifetimeSubscriptions.Dispose();
        m_activeBombSubscriptions.Dispose();
        // Copied, because the lists are emptied before the views are despawned.
        BombView[] bombs = [.. m_bombs, .. m_leavingBombs];
        m_bombs.Clear();
        m_leavingBombs.Clear();
        (ActiveBomb, m_nextBomb) = (null, null);
        foreach (var bomb in bombs) Despawn(bomb);
        DespawnMarker();
    }

    BombView? FindNextBomb() => m_bombs.Find(bomb => bomb != ActiveBomb);

    void OnCellSelected(CellController? cell)
    {
        foreach (var bomb in m_bombs) bomb.SetSelectedState(bomb.CellController == cell);
    }

    async Task ShowBomb(BombView bomb)
    {
        switch (bomb.BombData.BombState)
        {
            case BombState.Circle:
                await bomb.PlayShowFirstStateAnimation();
                break;
            case BombState.Inactive:
                await bomb.PlayShowInactiveStateAnimation();
                break;
            case BombState.Active:
                // Set before the first await, so moves count for this bomb while it is still
                // appearing.
                ChangeActiveBomb(bomb);
                await bomb.PlayShowInactiveStateAnimation();
                await Activate(bomb, fromStart: true);
                break;
        }
    }

    void ChangeActiveBomb(BombView bomb)
    {
        // The first active bomb keeps its place until it is defused.
        if (ActiveBomb is not null) return;
        ActiveBomb = bomb;
        m_activeBombSubscriptions.Clear();
        // A reactive property gives its present value on subscribing; that one is skipped and only
        // changes reach the marker.
        m_activeBombSubscriptions.Add(bomb.IsAlertActiveReactiveProperty.Skip(1).Subscribe(OnAlertChanged));
        m_activeBombSubscriptions.Add(bomb.TimerChangedProperty.Subscribe(count => m_marker?.SetCounter(count)));
        // The subscription above has just handed over its present value, which need not be the
        // bomb's count, so the true count is written after it.
        m_marker?.SetCounter(bomb.BombData.CurrentMovesCount);
        m_nextBomb = FindNextBomb();
    }

    void FreezeInAlert()
    {
        if (m_marker is { IsShowed: true }) m_marker.StopAlertAnimation(resetState: false);
        // The marker stays red: it is not to hear that the pulse ends.
        m_isMarkerFrozen = true;
        ActiveBomb?.ShowExpired();
        m_isMarkerFrozen = false;
    }

    void AdvanceNextBomb(bool isAfterResolve)
    {
        // Without an active bomb the comparison with null is false and the method goes on. Each
        // call takes one step: with 2 moves to wait, two calls count down, the third shows the
        // circle, the fourth the bomb.
        if (m_nextBomb is not { BombData: var data } next || ActiveBomb?.BombData.CurrentMovesCount > Rules.ShowNextBombCounter) return;
        if (data.MovesToShowPreview > 0)
        {
            next.SetMovesToShowPreview(data.MovesToShowPreview - 1);
        }
        else if (data.BombState == BombState.Hidden)
        {
            next.SetState(BombState.Circle);
            next.PlayShowFirstStateAnimation().Forget();
        }
        else if (data.BombState == BombState.Circle)
        {
            next.SetState(BombState.Inactive);
            next.PlayActivateFirstStateAnimation();
        }
        // Two never count at once: it waits in plain sight until the active one is gone.
        else if (data.BombState == BombState.Inactive && ActiveBomb is null)
        {
            ActivateAfter(isAfterResolve ? viewConfig.ActivateBombDelayAfterResolve : viewConfig.ActivateBombDelay, next).Forget();
        }
    }

    /// <summary>By the rules it is active at once.</summary>
    async Task ActivateAfter(float delay, BombView bomb)
    {
        // State and active bomb change before the delay, so moves made meanwhile already count.
        // The subscriptions must exist before the booster's moves are added, or the marker would
        // miss them.
        bomb.SetState(BombState.Active);
        ChangeActiveBomb(bomb);
        bomb.AddBombTimerCount(levelBoosterCore.GetActiveBoosterCount(EGameBoosterType.AddBombsTimer));
        dataModel.Data.NeedSendActivateBombEvent = true;
        dataModel.Save();
        await Wait.Seconds(delay, m_cancellation.Token);
        await Activate(bomb, fromStart: false);
    }

    /// <summary>Fast fingers may have defused the bomb during any of the waits.</summary>
    async Task Activate(BombView bomb, bool fromStart)
    {
        if (bomb != ActiveBomb) return;
        // Moves may have been made during the delay, so the count is written again.
        m_marker?.SetCounter(bomb.BombData.CurrentMovesCount);
        if (!bomb.CellController!.IsCellFullyVisibleOnCell()) await ScrollTo(bomb.CellController);
        if (bomb != ActiveBomb) return;

        // Started but not awaited yet, so that the report and the marker do not wait for its end.
        var animation = bomb.PlayActivateAnimation(fromStart);
        ReportActivation(bomb.BombData);
        if (!bomb.CellController.IsCellVisibleOnField()) PlaceMarker(bomb)?.PlaySpawnAnimation(RefreshMarkerAlert);
        await animation;
    }

    /// <summary>Nothing else moves the board meanwhile.</summary>
    async Task ScrollTo(CellController cell)
    {
        // Completed by the arrival or by Dispose, whichever is first. Both may come, hence
        // TrySetResult, which accepts a second call.
        var arrived = new TaskCompletionSource();
        using var disposal = m_cancellation.Token.Register(() => arrived.TrySetResult());
        fieldController.FocusOnCell(cell, () => arrived.TrySetResult());
        // If the focus called back at once there is nothing to wait for, and the scroll is never
        // locked.
        if (arrived.Task.IsCompleted) return;

        m_markerFollowsScrolling = false;
        fieldController.SetScrollLock(true);
        await arrived.Task;
        fieldController.SetScrollLock(false);
        m_markerFollowsScrolling = true;
    }

    void ReportActivation(BombData data)
    {
        // The saved flag is set by ActivateAfter and cleared once the event is sent, so a bomb
        // restored as active is reported only if that had not happened.
        if (!dataModel.Data.NeedSendActivateBombEvent) return;
        analyticsProvider.SendBombActivateEvent(data.CurrentMovesCount, data.SymbolIndex, data.DefaultMovesCount);
        dataModel.Data.NeedSendActivateBombEvent = false;
        dataModel.Save();
    }

    void Defuse(BombView bomb)
    {
        // A bomb that is already defused is no longer in the list, so it is neither reported nor
        // animated twice.
        if (!m_bombs.Remove(bomb)) return;
        var data = bomb.BombData;
        if (bomb == ActiveBomb)
        {
            ActiveBomb = null;
            m_activeBombSubscriptions.Clear();
            // A hidden successor starts its wait afresh, or skips it when its data says so. One
            // already in sight keeps its progress.
            if (m_nextBomb is { BombData: { BombState: BombState.Hidden } next })
                m_nextBomb.SetMovesToShowPreview(next.ForceSkipDelay ? 0 : Rules.ShowNextBombDelay);
        }
        else if (bomb == m_nextBomb)
        {
            m_nextBomb = FindNextBomb();
            // The new next bomb takes over what was left of a hidden one's wait, say 2 moves; if
            // the old one had already appeared, the full delay applies.
            if (ActiveBomb is null) m_nextBomb?.SetMovesToShowPreview(data.BombState == BombState.Hidden ? data.MovesToShowPreview : Rules.ShowNextBombDelay);
        }

        if (data.BombState == BombState.Active && m_marker is { IsShowed: true } marker) marker.PlayResolveAnimation(marker.PlayHideAnimation);
        // Sent before the count is set to 0 below, so the event carries the moves that were left.
        analyticsProvider.SendBombResolveEvent(data.CurrentMovesCount, data.SymbolIndex, data.DefaultMovesCount);

        m_leavingBombs.Add(bomb);
        // A hidden bomb has nothing to play, and PlayResolveAnimation would refuse it without
        // calling back.
        if (data.BombState == BombState.Hidden) Destroy(bomb);
        else bomb.PlayResolveAnimation(() => bomb.HideView(instant: false, () => Destroy(bomb)));
        (data.CurrentMovesCount, data.BombState) = (0, BombState.Resolved);
    }

    void Destroy(BombView bomb)
    {
        m_leavingBombs.Remove(bomb);
        Despawn(bomb);
        // Waits for both lists, so the command runs only after the last animation, even when
        // several bombs go in one move.
        if (m_bombs.Count == 0 && !HasLeavingBombs) BombResolved.Execute(Unit.Default);
    }

    void Despawn(BombView bomb)
    {
        // The view is reset and leaves its cell before it goes back to the factory; a destroyed
        // one is not handed back.
        bomb.Dispose();
        if (!bomb.IsDestroyed) gameplayFactory.DespawnBomb(bomb);
    }
}
