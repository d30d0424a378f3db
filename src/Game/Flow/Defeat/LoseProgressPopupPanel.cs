/*
 * Sets up its buttons for one of two cases: a lost level can be revived, a level still in play can
 * be continued, and both can be given up. The defeat controller carries out revives, restarts and
 * leaving, and reports back to the callbacks here, which tell the endgame controller and hide the
 * popup. Once m_isAnswered is set, the buttons and late revive callbacks do nothing. The button
 * fields must be filled before ShowPanel runs.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

/// <summary>Tells what giving up a level would cost, and offers once more to go on.</summary>
public abstract class LoseProgressPopupPanel : UiPanelAnimated<LoseProgressPanelData>, IGameplayPauseElement
{
    [Wired] internal UIButtonWidget m_reviveButtonWidget = null!, m_freeReviveButtonWidget = null!, m_loseButton = null!, m_continueButton = null!;

    /// <summary>Put around what the revive restores.</summary>
    internal UiRect? m_maskRoot;
    internal string m_revivePlacement = "revive_level";

    [Inject] readonly ReviveProcessorsContainer m_reviveProcessorsContainer = null!;
    [Inject] readonly AnalyticsProvider m_analyticsProvider = null!;
    [Inject] readonly ILevelBoosterCore m_levelBoosterCore = null!;
    [Inject] readonly IGameBoosterCore m_gameBoosterCore = null!;
    [Inject] readonly EnergyController m_energyController = null!;
    [Inject] readonly DefeatLevelFactory m_defeatLevelFactory = null!;

    IDefeatLevelController m_defeatLevelController = null!;
    IReviveProcessor[] m_currentReviveProcessors = [];
    bool m_isAnswered;

    /// <summary>There was no life for a new start. Giving up then leads to the menu, or nothing but a revive would lead out of here.</summary>
    bool m_isRestartRefused;

    LoseProgressPanelData Warning => Data ?? throw new InvalidOperationException("The warning was opened without a level.");

    public override void ShowPanel(bool showInstant)
    {
        // The second half of a double click on the question before it would give up what this one warns of.
        ArrivalGuard.PutOver(Node);
        base.ShowPanel(showInstant);
        m_defeatLevelController = m_defeatLevelFactory.CreateDefeatLevelController();
        var (isLost, isFree) = (Warning.IsLevelDefeated, m_levelBoosterCore.IsBoosterActive(EGameBoosterType.FreeRevive));
        // Just one of the first three is offered. A lost level with the free revive active gives
        // false, true, false; one still in play gives false, false, true.
        Offer(m_reviveButtonWidget, isLost && !isFree, OnReviveButtonClick);
        Offer(m_freeReviveButtonWidget, isLost && isFree, OnFreeReviveButtonClick);
        Offer(m_continueButton, !isLost, HideCurrentPanel);
        Offer(m_loseButton, true, OnLoseButtonClick);
        m_defaultButton = Node.FindBelow<Button>();
        // The back key gives up a lost level, but goes on with one that can still be won.
        Node.Add(new BackKey((isLost ? m_loseButton : m_continueButton).m_targetButton));
        // Fetched before the mask is updated, since the mask is put around what these restore.
        m_currentReviveProcessors = isLost ? m_reviveProcessorsContainer.GetRequiredProcessors() : [];
        UpdateHeaderMask();
        if (!isLost) return;
        m_analyticsProvider.SendRewardedRequestEvent(m_revivePlacement);
        m_analyticsProvider.SendOfferShowPopupEvent(m_revivePlacement, "rewarded", "level", 0, "");
    }

    protected abstract string GetReviveAnalyticsPlacement();

    protected virtual void UpdateHeaderMask() => m_maskRoot?.Surround(m_currentReviveProcessors);

    /// <summary>A popup that is on its way out has had its answer.</summary>
    void Offer(UIButtonWidget button, bool isOffered, Action answer)
    {
        button.Node.ActiveSelf = isOffered;
        button.AddListener(() =>
        {
            // Checked at the click, not when the button is set up.
            if (!m_isAnswered) answer();
        });
    }

    void OnReviveButtonClick() => m_defeatLevelController.ReviveLevel(GetReviveAnalyticsPlacement(), OnRevived);

    void OnFreeReviveButtonClick()
    {
        // The defeat controller is not asked: the yes is given at once, and the boosters, the
        // energy and the cached failure events are seen to here.
        OnRevived(true);
        m_gameBoosterCore.UseBoosters();
        m_energyController.SetEnergySpent(false);
        m_analyticsProvider.CacheLevelFailedEvent(false);
        m_analyticsProvider.CacheLevelStageFailedEvent(false);
    }

    void OnRevived(bool isRevived)
    {
        // A no may follow a yes, and a yes may come after the player has given up. Neither may
        // touch the level, nor may a second yes restore things twice.
        if (!isRevived || m_isAnswered) return;
        foreach (var processor in m_currentReviveProcessors) processor.ProcessRevive(byOffer: false);
        Warning.EndgameController.ReviveGame();
        HideCurrentPanel();
    }

    /// <summary>
    /// The order of the cases matters: a refused restart is tested before the restarts. With no
    /// life left, the first press asks for a restart, hears false and sets m_isRestartRefused; the
    /// second press then leads to the menu.
    /// </summary>
    void OnLoseButtonClick()
    {
        var (level, placements) = (Warning.LevelData, Warning.Placements);
        if (Warning.HasLosePanels)
        {
            // Set before the callback, so that this popup takes no second answer while the next
            // warning opens. Only this panel is hidden then; the energy panel stays for that
            // warning.
            m_isAnswered = true;
            Warning.EventLoseConfirm?.Invoke();
            InvokeHidePanel();
        }
        else if (!Warning.IsRestartLevel || m_isRestartRefused) ReturnToMenu();
        else if (Warning.IsLevelDefeated) m_defeatLevelController.RestartLevel(level, placements.InterRestartFromResultPlacement, OnLevelRestarted, ReturnToMenu);
        else m_defeatLevelController.RestartLevelFromGameplay(level, placements.InterRestartFromSettingsPlacement, OnLevelRestarted);
    }

    void ReturnToMenu()
    {
        // The level is read through the endgame controller and throws when there is none, so this
        // comes before that controller is told to return to the menu.
        m_defeatLevelController.LeaveToMenu(Warning.LevelData, Warning.Placements.InterExitToMenuPlacement);
        Warning.EndgameController.ReturnToMenu();
        HideCurrentPanel();
    }

    void OnLevelRestarted(bool isRestarted)
    {
        // A refusal leaves the popup open and unanswered, so the player can still choose a revive
        // where one is offered.
        m_isRestartRefused = !isRestarted;
        if (!isRestarted) return;
        Warning.EndgameController.LooseLevel();
        HideCurrentPanel();
    }

    /// <summary>The lives were left on screen for the warnings.</summary>
    void HideCurrentPanel()
    {
        // Shuts out further answers at once, however long the hiding takes.
        m_isAnswered = true;
        UIManager.HidePanel<EnergyPanel>();
        InvokeHidePanel();
    }

    /// <summary>A popup that says what is at stake, above the buttons of all warnings.</summary>
    internal Node Build(Node badge, params IEnumerable<Node> parts)
    {
        // All four buttons are made here, whatever the case; ShowPanel decides which are active.
        var popup = Kit.BadgePopup(this, badge,
        [
            .. parts,
            Kit.SecondButton(UiRect.Box(100, 170), out _, NoticeLabel.OneMoreTry()).With(out m_reviveButtonWidget),
            Kit.SecondButton(UiRect.Box(100, 170), out _, Kit.IconText("gift", "play.one_more_try")).With(out m_freeReviveButtonWidget),
            Kit.MainButton("revive.play_on", out _).With(out m_continueButton),
            Kit.TextButton("revive.give_up", out _).With(out m_loseButton).Priced(),
        ]);
        // Needs the finished popup. While this field is null, UpdateHeaderMask does nothing.
        m_maskRoot = Kit.LitPlace(popup);
        return popup;
    }
}
