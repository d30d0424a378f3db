/*
 * Shows one bomb on its cell and plays its movements, while the rules that decide its state are
 * kept by the caller. Init ties the view to its data and cell and saves the default states of the
 * looks; Dispose undoes this so that the view can be used again. Most movements begin with
 * ShowOnly, which kills what is running, resets the looks and shows one of them. The tweens share
 * this object as id, so ending one movement ends the others as well. The alert pulse is tracked by
 * a reactive property, and m_isAlertBlocked keeps it from starting or stopping while another
 * movement uses the active look.
 */
using System.Numerics;
using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Board;

/// <summary>A bomb on a cell, in three looks that lie over one another: a circle, a bomb that waits, and one that counts.</summary>
public class BombView : UiComponent, IDisposable
{
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    [Wired] internal ActiveBombViewContext m_activeBombViewContext = null!;
    [Wired] internal InactiveBombViewContext m_inactiveBombViewContext = null!, m_firstStateBombViewContext = null!;
    [Wired] internal UiRect m_timerTextRoot = null!;

    /// <summary>Tells what a booster adds.</summary>
    [Wired] internal Glyphora m_plusText = null!;
    internal PellorPaletteBinder[] m_paletteBinders = [];
    internal Color m_selectedShadowColor, m_defaultShadowColor;

    internal BombShowAnimationSettings m_showAnimationSettings = new();
    internal FirstStateToInactiveStateAnimationSettings m_firstStateActivateAnimationSettings = new();
    internal BombActivateAnimationSettings m_bombActivateAnimation = new();
    internal BombAlertAnimationSettings m_alertAnimationSettings = new();
    internal ActiveBombResolveAnimationSettings m_activeResolveAnimationSettings = new();
    internal InactiveBombResolveAnimationSettings m_inactiveResolveAnimationSettings = new(), m_firsStateResolveAnimationSettings = new();
    internal ReviveBombAnimationSettings m_reviveBombAnimationSettings = new();
    internal PreBoosterBombAnimationSettings m_preBoosterAnimationSettings = new();
    /// <summary>
    /// The bomb fades from 1 to 0 in 0.2 seconds, after a delay of 0.1.
    /// </summary>
    internal TweenFadeParameters m_hideParameters = TweenSets.Fade(1, 0, 0.2f, delay: 0.1f);

    [Inject] readonly ILevelBoosterCore m_levelBoosterCore = null!;

    readonly CompositeDisposable m_subscriptions = [];
    bool m_isSelected;

    /// <summary>Another movement has the active look to itself.</summary>
    bool m_isAlertBlocked;

    public BombData BombData { get; private set; } = new();
    public CellController? CellController { get; private set; }
    public UiRect ActiveAlarmTransform => Active.AlarmRoot;
    /// <summary>
    /// The limit itself counts as low: with an alert value of 3, a count of 3 warns and 4 does not.
    /// </summary>
    public bool IsCriticalMovesCount => BombData.CurrentMovesCount <= BombData.AlertCounterValue;

    /// <summary>The bomb pulses.</summary>
    public ReactiveProperty<bool> IsAlertActiveReactiveProperty { get; } = new();

    /// <summary>The moves that are left, whenever a booster adds some.</summary>
    public ReactiveProperty<int> TimerChangedProperty { get; } = new();

    ActiveBombViewContext Active => m_activeBombViewContext;
    InactiveBombViewContext Inactive => m_inactiveBombViewContext;
    InactiveBombViewContext FirstState => m_firstStateBombViewContext;
    /// <summary>
    /// Built on first use and then kept, so the three contexts must be wired before and not
    /// replaced later. The active look can stand here because its type derives from the inactive
    /// one.
    /// </summary>
    InactiveBombViewContext[] Looks => field ??= [FirstState, Inactive, Active];

