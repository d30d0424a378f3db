/*
 * Shows a looping picture of the progress that giving up would cost. Initialize rebuilds the marks
 * for the current stage and starts one of two endless sequences: Pulse at the first stage, where
 * nothing is solved yet, or RunBack at a later one. It is called by the owner or, if
 * m_initializeOnAwake is set, from OnAwake. A second row of empty marks stays in place behind the
 * first and serves as the measure for what has been passed.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.Board;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Play;

/// <summary>Runs back through the stages that were solved, again and again.</summary>
public sealed class ComplexLevelDefeatProgressWidget : BaseComplexLevelProgressWidget
{
    /// <summary>Empty marks, which are seen where the others have gone.</summary>
    [Wired] internal UiRect m_backItemsContainer = null!;

    /// <summary>It finds the level by itself.</summary>
    internal bool m_initializeOnAwake = true;
    internal float m_animationDelay = 0.15f, m_progressDecreaseDuration = 1.1f, m_restDuration = 1.2f;
    internal TweenEase m_progressEase = TweenEase.InOutQuad;
    internal TweenFadeParameters m_itemFadeOutParameters = TweenSets.Fade(1, 0, 0.3f), m_itemFadeInParameters = TweenSets.Fade(0, 1, 0.4f),
        m_fillInParameters = TweenSets.Fade(0, 1, 0.4f);
    internal TweenScaleParameters m_itemScaleOutParameters = TweenSets.Scale(1, 0.5f, 0.3f);
    internal TweenFadeParameters m_firstFadeOutParameters = TweenSets.Fade(1, 0.3f, 0.6f), m_firstFadeInParameters = TweenSets.Fade(0.3f, 1, 0.6f);
    internal TweenScaleParameters m_firstScaleOutParameters = TweenSets.Scale(1, 0.8f, 0.6f), m_firstScaleInParameters = TweenSets.Scale(0.8f, 1, 0.6f);

    [Inject] readonly LevelConfigController m_levelConfigController = null!;

    readonly List<ComplexLevelProgressItemWidget> m_backItems = [];

    public void Initialize(BaseLevelData? levelData)
    {
        // The old loop goes first, because its tweens write to marks that are destroyed below.
        // Pulse and RunBack have no owner of their own, so the id set at the end is what lets this
        // call find them.
        Tweens.Kill(this);
        var variant = levelData?.GetCurrentLevelVariant();
        // Without level data or a variant, or with a level that is not complex, the widget hides
        // itself and starts nothing.
        Node.ActiveSelf = variant?.IsComplexLevel() == true;
        if (variant is null || !Node.ActiveSelf) return;

        // An index past the last stage is held at the last mark: with 3 stages, 3 becomes 2.
        var stage = Math.Min(variant.CurrentSubLevelIndex, variant.MaxSubLevelsCount - 1);
        SpawnProgressBarItems(stage, variant.MaxSubLevelsCount, isFirstStart: false);
        // Made after the front row and in the same number, so that one index names the same place
        // in both.
        Respawn(m_backItems, m_backItemsContainer, Items.Count, static _ => EComplexLevelProgressState.Next);
        (stage == 0 ? Pulse(Items[0]) : RunBack(stage)).SetId(this).SetLoops(-1);
    }

    protected override void OnAwake()
    {
        if (m_initializeOnAwake) Initialize(m_levelConfigController.GetCurrentConfig());
    }

    /// <summary>
    /// One round dims the mark to 0.3 and shrinks it to 0.8, then restores it, in 1.2 seconds.
    /// </summary>
    Sequence Pulse(ComplexLevelProgressItemWidget item) => new Sequence()
        .Append(item.CanvasGroup.DOFade(m_firstFadeOutParameters)).Join(item.Node.DOScale(m_firstScaleOutParameters))
        .Append(item.CanvasGroup.DOFade(m_firstFadeInParameters)).Join(item.Node.DOScale(m_firstScaleInParameters));

    Sequence RunBack(int stage)
    {
        // Read once, before anything moves, so that each round starts from the same fill and
        // place. A round takes 3.15 seconds: 1.2 of rest, 1.1 back, 0.3 to fade, 0.15 of pause and
        // 0.4 to return.
        var (current, fill, place) = (Items[stage], FillAmount, Items[stage].Rect.AnchoredPosition);
        var sequence = new Sequence().AppendPause(m_restDuration)
            .Append(Tween.FromTo(1f, 0f, m_progressDecreaseDuration, StepBack).SetEase(m_progressEase))
            .Append(current.CanvasGroup.DOFade(m_itemFadeOutParameters)).Join(current.Node.DOScale(m_itemScaleOutParameters))
            .AppendPause(m_animationDelay)
            .Append(() =>
            {
                (m_progressBar.Color, FillAmount) = (m_progressBar.Color.WithAlpha(0), fill);
                (current.Rect.AnchoredPosition, current.Node.LocalScale) = (place, Vector3.One);
            })
            .Append(m_progressBar.DOFade(m_fillInParameters));
        // Joined to the fade of the bar, so that marks and bar come back together.
        foreach (var item in Items) sequence.Join(item.CanvasGroup.DOFade(m_itemFadeInParameters));
        return sequence;

        // The marks that the current one passes are undone.
        void StepBack(float share)
        {
            (FillAmount, current.Rect.AnchoredPosition) = (fill * share, place * share);
            // Share falls from 1 to 0. On a bar 420 wide with 4 stages, stage 2 stands at 280; at
            // a share of 0.5 the mark has come to 140, so mark 1 at 140 is hidden and mark 0 is
            // still seen. At 0 that one goes too.
            for (var i = 0; i < stage; i++) Items[i].CanvasGroup.Alpha = m_backItems[i].Rect.AnchoredPosition.X >= place.X * share ? 0 : 1;
        }
    }
}
