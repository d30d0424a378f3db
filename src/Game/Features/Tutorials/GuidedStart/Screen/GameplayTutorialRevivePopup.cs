/*
 * Offers a revive when a level of the guided start is lost. The controller opens the panel with
 * the endgame controller and the field counters as its data. ShowPanel fetches the revive
 * processors, fills in the header, places the mask and schedules the hand; a click runs those same
 * processors, revives the game through the endgame controller and hides the panel. Whatever is
 * scheduled carries the panel as its id, so that hiding or destroying the panel can cancel it.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Play.Defeat;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Features.Tutorials;

public sealed class GameplayTutorialLevelPopupController(UIManager uiManager, FieldCounterController fieldCounterController) : IDefeatLevelPopup
{
    public void Show(BaseEndgameController endgameController) =>
        uiManager.ShowPanel<GameplayTutorialRevivePopup>(new DefaultRevivePopupPanelData(endgameController, fieldCounterController));
}

/// <summary>The first lost level costs nothing, and there is only one way: on.</summary>
public sealed class GameplayTutorialRevivePopup : UiPanelAnimated<DefaultRevivePopupPanelData>, IRevivePanel, IGameplayPauseElement
{
    /// <summary>
    /// Fills the header text as a fixed number. It is not read from the field counters and does not
    /// follow them.
    /// </summary>
    const int MistakesCount = 3;

    [Wired] internal TutorialHandController m_handController = null!;
    [Wired] internal UiRect m_reviveButtonTutorPoint = null!;
    [Wired] internal UIButtonWidget m_reviveButton = null!;
    [Wired] internal Glyphora m_headerText = null!;
    internal string m_headerTextFormat = "guide.out_of_mistakes";

    /// <summary>Put around the counter.</summary>
    internal UiRect? m_maskRoot;

    [Inject] readonly ReviveProcessorsContainer m_reviveProcessorsContainer = null!;
    [Inject] readonly GameplayTutorialProvider m_provider = null!;
    [Inject] readonly GameplayTutorialAnalytics m_analytics = null!;

    /// <summary>
    /// Fetched anew by each ShowPanel and kept for the click, so the processors that gave the mask
    /// its area are also the ones that revive.
    /// </summary>
    IReviveProcessor[] m_currentReviveProcessors = [];

    public override void ShowPanel(bool showInstant)
    {
        m_currentReviveProcessors = m_reviveProcessorsContainer.GetRequiredProcessors();
        m_headerText.SetText(Terms.Translate(m_headerTextFormat, MistakesCount));
        m_reviveButton.AddListener(OnReviveClicked);
        // Without a mask root, or when the processors name no area, the mask keeps the size and
        // place it had.
        if (m_maskRoot is not null && m_currentReviveProcessors.GetMaskArea() is { } area) (m_maskRoot.SizeDelta, m_maskRoot.Node.Position) = (area.Size, new(area.Center, 0));
        Tween.After(m_provider.GetLocalData().ShowReviveHandTutorialDelay, () => m_handController.PointAt(m_reviveButtonTutorPoint.Node)).SetId(this);
        m_analytics.SendStartStepEvent(GameplayTutorialStep.Revive);
        base.ShowPanel(showInstant);
    }

    public override void HidePanel(bool hideInstant)
    {
        // Killed before the hand is withdrawn, or a delay still running could bring the hand back
        // while the panel closes.
        Tweens.Kill(this);
        m_handController.Withdraw();
        base.HidePanel(hideInstant);
    }

    protected override void OnDestroyed() => Tweens.Kill(this);

    void OnReviveClicked()
    {
        // Removed first, so that a second click while the panel is closing cannot run the
        // processors and revive again.
        m_reviveButton.RemoveListener(OnReviveClicked);
        foreach (var processor in m_currentReviveProcessors) processor.ProcessRevive(byOffer: false);
        Data!.EndgameController.ReviveGame();
        InvokeHidePanel();
        m_analytics.SendTutorialCompleteStep(GameplayTutorialStep.Revive);
    }
}