    /// <summary>
    /// The order matters: the palette sets the default shadow colour, ShowSelection paints it, and
    /// only then are the default states saved, so that a later reset does not return to colours
    /// from before the palette. A look without a light cover simply ignores the cover's observable.
    /// </summary>
    public void Init(BombData data, CellController cell, Observable<bool> useCoverOnPreview, Observable<bool> useCoverOnInactive)
    {
        (BombData, CellController) = (data, cell);
        cell.SetBombView(this);
        UpdateTimerText();
        foreach (var binder in m_paletteBinders) binder.UpdateBinder();
        ShowSelection();
        foreach (var look in Looks) look.SaveDefaultStates();
        m_subscriptions.Add(useCoverOnPreview.Subscribe(isShown => FirstState.LightCover?.Node.ActiveSelf = isShown));
        m_subscriptions.Add(useCoverOnInactive.Subscribe(isShown => Inactive.LightCover?.Node.ActiveSelf = isShown));
    }

    public virtual void Dispose()
    {
        StopAllAnimations();
        // Cleared and not disposed, since a disposed collection would drop the subscriptions of
        // the next Init at once. OnDestroyed disposes it for good.
        m_subscriptions.Clear();
        (IsAlertActiveReactiveProperty.Value, m_isAlertBlocked, m_isSelected) = (false, false, false);
        // Needs CellController, so it comes before that is set to null.
        LeaveCell();
        CellController = null;
        // Needs the saved states, so it comes before they are released below.
        if (!IsDestroyed) ResetView();
        foreach (var look in Looks) look.DisposeSaves();
    }

    public void UpdateSize(SymbolsConfig symbolsConfig) => m_timerTextRoot.Node.LocalScale = new Vector3(symbolsConfig.BombPreboosterTimerScale);

    public void SetState(BombState state) => BombData.BombState = state;
    public void SetCounter(int count) => BombData.CurrentMovesCount = count;
    public void SetMovesToShowPreview(int moves) => BombData.MovesToShowPreview = moves;
    public void SetForceSkipDelay(bool isSkipped) => BombData.ForceSkipDelay = isSkipped;

    public void SetSelectedState(bool selected)
    {
        // The controller calls this for its bombs at each change of the selected cell, so a bomb
        // whose state stays the same does no work.
        if (selected == m_isSelected) return;
        m_isSelected = selected;
        ShowSelection();
    }

    /// <summary>The cell has the number of the selected one, and a frame of its own for that.</summary>
    public void SetHighlighting(bool isActive)
    {
        // A selected bomb has had its frames hidden by ShowSelection, and the highlighting must
        // not bring them back. The frame of the active look is left alone.
        if (!m_isSelected) FirstState.FrameSource.Node.ActiveSelf = Inactive.FrameSource.Node.ActiveSelf = !isActive;
    }

    public void SetActiveFrame(bool isActive)
    {
        foreach (var look in Looks) look.FrameSource.Node.ActiveSelf = isActive;
    }

    public void IncreaseTimer(int moves)
    {
        // The count stops at zero: 1 with -1 gives 0, and 0 with -1 stays 0.
        SetCounter(Math.Max(BombData.CurrentMovesCount + moves, 0));
        UpdateTimerText();
        // Comes after the new count is set, because the check for a low count reads it.
        RefreshAlertAnimation();
    }

    /// <summary>The moves of a booster. The counter shows them with <see cref="PlayPreBoosterAnimation"/>.</summary>
    public void AddBombTimerCount(int moves)
    {
        // Both counts grow, so the total that is reported later includes the booster: 10 of 10
        // with 5 more becomes 15 of 15. The counter on the bomb is left as it was, while
        // TimerChangedProperty tells its listeners at once.
        BombData.DefaultMovesCount += moves;
        BombData.CurrentMovesCount += moves;
        m_plusText.SetText($"+{moves}");
        TimerChangedProperty.Value = BombData.CurrentMovesCount;
    }

    public void UpdateTimerText() => Active.SetCounter(BombData.CurrentMovesCount);

    public void RefreshAlertAnimation()
    {
        // A pulse that is already running is not started again, so it does not jump at each move.
        if (!IsCriticalMovesCount) StopAlertAnimation(resetState: true);
        else if (!IsAlertActiveReactiveProperty.Value) PlayAlertAnimation();
    }

