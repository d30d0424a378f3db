/*
 * Offers a booster for a level through a reel whose result is drawn before it moves. ShowPanel
 * draws the first result, fills the reel and connects the buttons. A press on a turn button leads
 * to Spin, directly or once a video has been watched. Spin makes the drawn result the one to
 * claim, lets the reel stop on it, and then draws the next result for another turn. Close ends the
 * panel with a skip or a claim.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Features.Offers;

public sealed class PreLevelBoosterPopupPanelData(BaseLevelData levelData, ELevelMode levelMode) : UIPanelData
{
    public BaseLevelData LevelData => levelData;
    public ELevelMode LevelMode => levelMode;
}

/// <summary>A reel of boosters for a level. The player turns it, free or for a video, and takes what it shows or turns it again.</summary>
public sealed class PreLevelBoosterPopupPanel : UiPanelAnimated<PreLevelBoosterPopupPanelData>, IGameplayPauseElement
{
    const string Placement = "prebooster", ReRollPlacement = "prebooster_reroll";

    [Wired] internal UIButtonWidget m_freeRollButton = null!, m_rvRollButton = null!, m_noThanksButton = null!, m_claimButton = null!, m_reRollButton = null!;
    [Wired] internal Glyphora m_boosterNameText = null!, m_boosterDescriptionText = null!;
    [Wired] internal SpinWidget m_spinWidget = null!;
    [Wired] internal ParticleSystem m_sparks = null!;

    /// <summary>Where the next spin stops, and where the last one did or is about to.</summary>
    LevelBoosterConfig? m_targetBoosterConfig, m_boosterConfigToClaim;

    [Inject] PreLevelBoosterCore Core { get; set; } = null!;
    [Inject] PreLevelBoosterModuleProvider Provider { get; set; } = null!;
    [Inject] PreLevelBoosterCheats Cheats { get; set; } = null!;
    [Inject] PreLevelBoosterAnalyticsEventParameters AnalyticsParameters { get; set; } = null!;
    [Inject] AnalyticsProvider AnalyticsProvider { get; set; } = null!;
    [Inject] IAdsModule AdsModule { get; set; } = null!;
    [Inject] NoAdsProvider NoAdsProvider { get; set; } = null!;

    /// <summary>
    /// Both ShowButtons and Spin go through this list, so a button left out of it would be neither
    /// hidden nor disabled.
    /// </summary>
    UIButtonWidget[] Buttons => [m_freeRollButton, m_rvRollButton, m_claimButton, m_reRollButton, m_noThanksButton];

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        if (Data is not { } data) return;
        var isFree = Core.IsFreeRoll();
        ShowButtons(isFree ? [m_freeRollButton, m_noThanksButton] : [m_rvRollButton, m_noThanksButton]);
        // Must come before the event below, which reports the booster drawn here.
        GenerateBooster(data, isFree ? EPreLevelBoosterGetAction.Free : EPreLevelBoosterGetAction.Rw);
        m_spinWidget.Fill(Core.GetFittingBoosters(data.LevelData, data.LevelMode));
        AnalyticsProvider.CustomEvent("offer_show_popup", new()
        {
            ["popup_name"] = Placement, ["type"] = isFree ? "free" : "rewarded", ["screen_name"] = "main",
            [PreLevelBoosterAnalyticsEventParameters.Key] = m_targetBoosterConfig?.ID ?? "",
        });

        Subscribe(m_freeRollButton.EventButtonClick, _ => Spin(data).Forget());
        Subscribe(m_rvRollButton.EventButtonClick, _ => SpinForVideo(data, Placement).Forget());
        Subscribe(m_reRollButton.EventButtonClick, _ => SpinForVideo(data, ReRollPlacement).Forget());
        Subscribe(m_noThanksButton.EventButtonClick, _ => Close(Core.SkipBooster));
        // Only Spin shows this button, after it has set m_boosterConfigToClaim, so there is a
        // booster to claim by then.
        Subscribe(m_claimButton.EventButtonClick, _ => Close(() => Core.ClaimBooster(data.LevelData.GetLevelId(), m_boosterConfigToClaim!.ID)));
    }

    /// <summary>
    /// Draws the result of the coming spin. A booster set by the cheats goes first, and Core draws
    /// when there is none. Core also gets the booster now on show, which is null until the first
    /// spin. Only a free draw sends no request event.
    /// </summary>
    void GenerateBooster(PreLevelBoosterPopupPanelData data, EPreLevelBoosterGetAction action)
    {
        m_targetBoosterConfig = (Cheats.GetSpecificBooster ? Provider.GetBoosterConfig(Cheats.BoosterId) : null)
            ?? Core.GenerateBooster(data.LevelData, action, data.LevelMode, shown: m_boosterConfigToClaim);
        var id = m_targetBoosterConfig?.ID ?? "";
        AnalyticsParameters.SetBoosterName(id);
        if (action != EPreLevelBoosterGetAction.Free)
            AnalyticsProvider.SendRewardedRequestEvent(new Dictionary<string, object?> { ["placement"] = Placement, [PreLevelBoosterAnalyticsEventParameters.Key] = id });
    }

    async Task SpinForVideo(PreLevelBoosterPopupPanelData data, string placement)
    {
        if (!await AdsModule.RewardedAdsModule.Watch(placement)) return;
        // Comes before the check below, so it is set even if the panel was destroyed during the
        // video.
        AdsModule.InterstitialAdsModule.SetSkipInterstitial(true);
        if (!IsDestroyed) await Spin(data);
    }

    async Task Spin(PreLevelBoosterPopupPanelData data)
    {
        if (m_targetBoosterConfig is not { } target) return;
        // From here on the claim belongs to this result. Both it and the promise are set before
        // the reel moves, so they don't depend on the animation being finished.
        m_boosterConfigToClaim = target;
        Core.PromiseBooster(data.LevelData.GetLevelId(), target.ID);
        foreach (var button in Buttons) button.Interactable = false;
        // Words alone don't show that they can't be pressed.
        m_noThanksButton.Node.ActiveSelf = m_reRollButton.Node.ActiveSelf = false;
        m_boosterNameText.SetText(Terms.Translate("reel.turning"));
        m_boosterDescriptionText.SetText("");
        await m_spinWidget.SpinTo(target);
        if (IsDestroyed) return;

        m_sparks.Play();
        _ = m_spinWidget.CenterItem?.Node.PunchScale(new(0.12f), 0.4f, vibrato: 2);
        m_boosterNameText.SetText(target.GetTitle());
        m_boosterDescriptionText.SetText(target.GetDescription());
        m_reRollButton.SetText(Terms.Translate(NoAdsProvider.HasFreeHelp ? "reel.turn" : "reel.again"));
        ShowButtons(m_claimButton, m_reRollButton);
        // Has to follow the change of m_boosterConfigToClaim, which it passes on as shown. It
        // replaces only the target: Claim still gives the booster on which the reel stands.
        GenerateBooster(data, EPreLevelBoosterGetAction.Reroll);
    }

    /// <summary>Enter presses the first.</summary>
    void ShowButtons(params UIButtonWidget[] shown)
    {
        foreach (var button in Buttons) button.Node.ActiveSelf = button.Interactable = shown.Contains(button);
        m_defaultButton = shown[0].m_targetButton;
    }

    void Close(Action answer)
    {
        // Goes first, so that a second press can't give another answer while the panel hides.
        FreeSubscribers();
        answer();
        InvokeHidePanel();
    }
}
