using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens.Activities;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>The button of a hint with its count; without hints, the sign that a video brings one.</summary>
public abstract class BaseSolitaireHintView : UiComponent
{
    [Wired] internal CanvasGroup m_targetCanvasGroup = null!;
    [Wired] internal UIButtonWidget m_useHintButton = null!;
    [Wired] internal ActivitySource m_rewardedAdActivity = null!;
    [Wired] internal Glyphora m_hintsCountSource = null!;
    [Wired] internal ParticleSystem m_addHintParticles = null!;
    [Wired] internal Node m_animRoot = null!, m_counterSource = null!;

    public Observable<Unit> EventButtonClicked => m_useHintButton.EventButtonClick;

    public void SetHintsCount(int count)
    {
        m_hintsCountSource.SetText($"{count}");
        m_rewardedAdActivity.SetActive(count < 1);
    }

    public void PlayAddHintsAnimation()
    {
        m_addHintParticles.Play();
        m_animRoot.Bounce().SetId(this);
    }

    public void SetInteractable(bool isInteractable) => m_targetCanvasGroup.IsInteractable = isInteractable;

    protected override void OnDestroyed() => Tweens.Kill(this);
}

public sealed class SolitaireSelectCardFromHandHintView : BaseSolitaireHintView
{
    /// <summary>While the hint waits for a card, its button is the way back.</summary>
    [Wired] internal ActivitySource m_hintActivity = null!;

    public void SetActiveHintState(bool isActive) => m_hintActivity.SetActive(isActive);
}