    public void PlayAlertAnimation()
    {
        if (m_isAlertBlocked) return;
        IsAlertActiveReactiveProperty.Value = true;
        BombsAnimationSequence.PlayAlertSequence(m_alertAnimationSettings, Active, this);
    }

    /// <param name="resetState">It loses the colours of its warning too.</param>
    public void StopAlertAnimation(bool resetState)
    {
        if (!IsAlertActiveReactiveProperty.Value || m_isAlertBlocked) return;
        IsAlertActiveReactiveProperty.Value = false;
        // Kills whatever carries this id, not the pulse alone. A movement that must survive has to
        // be started after this call.
        StopAllAnimations();
        Active.EndAlert(m_alertAnimationSettings, resetState);
    }

    public void SetAlertState() => Active.SetAlertState(m_alertAnimationSettings);
    public void ResetAlertState() => Active.ResetAlertState();

    /// <summary>Its moves have run out: whatever it was doing, it stands still and red.</summary>
    public void ShowExpired()
    {
        // This clears the alert flag, so StopAlertAnimation would now return without doing
        // anything. That is why EndAlert is called directly.
        ShowOnly(Active);
        Active.EndAlert(m_alertAnimationSettings, resetState: false);
    }

    public void HideView(bool instant, Action? callback = null)
    {
        StopAllAnimations();
        // Holds off the alert until Hide has run; an instant hide runs it, and the callback,
        // before this method returns.
        m_isAlertBlocked = true;
        if (instant) Hide();
        else m_canvasGroup.DOFade(m_hideParameters, reset: true).SetId(this).OnComplete(Hide);

        void Hide()
        {
            // The reset puts the alpha back to 1, so the alpha is set to 0 only after it. The next
            // ShowOnly makes the bomb visible again through the same reset.
            ResetView();
            (m_canvasGroup.Alpha, m_isAlertBlocked) = (0, false);
            callback?.Invoke();
        }
    }

    public void ResetView()
    {
        // Undoes the fade of HideView. Running tweens are not stopped here, so callers kill them
        // first.
        m_canvasGroup.Alpha = 1;
        foreach (var look in Looks) look.ResetStatesToDefault();
        (Active.AlarmRoot.AnchoredPosition, m_plusText.Node.ActiveSelf) = (Vector2.Zero, false);
        // The selection may have changed since the default states were saved, so it is painted
        // anew over them.
        ShowSelection();
    }

    public void StopAllAnimations() => Tweens.Kill(this);

    public async Task PlayShowFirstStateAnimation() => await Appear(FirstState);
    public async Task PlayShowInactiveStateAnimation() => await Appear(Inactive);

    /// <summary>Back to the circle.</summary>
    public void PlayDowngradeInactiveStateAnimation() => Appear(FirstState);

    /// <summary>The circle becomes a bomb.</summary>
    public void PlayActivateFirstStateAnimation(Action? callback = null)
    {
        ShowOnly(FirstState);
        var settings = m_firstStateActivateAnimationSettings;
        // The circle scales first, then the looks are swapped between the two halves, then the
        // bomb scales. The inner sequences have no id of their own and end with the outer one.
        new Sequence(this)
            .Append(Resize(FirstState, settings.ShadowScaleUpParameters, settings.AlarmScaleUpParameters, settings.InnerCircleScaleUpParameters, settings.FrameScaleUpParameters))
            .Append(() => (FirstState.Root.Node.ActiveSelf, Inactive.Root.Node.ActiveSelf) = (false, true))
            .Append(Resize(Inactive, settings.ShadowScaleDownParameters, settings.AlarmScaleDownParameters, settings.InnerCircleScaleDownParameters,
                settings.FrameScaleDownParameters))
            .OnComplete(() => callback?.Invoke());

        static Sequence Resize(InactiveBombViewContext look, TweenScaleParameters shadow, TweenScaleParameters icon, TweenScaleParameters circle, TweenScaleParameters frame) =>
            new Sequence()
                .Join(look.AlarmShadowSource.Node.DOScale(shadow, reset: true))
                .Join(look.AlarmIconSource.Node.DOScale(icon, reset: true))
                .Join(look.InnerCircleSource.Node.DOScale(circle, reset: true))
                .Join(look.FrameSource.Node.DOScale(frame, reset: true));
    }

