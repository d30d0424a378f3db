/*
 * Defines the rows of the settings, each a small class that says whether it is there and what a
 * press does. SettingsPanel calls Initialize on every row it holds, which shows or hides it by
 * IsAvailable. Switch rows keep no setting themselves: IsOn reads and writes the manager that
 * does. Link rows run Open, and those here use ChangeTo to put another panel in place of the
 * settings, with a way back.
 */
using Zarnock.Engine.Composition;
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

    /// <summary>A row with nothing behind it is not there.</summary>
    protected virtual bool IsAvailable => true;

    /// <summary>
    /// Both values on the right are worked out before either is assigned, so an IsAvailable that
    /// read FromMenu would still see the value from before this call. The node's state is
    /// overwritten each time; whoever wants to hide a row for another reason must do so afterwards,
    /// as SettingsPanel does with the languages.
    /// </summary>
    public virtual void Initialize(bool fromMenu) => (FromMenu, Node.ActiveSelf) = (fromMenu, IsAvailable);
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

public sealed class SettingsNotificationsCategoryWidget : SettingsSwitchCategoryWidget
{
    [Inject] CustomNotificationManager NotificationManager { get; set; } = null!;

    /// <summary>
    /// Asked when the row is initialized, not while it is shown: a change meanwhile counts at the
    /// next opening.
    /// </summary>
    protected override bool IsAvailable => NotificationManager.IsAvailable;
    protected override bool IsOn { get => NotificationManager.IsActive; set => NotificationManager.IsActive = value; }
}

public sealed class SettingsHowToPlayCategoryWidget : SettingsLinkCategoryWidget
{
    [Inject] GameplayInfoProvider GameplayInfoProvider { get; set; } = null!;

    /// <summary>
    /// Which page explains the game is known only at run time, so the overload with an action is
    /// used. The info is fetched before the settings are hidden, and shown after.
    /// </summary>
    protected override void Open() => ChangeTo(GameplayInfoProvider.GetGameplayInfo().ShowInfo);
}

public sealed class SettingsHelpCategoryWidget : SettingsLinkCategoryWidget
{
    protected override void Open() => ChangeTo<NewSupportPanel>();
}

/// <summary>The settings have two rows for the language, of which they show one.</summary>
public abstract class SettingsLanguageCategoryWidget : SettingsLinkCategoryWidget
{
    [Inject] LocalizationModuleProvider LocalizationModuleProvider { get; set; } = null!;

    /// <summary>
    /// A choice needs two: with one active language, 1 &gt; 1 is false and both language rows go.
    /// With more, SettingsPanel picks which of them stays.
    /// </summary>
    protected override bool IsAvailable => LocalizationModuleProvider.GetListActiveLanguages().Count > 1;
}

public sealed class SettingsChangeLanguageCategoryWidget : SettingsLanguageCategoryWidget
{
    protected override void Open() => ChangeTo<ChangeLanguagePanel>();
}

/// <summary>Stands where the language can't be changed, and tells why.</summary>
public sealed class SettingsFakeLanguageCategoryWidget : SettingsLanguageCategoryWidget
{
    protected override void Open() => ChangeTo<FakeChangeLanguagePanel>();
}

/// <summary>Takes the player's progress to another device.</summary>
public sealed class SettingsProgressWidget : SettingsLinkCategoryWidget
{
    [Inject] InAppCodesConfig Codes { get; set; } = null!;

    /// <summary>
    /// The promo code row asks the same config, so the two come and go together.
    /// </summary>
    protected override bool IsAvailable => Codes.IsAvailable;
    protected override void Open() => ChangeTo<ProgressTransferMenuPanel>();
}

public sealed class SettingsPromoCodeCategoryWidget : SettingsLinkCategoryWidget
{
    [Inject] InAppCodesConfig Codes { get; set; } = null!;

    protected override bool IsAvailable => Codes.IsAvailable;
    protected override void Open() => ChangeTo<EnterPromoCodePanel>();
}
