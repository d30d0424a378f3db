/*
 * Runs the bar of stages for one level. ShowWidget makes the marks, listens for completed stages
 * and slides the bar in; each SubLevelCompletedSignal then marks a stage as done, fills the bar
 * and makes the next mark current. Two tween owners are used: m_animatedRoot for showing and
 * hiding, the widget itself for progress. Stop ends both and the listening, and comes first in
 * ShowWidget and HideWidget.
 */
using System.Numerics;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Board;
using Zarnock.Game.Levels;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Play;

/// <summary>The bar of stages above the board. Other levels never see it.</summary>
public sealed class ComplexLevelProgressWidget : BaseComplexLevelProgressWidget
{
    [Wired] internal UiRect m_animatedRoot = null!;
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    internal float m_fieldTopPadding = 200;
    internal TweenAnchorMoveParameters m_showMoveParameters = TweenSets.MoveY(40, 0, 0.3f), m_hideMoveParameters = TweenSets.MoveY(0, 40, 0.2f, TweenEase.InQuad);
    internal float m_firstStartLevelDelay = 0.3f, m_completeStageDelay = 0.7f, m_moveProgressDuration = 0.25f;
    internal TweenEase m_moveProgressEase = TweenEase.Linear;

    readonly CompositeDisposable m_subscriptions = [];

    [Inject] readonly BaseFieldController m_fieldController = null!;
    [Inject] readonly SignalBus m_signalBus = null!;

    public void ShowWidget(BaseLevelData levelData, bool isFirstStart)
    {
        // Without this, a second call would listen twice and handle each completed stage twice.
        Stop();
        var variant = levelData.GetCurrentLevelVariant();
        Node.ActiveSelf = variant?.IsComplexLevel() == true;
        // This stands before the return so that a level without stages sets the padding back to 0.
        m_fieldController.SetTopPadding(this, Node.ActiveSelf ? m_fieldTopPadding : 0);
        if (variant is null || !Node.ActiveSelf) return;

        // A level taken up again at a later stage is no first start: its bar comes without the
        // delay and without the bounce of the first mark.
        isFirstStart &= variant.CurrentSubLevelIndex == 0;
        SpawnProgressBarItems(variant.CurrentSubLevelIndex, variant.MaxSubLevelsCount, isFirstStart);
        m_signalBus.Listen<SubLevelCompletedSignal>(m_subscriptions, OnSubLevelCompleted);
        m_canvasGroup.Alpha = 0;
        var sequence = new Sequence(m_animatedRoot).AppendPause(isFirstStart ? m_firstStartLevelDelay : 0)
            .Append(m_animatedRoot.DOAnchorPos(m_showMoveParameters, reset: true)).Join(m_canvasGroup.FadeTo(1, m_showMoveParameters.Duration));
        if (isFirstStart) sequence.Append(Items[0].PlayCurrentAnimation(isFirstStart: true));
    }

    /// <summary>The solved board stays where it is: the room above it is given back when the next level has no stages.</summary>
    public void HideWidget()
    {
        Stop();
        new Sequence(m_animatedRoot).Append(m_animatedRoot.DOAnchorPos(m_hideMoveParameters)).Join(m_canvasGroup.FadeTo(0, m_hideMoveParameters.Duration));
    }

    protected override void OnDestroyed() => Stop();

    /// <summary>
    /// The subscriptions are cleared and not disposed, so the same collection can take new ones at
    /// the next ShowWidget.
    /// </summary>
    void Stop()
    {
        m_subscriptions.Clear();
        Tweens.Kill(m_animatedRoot);
        Tweens.Kill(this);
    }

    /// <summary>
    /// When stage 1 of 4 is solved, mark 1 becomes done, the bar fills to the share of mark 2, and
    /// mark 2 becomes current. Both marks have their new CurrentState at once, though the picture
    /// follows after the pause.
    /// </summary>
    void OnSubLevelCompleted(SubLevelCompletedSignal signal)
    {
        var stage = signal.SubLevelIndex;
        var done = Items[stage].PlayDoneAnimation();
        // The last stage has no mark after it, so Items[stage + 1] would be out of range. Its done
        // animation then plays by itself, without the pause.
        if (signal.IsLastStage) return;
        new Sequence(this).AppendPause(signal.IsDebug ? 0 : m_completeStageDelay)
            .Append(FillTo(ShareOf(stage + 1, Items.Count), m_moveProgressDuration).SetEase(m_moveProgressEase)).Join(done)
            .Append(Items[stage + 1].PlayCurrentAnimation(isFirstStart: false));
    }

    /// <summary>For a level's screen, below its title.</summary>
    internal static Node Create(out ComplexLevelProgressWidget widget)
    {
        widget = new() { m_fieldTopPadding = 60 };
        return new("Stages", active: false, rect: UiRect.Box(0, 0, 0, -228, Anchor.Top))
        {
            widget,
            new Node("Bar", rect: widget.m_animatedRoot = UiRect.Box(0, 0)) { (widget.m_canvasGroup = new CanvasGroup()), widget.BuildBar(Vector2.Zero) },
        };
    }
}