    /// <param name="fromStart">It is the bomb with which the level begins or goes on.</param>
    public Tween PlayActivateAnimation(bool fromStart, Action? callback = null)
    {
        ShowOnly(Inactive);
        // Set after ShowOnly, which clears it. Until OnBombActivated, an alert would scale the
        // same parts as this sequence.
        m_isAlertBlocked = true;
        // The warning colours are put on before the active look appears, so a bomb that starts low
        // does not come up in its calm colours first.
        if (IsCriticalMovesCount) SetAlertState();
        var settings = m_bombActivateAnimation;
        return new Sequence(this).AppendPause(settings.ActivateDelay)
            .Append(() => Active.Root.Node.ActiveSelf = true)
            .Append(Active.AlarmRoot.Node.DOScale(settings.AlarmScaleParameters, reset: true))
            .Join(Active.CounterSource.Node.DOScale(settings.AlarmTextScaleParameters, reset: true))
            .Join(Active.AlarmGroup.DOFade(settings.AlarmFadeParameters, reset: true))
            .Join(Active.FrameSource.Node.DOScale(settings.FrameScaleParameters, reset: true))
            .Join(Active.FrameSource.DOFade(settings.FrameFadeParameters, reset: true))
            .OnComplete(() =>
            {
                // A bomb present from the start has had no moves added by AddBombTimerCount, so it
                // does not check for the booster's animation.
                OnBombActivated(checkPreBooster: !fromStart);
                callback?.Invoke();
            });
    }

    /// <summary>The cell is free of it at once.</summary>
    public void PlayResolveAnimation(Action? callback)
    {
        // Reads the state as it was before the defusing, so the caller may set Resolved only after
        // this call.
        var state = BombData.BombState;
        if (state is BombState.Hidden or BombState.Resolved)
        {
            Log.Error($"Can't play resolve animation from state {state}");
            // The callback is not called in this case. A caller that relies on it must deal with a
            // hidden bomb itself, as Defuse does.
            return;
        }

        // Cleared before ShowOnly, whose reset paints the shadows by this flag.
        m_isSelected = false;
        ShowOnly(state switch { BombState.Active => Active, BombState.Inactive => Inactive, _ => FirstState });
        m_isAlertBlocked = true;
        if (IsCriticalMovesCount) SetAlertState();
        // ShowOnly has just turned the frames on, as for any bomb that is not selected.
        SetActiveFrame(false);
        LeaveCell();
        if (state == BombState.Active) BombsAnimationSequence.PlayActiveBombResolveAnimation(m_activeResolveAnimationSettings, Active, this, callback);
        else if (state == BombState.Inactive) BombsAnimationSequence.Resolve(m_inactiveResolveAnimationSettings, Inactive, this, callback);
        else BombsAnimationSequence.Resolve(m_firsStateResolveAnimationSettings, FirstState, this, callback);
    }

    /// <summary>
    /// The caller sets the new count first, because whether the bomb still warns is decided here,
    /// at the start. The number itself is fetched through getCounter only when the sequence changes
    /// the text.
    /// </summary>
    public void PlayReviveAnimation(Func<int> getCounter, Action? callback)
    {
        m_isAlertBlocked = true;
        StopAllAnimations();
        BombsAnimationSequence.PlayReviveSequence(m_reviveBombAnimationSettings, Active, m_alertAnimationSettings, IsCriticalMovesCount, getCounter, this, () =>
        {
            // Released before the callback, which may want to start the alert.
            m_isAlertBlocked = false;
            callback?.Invoke();
        });
    }

