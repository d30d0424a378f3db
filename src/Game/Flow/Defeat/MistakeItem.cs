using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Flow;

/// <summary>A mark for one mistake that a level allows; a cross comes over it when the mistake is made.</summary>
public sealed class MistakeItem : UiComponent
{
    static readonly int s_playReveal = Animator.Id("play_reveal");

    [Wired] internal UiRect m_root = null!;
    [Wired] internal Graphic m_image = null!, m_crossImage = null!;
    /// <summary>Lets a mark appear that is added during the level.</summary>
    [Wired] internal Animator m_revealAnimator = null!;
    /// <summary>A mistake here shows the right letter.</summary>
    [Wired] internal Graphic m_preBoosterImage = null!;
    [Wired] internal BaseMistakeAnimation m_patchesAnimation = null!, m_extraErrorAnimation = null!;
    internal float m_scaleOutDuration = 0.25f, m_fadeInDuration = 0.12f;
    internal TweenEase m_scaleOutEase = TweenEase.OutBack, m_fadeInEase = TweenEase.Linear;
    internal MistakeCrossItem? m_mistakeCrossItem;

    Sequence? m_animationsSequence;
    BaseLevelData? m_levelData;

    [Inject] ILevelBoosterCore LevelBoosterCore { get; set; } = null!;

    public bool IsMistake { get; private set; }
    public Vector2 Size => m_root.Size;
    public BaseLevelData? LevelData => m_levelData;

    public void SetLevelData(BaseLevelData? levelData)
    {
        m_levelData = levelData;
        m_preBoosterImage.Enabled = LevelBoosterCore.IsBoosterActive(EGameBoosterType.ErrorRevealsLetter);
    }

    public void Init(bool isMistake)
    {
        m_root.Node.LocalScale = Vector3.One;
        IsMistake = isMistake;
        UpdateMistakeCrossState();
    }

    public void UpdateMistakeCrossState() => m_mistakeCrossItem?.UpdateCrossState(IsMistake);

    public void UpdateMistakesStatus(bool isMistake)
    {
        if (IsMistake == isMistake) return;
        IsMistake = isMistake;
        if (!isMistake) m_animationsSequence?.Kill();
    }

    public Tween PlayUsedAnimation()
    {
        m_animationsSequence?.Kill();
        return m_animationsSequence = new Sequence()
            .Append(() => m_mistakeCrossItem?.HideCross())
            .Append(m_crossImage.Node.ScaleTo(1, m_scaleOutDuration).SetEase(m_scaleOutEase))
            .Join(m_crossImage.FadeTo(1, m_fadeInDuration).SetEase(m_fadeInEase));
    }

    /// <summary>The mistake is forgiven.</summary>
    public void ReviveAnimation()
    {
        m_animationsSequence?.Kill();
        m_mistakeCrossItem?.PlayReviveAnimation();
        IsMistake = false;
    }

    public void PlayRevealAnimation()
    {
        Reveal().Forget();

        async Task Reveal()
        {
            m_revealAnimator.Enabled = true;
            await Wait.NextFrame(DestroyToken);
            m_revealAnimator.SetTrigger(s_playReveal);
        }
    }

    public void PlayPreBoosterAnimation(EGameBoosterType boosterType, float startDelay)
    {
        if (boosterType == EGameBoosterType.ExtraMistakes) m_extraErrorAnimation.PlayAnimation(startDelay);
        else if (boosterType == EGameBoosterType.ErrorRevealsLetter) m_patchesAnimation.PlayAnimation(startDelay);
    }

    /// <summary>Where what is given to it flies.</summary>
    public Vector3 GetWorldPosition() => Node.Position;

    protected override void OnDestroyed() => m_animationsSequence?.Kill();
}
