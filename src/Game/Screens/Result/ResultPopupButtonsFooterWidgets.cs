/*
 * Leads the player from a result to the next level or the menu, after the claim animation has run.
 * Prepare comes first: it keeps the controller and fills the currency widgets from the level.
 * ShowWidget then hooks up the two buttons, and HideWidget unhooks them. A press goes through
 * OnClaimReward, which blocks the screen, plays the animation, unblocks the screen and raises
 * OnNext or OnMenu from the base class.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

/// <summary>The ways on from a result.</summary>
public abstract class BaseResultPopupButtonsFooterWidget : UiComponent
{
    /// <summary>Covers everything while something must not be disturbed.</summary>
    [Wired] internal Node m_uiBlocker = null!;

    public event Action? OnNext, OnMenu;

    protected BaseEndgameController? EndgameController { get; private set; }

    /// <summary>
    /// An override must call this one, or EndgameController stays null.
    /// </summary>
    public virtual void Prepare(BaseEndgameController endgameController) => EndgameController = endgameController;

    public virtual void ShowWidget() { }

    public virtual void HideWidget() { }

    public void SetUiBlockerActive(bool isActive) => m_uiBlocker.ActiveSelf = isActive;

    /// <summary>
    /// C# lets only the declaring class raise an event, so subclasses come through here and through
    /// FireMenuEvent.
    /// </summary>
    public void FireNextEvent() => OnNext?.Invoke();

    public void FireMenuEvent() => OnMenu?.Invoke();
}

/// <summary>Lets what was earned fly to its place before the player goes on.</summary>
public class MultiplierResultPopupButtonsFooterWidget : BaseResultPopupButtonsFooterWidget
{
    internal ResultMultiplierWidget? m_resultMultiplierWidget;
    internal ResultCurrencyWidget? m_resultCurrencyWidget;
    [Wired] internal UIButtonWidget m_defaultNextButton = null!, m_defaultMenuButton = null!;

    [Inject] IAttemptsCountProvider AttemptsCountProvider { get; set; } = null!;

    public override void Prepare(BaseEndgameController endgameController)
    {
        base.Prepare(endgameController);
        if (endgameController.LevelData is not { } level) return;
        var attemptsCount = AttemptsCountProvider.GetAttemptsCountCount();
        m_resultMultiplierWidget?.Initialize(level, attemptsCount);
        m_resultCurrencyWidget?.Initialize(level, attemptsCount);
    }

    public override void ShowWidget()
    {
        m_resultMultiplierWidget?.ShowWidget();
        m_resultCurrencyWidget?.ShowWidget();
        // HideWidget has to name the same methods to take them off again, so change both places
        // together.
        m_defaultNextButton.AddListener(OnNextButtonClicked);
        m_defaultMenuButton.AddListener(OnMenuButtonClicked);
        m_defaultNextButton.ShowWidget();
        m_defaultMenuButton.ShowWidget();
    }

    public override void HideWidget()
    {
        m_defaultNextButton.RemoveListener(OnNextButtonClicked);
        m_defaultMenuButton.RemoveListener(OnMenuButtonClicked);
        m_defaultNextButton.HideWidget();
        m_defaultMenuButton.HideWidget();
    }

    protected virtual void OnNextButtonClicked() => OnClaimReward(FireNextEvent);

    protected virtual void OnMenuButtonClicked() => OnClaimReward(FireMenuEvent);

    /// <summary>
    /// Either button ends here, with the event to raise as endCallback. An override must call it in
    /// the end, or the player never gets on.
    /// </summary>
    protected virtual void OnClaimReward(Action endCallback)
    {
        // Stays up from the press until End, so a second press can't start another claim
        // meanwhile. Without a currency widget, End follows at once.
        SetUiBlockerActive(true);
        if (m_resultCurrencyWidget is null) End();
        else m_resultCurrencyWidget.PlayClaimAnimation(End);

        void End()
        {
            // Lowered before the callback, so that whoever hears the event finds the screen free.
            SetUiBlockerActive(false);
            endCallback();
        }
    }
}

/// <summary>A heading that slides away when its result does.</summary>
public sealed class ResultItemWidget : UiComponent
{
    [Wired] internal UiRect m_headerImage = null!;
    internal float m_downHeaderPosition, m_downHeaderDuration = 0.3f;
    internal TweenEase m_moveHeaderIn = TweenEase.InQuad;

    public void HideWidget(Action? onCompleted)
    {
        // Stops a slide still under way, which would pull at the same header as the new one.
        Tweens.Kill(this);
        var move = m_headerImage.MoveYTo(m_downHeaderPosition, m_downHeaderDuration).SetEase(m_moveHeaderIn).SetId(this);
        if (onCompleted is not null) move.OnComplete(onCompleted);
    }

    protected override void OnDestroyed() => Tweens.Kill(this);
}
