/*
 * Builds the popup for the booster reel and fills the panel's wired fields as it goes, so that the
 * panel finds its texts, buttons, sparks and spin widget in place. Only the free button starts out
 * visible; the panel's ShowButtons decides from then on.
 */
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Features.Offers;

sealed class PreLevelBoosterPopupPanelTemplate : Template<PreLevelBoosterPopupPanel>
{
    const float Slot = 320, Overshoot = 46;

    protected override Node Build(PreLevelBoosterPopupPanel panel)
    {
        // The spin runs 46 past the result and the single snap goes 46 back, so both must keep
        // using Overshoot for the reel to rest on a slot. At a mean of 2500 units a second, about
        // 7.8 slots of 320 go by each second.
        panel.m_spinWidget = new SpinWidget
        {
            m_itemWidget = Template.Of<SpinItemTemplate>(),
            Settings = new()
            {
                ItemsCount = 3, ItemHeight = Slot, SpinSpeed = 2500, SpinOffset = Overshoot, SnapDelay = 0, SnapSettingsList = [new(-Overshoot, 0.18f)],
                SpinCurve = new(new CurveKey(0, 0.2f), new CurveKey(0.2f, 1), new CurveKey(1, 0.04f)),
            },
        };
        // The mask belongs to the window alone. The sparks and chevrons are its siblings in the
        // box, so its soft edge doesn't cut them.
        var window = new Node("Window", rect: UiRect.Fill()) { new RectMask { Softness = new(0, 30) }, new Node("Reel", rect: UiRect.Fill()) { panel.m_spinWidget } };
        var reel = Kit.Box(UiRect.Box(100, 370), Kit.Paper, Kit.CardCorner, window, RewardTemplates.Sparks(out panel.m_sparks, reach: 0.7f),
            Kit.Icon("chevron-right", UiRect.Box(72, 72, -230), Kit.Gold), Kit.Icon("chevron-left", UiRect.Box(72, 72, 230), Kit.Gold));
        var popup = Kit.Popup(panel,
            Kit.Text("reel.title", 64, out panel.m_boosterNameText, FontWeight.ExtraBold, rect: UiRect.Box(100, 90)).OneLine(),
            reel,
            Kit.Text("reel.note", 40, out panel.m_boosterDescriptionText, color: Kit.SoftInk, rect: UiRect.Box(100, 130)).WithEvenLines(),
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
        // Both the refusal and the claim get the back key. The panel never shows these two
        // together, so one press has one meaning.
        button.Add(new BackKey(button.GetComponent<Button>()!));
        return button;
    }
}
