using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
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

    /// <summary>Where the next spin stops, and what the last one showed.</summary>
    LevelBoosterConfig? m_targetBoosterConfig, m_boosterConfigToClaim;

    [Inject] PreLevelBoosterCore Core { get; set; } = null!;
    [Inject] PreLevelBoosterModuleProvider Provider { get; set; } = null!;
    [Inject] PreLevelBoosterCheats Cheats { get; set; } = null!;
    [Inject] PreLevelBoosterAnalyticsEventParameters AnalyticsParameters { get; set; } = null!;
    [Inject] AnalyticsProvider AnalyticsProvider { get; set; } = null!;
    [Inject] IAdsModule AdsModule { get; set; } = null!;

    UIButtonWidget[] Buttons => [m_freeRollButton, m_rvRollButton, m_claimButton, m_reRollButton, m_noThanksButton];

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        if (Data is not { } data) return;
        var isFree = Core.IsFreeRoll();
        ShowButtons(isFree ? [m_freeRollButton, m_noThanksButton] : [m_rvRollButton, m_noThanksButton]);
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
        Subscribe(m_claimButton.EventButtonClick, _ => Close(() => Core.ClaimBooster(data.LevelData.GetLevelId(), m_boosterConfigToClaim!.ID)));
    }

    void GenerateBooster(PreLevelBoosterPopupPanelData data, EPreLevelBoosterGetAction action)
    {
        m_targetBoosterConfig = (Cheats.GetSpecificBooster ? Provider.GetBoosterConfig(Cheats.BoosterId) : null) ?? Core.GenerateBooster(data.LevelData, action, data.LevelMode);
        var id = m_targetBoosterConfig?.ID ?? "";
        AnalyticsParameters.SetBoosterName(id);
        if (action != EPreLevelBoosterGetAction.Free)
            AnalyticsProvider.SendRewardedRequestEvent(new Dictionary<string, object?> { ["placement"] = Placement, [PreLevelBoosterAnalyticsEventParameters.Key] = id });
    }

    async Task SpinForVideo(PreLevelBoosterPopupPanelData data, string placement)
    {
        if (!await AdsModule.RewardedAdsModule.Watch(placement)) return;
        AdsModule.InterstitialAdsModule.SetSkipInterstitial(true);
        if (!IsDestroyed) await Spin(data);
    }

    async Task Spin(PreLevelBoosterPopupPanelData data)
    {
        if (m_targetBoosterConfig is not { } target) return;
        foreach (var button in Buttons) button.Interactable = false;
        m_boosterNameText.SetText(Terms.Translate("reel.turning"));
        m_boosterDescriptionText.SetText("");
        await m_spinWidget.SpinTo(target);
        if (IsDestroyed) return;

        m_boosterConfigToClaim = target;
        m_sparks.Play();
        _ = m_spinWidget.CenterItem?.Node.PunchScale(new(0.12f), 0.4f, vibrato: 2);
        m_boosterNameText.SetText(target.GetTitle());
        m_boosterDescriptionText.SetText(target.GetDescription());
        ShowButtons(m_claimButton, m_reRollButton);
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
        FreeSubscribers();
        answer();
        InvokeHidePanel();
    }
}

sealed class PreLevelBoosterPopupPanelTemplate : Template<PreLevelBoosterPopupPanel>
{
    const float Slot = 320, Overshoot = 46;

    protected override Node Build(PreLevelBoosterPopupPanel panel)
    {
        panel.m_spinWidget = new SpinWidget
        {
            m_itemWidget = Template.Of<SpinItemTemplate>(),
            Settings = new()
            {
                ItemsCount = 3, ItemHeight = Slot, SpinSpeed = 2500, SpinOffset = Overshoot, SnapDelay = 0, SnapSettingsList = [new(-Overshoot, 0.18f)],
                SpinCurve = new(new CurveKey(0, 0.2f), new CurveKey(0.2f, 1), new CurveKey(1, 0.04f)),
            },
        };
        var window = new Node("Window", rect: UiRect.Fill()) { new RectMask { Softness = new(0, 30) }, new Node("Reel", rect: UiRect.Fill()) { panel.m_spinWidget } };
        var reel = Kit.Box(UiRect.Box(100, 370), Kit.Paper, Kit.CardCorner, window, RewardTemplates.Sparks(out panel.m_sparks, reach: 0.7f),
            Kit.Icon("chevron-right", UiRect.Box(72, 72, -230), Kit.Gold), Kit.Icon("chevron-left", UiRect.Box(72, 72, 230), Kit.Gold));
        var popup = Kit.Popup(panel,
            Kit.Text("reel.title", 64, out panel.m_boosterNameText, FontWeight.ExtraBold, rect: UiRect.Box(100, 90)).OneLine(),
            reel,
            Kit.Text("reel.note", 40, out panel.m_boosterDescriptionText, color: Kit.SoftInk, rect: UiRect.Box(100, 130)),
            // As high for one button as for two: the reel stays where it is.
            new Node("Buttons", rect: UiRect.Box(100, 290))
            {
                Kit.MainButton("reel.turn", out _, UiRect.Row(170)).With(out panel.m_freeRollButton),
                Kit.SecondButton(UiRect.Row(170), out _, NoticeLabel.Create("reel.turn")).With(out panel.m_rvRollButton),
                Escapes(Kit.TextButton("result.no_thanks", out _, UiRect.Row(84, anchor: 0)).With(out panel.m_noThanksButton)),
                Escapes(Kit.MainButton("booster.take", out _, UiRect.Row(170)).With(out panel.m_claimButton)),
                Kit.TextButton("reel.again", out _, UiRect.Row(84, anchor: 0), Kit.Teal).With(out panel.m_reRollButton),
            });
        foreach (var later in (UIButtonWidget[])[panel.m_rvRollButton, panel.m_noThanksButton, panel.m_claimButton, panel.m_reRollButton]) later.Node.ActiveSelf = false;
        return popup;
    }

    /// <summary>The way on that costs nothing.</summary>
    static Node Escapes(Node button)
    {
        button.Add(new BackKey(button.GetComponent<Button>()!));
        return button;
    }
}
