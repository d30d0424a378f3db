/*
 * Opens the hint shop from the menu and keeps the dot on its button up to date. The dot is worked
 * out when the button is shown, when the controller reports a change and when a cooldown ends.
 * While the dot is off, a cooldown timer runs, ticked from OnUpdate.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

/// <summary>The way from the menu to the shop. It wears a dot while the free product waits there.</summary>
public sealed class FooterInAppHintShopButtonWidget : FooterButtonWidget
{
    [Wired] internal Node m_notificationRoot = null!;

    InAppCooldownTimer? m_cooldownTimer;

    [Inject] InAppShopController ShopController { get; set; } = null!;
    [Inject] InAppShopProvider ShopProvider { get; set; } = null!;
    [Inject] UIManager UIManager { get; set; } = null!;

    /// <param name="footerButtons">The menu shows those with itself.</param>
    internal static Node Create(UiRect rect, List<UIButtonWidget> footerButtons)
    {
        var root = Kit.IconButton("cart", rect, out _).With<FooterInAppHintShopButtonWidget>(out var widget);
        (widget.m_root, widget.m_showAtStart) = (root, false);
        root.Add(widget.m_notificationRoot = Kit.Box(UiRect.Box(30, 30, -10, -10, Anchor.TopRight, Anchor.Center), Kit.Gold, Corners.Round));
        footerButtons.Add(widget);
        return root;
    }

    protected override bool IsLocked() => false;

    protected override void Initialize() => UpdateNotificationView();

    protected override void Button_OnClick()
    {
        // A press on a button that is not interactable must reach neither the base handler nor the
        // shop.
        if (!Interactable) return;
        base.Button_OnClick();
        UIManager.ShowPanel<InAppHintShopPanel>(new InAppHintShopPanelData { FromMenu = true, ShopRequestPlacement = ShopProvider.ShopRequestPlacement });
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // Changes are heard only while the component is enabled. Showing the button works the dot
        // out afresh through Initialize.
        ShopController.OnFreeRewardAvailableChanged += UpdateNotificationView;
    }

    protected override void OnDisabled()
    {
        ShopController.OnFreeRewardAvailableChanged -= UpdateNotificationView;
        base.OnDisabled();
    }

    /// <summary>
    /// There is no timer until the dot has been found off for the first time.
    /// </summary>
    protected override void OnUpdate() => m_cooldownTimer?.Tick();

    void UpdateNotificationView()
    {
        m_notificationRoot.ActiveSelf = ShopController.HasAdProductAvailableNotify();
        if (m_notificationRoot.ActiveSelf) return;
        // The new timer takes the field from the old one, which is no longer ticked from here. Its
        // end calls this method again, which either lights the dot or begins another cooldown.
        m_cooldownTimer = ShopController.CreateFreeProductTimer();
        m_cooldownTimer.OnCooldownEnded += UpdateNotificationView;
        m_cooldownTimer.StartTimer();
    }
}
