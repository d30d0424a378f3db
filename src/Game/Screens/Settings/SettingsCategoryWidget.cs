using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Play;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

/// <summary>A row of the settings.</summary>
public class SettingsCategoryWidget : UIAnimatedButtonWidget
{
    /// <summary>The settings were opened from a menu, not from a level.</summary>
    protected bool FromMenu { get; private set; }

    [Inject] protected UIManager UIManager { get; private set; } = null!;

    public virtual void Initialize(bool fromMenu) => FromMenu = fromMenu;
}

/// <summary>A row that switches something on and off, wherever it is pressed.</summary>
public abstract class SettingsSwitchCategoryWidget : SettingsCategoryWidget
{
    [Wired] internal SwitcherWidget m_switcherWidget = null!;

    protected abstract bool IsOn { get; set; }

    public override void Initialize(bool fromMenu)
    {
        base.Initialize(fromMenu);
        m_switcherWidget.Init(IsOn);
    }

    protected override void Button_OnClick()
    {
        if (!Interactable) return;
        IsOn = !m_switcherWidget.IsOn;
        m_switcherWidget.Toggle();
    }
}

public sealed class SettingsSoundCategoryWidget : SettingsSwitchCategoryWidget
{
    [Inject] IAudioManager AudioManager { get; set; } = null!;

    protected override bool IsOn { get => AudioManager.IsSoundActive; set => AudioManager.IsSoundActive = value; }
}

public sealed class SettingsMusicCategoryWidget : SettingsSwitchCategoryWidget
{
    [Inject] IAudioManager AudioManager { get; set; } = null!;

    protected override bool IsOn { get => AudioManager.IsMusicActive; set => AudioManager.IsMusicActive = value; }
}

/// <summary>What answers the player's fingers: on a desktop, small sounds.</summary>
public sealed class SettingsVibrationsCategoryWidget : SettingsSwitchCategoryWidget
{
    [Inject] VibrationManager VibrationManager { get; set; } = null!;

    protected override bool IsOn { get => VibrationManager.HapticEnabled; set => VibrationManager.HapticEnabled = value; }
}

public sealed class SettingsHowToPlayCategoryWidget : SettingsCategoryWidget
{
    [Inject] GameplayInfoProvider GameplayInfoProvider { get; set; } = null!;

    protected override void Button_OnClick()
    {
        if (!Interactable) return;
        base.Button_OnClick();
        GameplayInfoProvider.GetGameplayInfo().ShowInfo();
        UIManager.HidePanel<SettingsPanel>();
    }
}

public sealed class SettingsSupportCategoryWidget : SettingsCategoryWidget
{
    [Inject] SupportConfig SupportConfig { get; set; } = null!;

    public override void Initialize(bool fromMenu)
    {
        base.Initialize(fromMenu);
        Node.ActiveSelf = SupportConfig.HasAny;
    }

    protected override void Button_OnClick()
    {
        if (!Interactable) return;
        base.Button_OnClick();
        UIManager.HidePanel<SettingsPanel>();
        UIManager.ShowPanel<NewSupportPanel>();
    }
}

public enum SettingsUrlType
{
    Custom = 0,
    PrivacyPolicyUrl = 1,
    TermsOfUseUrl = 2,
}

/// <summary>Opens a page in the player's browser. Without an address the row is not there.</summary>
public sealed class SettingsButtonLinkWidget : SettingsCategoryWidget
{
    internal SettingsUrlType m_urlType;
    internal string m_url = "";

    [Inject] PrivacyPolicyConfig PrivacyPolicyConfig { get; set; } = null!;
    [Inject] GameHost Host { get; set; } = null!;

    public override void Initialize(bool fromMenu)
    {
        base.Initialize(fromMenu);
        if (m_urlType != SettingsUrlType.Custom)
            m_url = m_urlType == SettingsUrlType.TermsOfUseUrl ? PrivacyPolicyConfig.TermsOfUseUrl : PrivacyPolicyConfig.PrivacyPolicyUrl;
        Node.ActiveSelf = m_url != "";
    }

    protected override void Button_OnClick()
    {
        if (!Interactable) return;
        base.Button_OnClick();
        Host.Platform.Opener.Open(m_url);
    }
}