    /// <summary>Shows what <see cref="AddBombTimerCount"/> has added.</summary>
    public void PlayPreBoosterAnimation(float startDelay)
    {
        // With more moves it may have no reason left to warn.
        RefreshAlertAnimation();
        var settings = m_preBoosterAnimationSettings;
        // The refresh above must come before these sequences are built: when it ends an alert it
        // kills the tweens with this id, and would take them along.
        m_plusText.Node.ActiveSelf = true;
        // Four sequences run side by side after the same delay, for the bomb and for the text's
        // scale, place and fade. The counter takes its new number between the bomb's way in and
        // its way out.
        new Sequence(this).AppendPause(startDelay)
            .Append(Active.AlarmRoot.Node.DOScale(settings.BombScaleInParameters)).Join(Active.AlarmRoot.DOAnchorPos(settings.BombPosInParameters))
            .Append(UpdateTimerText)
            .Append(Active.AlarmRoot.Node.DOScale(settings.BombScaleOutParameters)).Join(Active.AlarmRoot.DOAnchorPos(settings.BombPosOutParameters));
        new Sequence(this).AppendPause(startDelay)
            .Append(m_plusText.Node.DOScale(settings.TextScaleParameters1, reset: true))
            .Append(m_plusText.Node.DOScale(settings.TextScaleParameters2))
            .Append(m_plusText.Node.DOScale(settings.TextScaleParameters3));
        new Sequence(this).AppendPause(startDelay)
            .Append(m_plusText.Rect.DOAnchorPos(settings.TextPosParameters1, reset: true))
            .Append(m_plusText.Rect.DOAnchorPos(settings.TextPosParameters2))
            .Append(m_plusText.Rect.DOAnchorPos(settings.TextPosParameters3));
        // The text is put away on kill, so that it does not stay behind when another movement cuts
        // this one short.
        new Sequence(this).AppendPause(startDelay)
            .Append(m_plusText.DOFade(settings.TextFadeInParameters, reset: true))
            .Append(m_plusText.DOFade(settings.TextFadeParameters))
            .OnKill(() => m_plusText.Node.ActiveSelf = false);
    }

    protected virtual void OnBombActivated(bool checkPreBooster)
    {
        (m_isAlertBlocked, Inactive.Root.Node.ActiveSelf) = (false, false);
        // The block has to be lifted by now, or PlayAlertAnimation would do nothing. The inactive
        // look is hidden only here, when the active one has fully come up over it.
        if (IsCriticalMovesCount) PlayAlertAnimation();
        if (checkPreBooster && m_levelBoosterCore.IsBoosterActive(EGameBoosterType.AddBombsTimer)) PlayPreBoosterAnimation(0);
    }

    protected override void OnDestroyed()
    {
        // The nodes are going away, so the tweens are ended without a reset of the view.
        StopAllAnimations();
        m_subscriptions.Dispose();
    }

    /// <summary>Where each movement begins, however far the one before had come: a fast player's next letter cuts any of them short.</summary>
    void ShowOnly(InactiveBombViewContext look)
    {
        // Kill, clear, reset, show: a tween left alive would overwrite the reset, and the reset
        // would hide a look shown before it. Clearing the alert also tells its listeners. Callers
        // that need the block set it afterwards.
        StopAllAnimations();
        (IsAlertActiveReactiveProperty.Value, m_isAlertBlocked) = (false, false);
        ResetView();
        look.Root.Node.ActiveSelf = true;
    }

    Sequence Appear(InactiveBombViewContext look)
    {
        ShowOnly(look);
        return new Sequence(this)
            .Append(look.AlarmRoot.Node.DOScale(m_showAnimationSettings.AlarmShowScaleParameters, reset: true))
            .Join(look.FrameSource.Node.DOScale(m_showAnimationSettings.FrameShowScaleParameters, reset: true))
            .Join(look.FrameSource.DOFade(m_showAnimationSettings.FrameShowFadeParameters, reset: true));
    }

    void ShowSelection()
    {
        // Paints the hidden looks as well, so a look that comes up later already has the right
        // shadow. A selected bomb shows no frame.
        foreach (var look in Looks) look.AlarmShadowSource.Color = m_isSelected ? m_selectedShadowColor : m_defaultShadowColor;
        SetActiveFrame(!m_isSelected);
    }

    void LeaveCell()
    {
        // Another bomb may have taken the cell by now, and it must not be removed.
        if (CellController?.BombView == this) CellController.SetBombView(null);
    }
}
